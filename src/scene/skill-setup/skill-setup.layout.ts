import { fontSizes, group, picture, text, window } from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';
import { padSlot } from '../skill-pad/pad-slot';
import { attackPlace, gridPlaces } from '../skill-pad/places';

/** Lower right corner of the slots, which are arranged as on the skill pad. */
const CORNER = [314, -196] as const;
/** The whole wheel around the attack button. Its slots follow each other clockwise. */
const WHEEL = { x: 168, y: -50, radius: 112 } as const;

const cells = (pane: 1 | 2, places: readonly (readonly [x: number, y: number])[]) =>
  places.map(
    (at, slot) =>
      ({
        name: `Pan${pane}Btn${slot + 1}`,
        prefab: padSlot,
        at,
        onClick: 'onClickRightItemSkillHandler',
      }) as const,
  );

const attack = (x: number, y: number) => picture('Button', 'SetSkill/btn_att', x, y, { size: [96, 96] });

/** A button with a second picture while it is pressed or under the mouse. */
const lit = <const N extends string, const F extends string>(
  name: N,
  at: readonly [x: number, y: number],
  size: readonly [width: number, height: number],
  onClick: F,
) => {
  const image = `SetSkill/setskill_${name.slice('btn'.length).toLowerCase()}`;
  const second = `${image} (2).png`;
  return { name, at, size, image: `${image}.png`, button: { pressed: second, hover: second }, onClick };
};

export const skillRow = group(
  'ItemSkill',
  [
    picture('imgSelected', 'SetSkill/setskill_chosen', 0, 0, { size: [318, 70], hidden: true, bind: 'imgSelected' }),
    { name: 'icon', at: [-118, 0], size: [58, 58], image: { fixed: true }, bind: 'icon' },
    text('text', -70, 0, { size: fontSizes.word }, { anchor: [0, 0.5], bind: 'text' }),
  ],
  { size: [318, 70], image: ground.row, button: { hover: 'kit/row-on.png' } },
);

export const skillSetupLayout = window(
  'SetSkill',
  { title: '', size: [760, 480], onClose: 'onClickBtnClose' },
  [
    {
      name: 'listSkill',
      at: [-191, -16],
      size: [322, 392],
      list: { gap: 4 },
      bind: 'listSkill',
      onRender: 'renderItemHandler',
      onSelect: 'itemEventHandler',
      children: [skillRow],
    },
    text('tip', 168, 158, { text: '点击选择左侧图标，再点击右侧格子即可', size: fontSizes.text }),
    group(
      'PanSkillType1',
      [
        ...cells(
          1,
          gridPlaces.map(([left, up]) => [CORNER[0] - left, CORNER[1] + up]),
        ),
        attack(CORNER[0] - attackPlace[0], CORNER[1] + attackPlace[1]),
      ],
      { bind: 'PanSkillType1' },
    ),
    group(
      'PanSkillType2',
      [
        ...cells(
          2,
          gridPlaces.map((_, slot) => {
            const turn = (247.5 - 45 * slot) * (Math.PI / 180);
            return [WHEEL.x + WHEEL.radius * Math.cos(turn), WHEEL.y + WHEEL.radius * Math.sin(turn)];
          }),
        ),
        attack(WHEEL.x, WHEEL.y),
      ],
      { bind: 'PanSkillType2' },
    ),
    { ...lit('btnLeft', [-2, -50], [36, 44], 'toWheel'), bind: 'btnLeft' },
    { ...lit('btnRight', [338, -50], [36, 44], 'toGrid'), bind: 'btnRight' },
    // This button must not lie over the skill pad or the skills' window. Both open this window, and another tap at the
    // same place would empty the pad.
    lit('btnReset', [54, 108], [100, 36], 'resetKeyPosition'),
  ],
  { image: 'SetSkill/setskill_bg.png' },
);
