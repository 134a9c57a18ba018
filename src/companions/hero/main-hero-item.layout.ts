import { button, colours, fontSizes, group, outline, picture, text } from '../../ui/kit/index';

const CENTRE = 50;
const WIDTH = 138;
/** The origin for the flames of the anger bar lies this far right of the bar's middle. */
const FLAMES = 31;

/** A bar that is filled from the left, with its dark ground. */
const gauge = <const N extends string, const B extends string>(
  name: N,
  bind: B,
  image: string,
  y: number,
  height: number,
  shift = 0,
) => ({
  name,
  at: [CENTRE + shift, y] as const,
  anchor: [0.5 + shift / WIDTH, 0.5] as const,
  size: [WIDTH, height] as const,
  image: { image: 'public/img_mask.png', fixed: true } as const,
  progressBar: { progress: 0 },
  bind,
  children: [
    { name: 'Bar', at: [-shift, 0] as const, size: [WIDTH, height] as const, image: `HeroWin/${image}.png` },
  ] as const,
});

const numbers = { size: fontSizes.small, color: colours.white, outline } as const;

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
                text('heroName', -16, 30, { color: colours.bright }, { anchor: [0, 0.5], bind: 'heroName' }),
                text('heroLoyal', 120, 30, { color: colours.good }, { anchor: [1, 0.5], bind: 'heroLoyal' }),
                gauge('HpProgressBar', 'hpProgressBar', 'hero_hp', 11, 14),
                text('heroHp', CENTRE, 11, numbers, { bind: 'heroHp' }),
                gauge('MpProgressBar', 'mpProgressBar', 'hero_mp', -7, 14),
                text('heroMp', CENTRE, -7, numbers, { bind: 'heroMp' }),
                gauge('ExpProgressBar', 'expProgressBar', 'hero_exp', -20, 5),
                gauge('PowerProgressBar', 'powerProgressBar', 'hero_power', -30, 9, FLAMES),
              ],
              { at: [66, 0] },
            ),
            picture('head', 'HeroWin/herohead_bg', 0, 0, {
              onClick: 'onClickHead',
              button: {},
              children: [{ name: 'heroHead', image: 'HeroWin/herohead0.png', bind: 'heroHeadSprite' }],
            }),
            text('heroLevel', 0, -30, { color: colours.bright }, { bind: 'heroLevel' }),
          ],
        },
        group(
          'orders',
          [
            button('heroguard_btn', 'SplitResource/Btns/heroguard_btn', 0, 0, { onClick: 'heroGuard' }),
            button('herolock_btn', 'SplitResource/Btns/herolock_btn', 46, 0, { onClick: 'heroLock' }),
            button('herostate_btn', 'SplitResource/Btns/herostate_btn1', 92, 0, {
              onClick: 'onClickRestBtn',
              bind: 'herostate_btn1',
            }),
            button('herobag_btn', 'SplitResource/Btns/herobag_btn', 138, 0, { onClick: 'onClickBag' }),
            button('call_btn', 'newHero/icon_herocall', 184, 3, {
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
