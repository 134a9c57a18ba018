import { fontSizes, group, picture, text, windowFrame } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { padSlot } from '../skill-pad/pad-slot';
import { attackButtonOffset, gridSlotOffsets } from '../skill-pad/slot-offsets';

/** Lower right corner of the slots, which are arranged as on the skill pad. */
const CORNER = [314, -196] as const;
/** The whole wheel around the attack button. Its slots follow each other clockwise. */
const WHEEL = { x: 168, y: -50, radius: 112 } as const;
const FIRST_SLOT_DEGREES = 247.5;
const SLOT_DEGREES = 45;

/** The places for skills in the window that fills the skill pad: in a grid (pane 1) or on a wheel (pane 2). */
const slotCells = (pane: 1 | 2, positions: readonly (readonly [x: number, y: number])[]) =>
  positions.map(
    (position, slot) =>
      ({
        name: `Pan${pane}Btn${slot + 1}`,
        prefab: padSlot,
        at: position,
        onClick: 'onClickRightItemSkillHandler',
      }) as const,
  );

const attackPicture = (x: number, y: number) => picture('Button', 'SetSkill/btn_att', x, y, { size: [96, 96] });

/** A button with a second picture while it is pressed or under the mouse. */
const litButton = <const Name extends string, const Handler extends string>(
  name: Name,
  at: readonly [x: number, y: number],
  size: readonly [width: number, height: number],
  onClick: Handler,
) => {
  const image = `SetSkill/setskill_${name.slice('btn'.length).toLowerCase()}`;
  const litImage = `${image} (2).png`;
  return { name, at, size, image: `${image}.png`, button: { pressed: litImage, hover: litImage }, onClick };
};

export const skillRow = group(
  'ItemSkill',
  [
    picture('imgSelected', 'SetSkill/setskill_chosen', 0, 0, { size: [318, 70], hidden: true, bind: 'imgSelected' }),
    { name: 'icon', at: [-118, 0], size: [58, 58], image: { fixedSize: true }, bind: 'icon' },
    text('text', -70, 0, { size: fontSizes.large }, { anchor: [0, 0.5], bind: 'text' }),
  ],
  { size: [318, 70], image: backgrounds.row, button: { hover: 'kit/row-on.png' } },
);

export const skillSetupLayout = windowFrame(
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
    text('tip', 168, 158, { text: '点击选择左侧图标，再点击右侧格子即可', size: fontSizes.normal }),
    group(
      'PanSkillType1',
      [
        ...slotCells(
          1,
          gridSlotOffsets.map(([left, up]) => [CORNER[0] - left, CORNER[1] + up]),
        ),
        attackPicture(CORNER[0] - attackButtonOffset[0], CORNER[1] + attackButtonOffset[1]),
      ],
      { bind: 'PanSkillType1' },
    ),
    group(
      'PanSkillType2',
      [
        ...slotCells(
          2,
          gridSlotOffsets.map((_, slot) => {
            const angle = (FIRST_SLOT_DEGREES - SLOT_DEGREES * slot) * (Math.PI / 180);
            return [WHEEL.x + WHEEL.radius * Math.cos(angle), WHEEL.y + WHEEL.radius * Math.sin(angle)];
          }),
        ),
        attackPicture(WHEEL.x, WHEEL.y),
      ],
      { bind: 'PanSkillType2' },
    ),
    { ...litButton('btnLeft', [-2, -50], [36, 44], 'toWheel'), bind: 'btnLeft' },
    { ...litButton('btnRight', [338, -50], [36, 44], 'toGrid'), bind: 'btnRight' },
    // This button must not lie over the skill pad or the skills' window. Both open this window, and another tap at the
    // same place would empty the pad.
    litButton('btnReset', [54, 108], [100, 36], 'resetKeyPosition'),
  ],
  { image: 'SetSkill/setskill_bg.png' },
);
