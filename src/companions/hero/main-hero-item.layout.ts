import { colours, fontSizes, group, imageButton, picture, text, textOutline } from '../../ui/kit/index';

const BAR_X = 50;
const BAR_WIDTH = 138;
/** The origin for the flames of the anger bar lies this far right of the bar's middle. */
const FLAME_OFFSET = 31;

/** A bar that is filled from the left. `originOffset` moves the point on which its animations are placed. */
const heroBar = <const N extends string, const B extends string>(
  name: N,
  bind: B,
  image: string,
  y: number,
  height: number,
  originOffset = 0,
) => ({
  name,
  at: [BAR_X + originOffset, y] as const,
  anchor: [0.5 + originOffset / BAR_WIDTH, 0.5] as const,
  size: [BAR_WIDTH, height] as const,
  image: { image: 'public/img_mask.png', fixedSize: true } as const,
  progressBar: { progress: 0 },
  bind,
  children: [
    { name: 'Bar', at: [-originOffset, 0] as const, size: [BAR_WIDTH, height] as const, image: `HeroWin/${image}.png` },
  ] as const,
});

const numberText = { size: fontSizes.small, color: colours.white, outline: textOutline } as const;

/** The hero's panel, with his portrait on the left edge and the buttons for his orders below. */
export const mainHeroItemLayout = group(
  'MainHeroItem',
  [
    group(
      'OpenNode',
      [
        {
          name: 'herohead_bg',
          at: [34, -42],
          children: [
            picture('hero_blood_bg', 'HeroWin/hero_blood_bg', 116, 0, { blocks: true }),
            group(
              'LayoutNode',
              [
                text('heroName', -16, 30, { color: colours.highlight }, { anchor: [0, 0.5], bind: 'heroName' }),
                text('heroLoyal', 120, 30, { color: colours.good }, { anchor: [1, 0.5], bind: 'heroLoyal' }),
                heroBar('HpProgressBar', 'hpProgressBar', 'hero_hp', 11, 14),
                text('heroHp', BAR_X, 11, numberText, { bind: 'heroHp' }),
                heroBar('MpProgressBar', 'mpProgressBar', 'hero_mp', -7, 14),
                text('heroMp', BAR_X, -7, numberText, { bind: 'heroMp' }),
                heroBar('ExpProgressBar', 'expProgressBar', 'hero_exp', -20, 5),
                heroBar('PowerProgressBar', 'powerProgressBar', 'hero_power', -30, 9, FLAME_OFFSET),
              ],
              { at: [66, 0] },
            ),
            picture('head', 'HeroWin/herohead_bg', 0, 0, {
              onClick: 'onClickHead',
              button: {},
              children: [{ name: 'heroHead', image: 'HeroWin/herohead0.png', bind: 'heroHeadSprite' }],
            }),
            text('heroLevel', 0, -30, { color: colours.highlight }, { bind: 'heroLevel' }),
          ],
        },
        group(
          'orders',
          [
            imageButton('heroguard_btn', 'SplitResource/Btns/heroguard_btn', 0, 0, { onClick: 'heroGuard' }),
            imageButton('herolock_btn', 'SplitResource/Btns/herolock_btn', 46, 0, { onClick: 'heroLock' }),
            imageButton('herostate_btn', 'SplitResource/Btns/herostate_btn1', 92, 0, {
              onClick: 'onClickRestBtn',
              bind: 'herostate_btn1',
            }),
            imageButton('herobag_btn', 'SplitResource/Btns/herobag_btn', 138, 0, { onClick: 'onClickBag' }),
            imageButton('call_btn', 'newHero/icon_herocall', 184, 3, {
              size: [44, 44],
              onClick: 'onClickCallBtn',
              children: [text('Label', 0, -16, { text: '召唤', color: colours.gold, title: true })],
            }),
          ],
          { at: [24, -110] },
        ),
      ],
      { hidden: true, bind: 'openNode' },
    ),
  ],
  { anchor: [0, 1], edge: { left: 246, top: 74 } },
);
