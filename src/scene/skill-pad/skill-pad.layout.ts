import { group, picture } from '../../ui/kit/index';
import { padSlot } from './pad-slot';
import {
  attackButtonOffset,
  gridSlotOffsets,
  SLOT_SIZE,
  stormButtonOffset,
  WHEEL_RADIUS,
  wheelSlotOffsets,
} from './slot-offsets';

/** The corner of the screen, relative to the position of the pad's node. */
const CORNER = [180, -130] as const;

/** The slots of the skill pad. A tap on one uses its skill. */
const slotNodes = (offsets: typeof gridSlotOffsets) =>
  offsets.map(
    ([left, up], slot) =>
      ({
        name: `Btn${slot + 1}`,
        prefab: padSlot,
        at: [-left, up],
        onClick: 'onClickSkillItemHandler',
      }) as const,
  );

/** The attack button or the storm button. The second image of each pair is for the pressed button. */
const strikeButton = <const Name extends string, const Bind extends string>(
  name: Name,
  bind: Bind,
  [left, up]: readonly [number, number],
  size: number,
  normalImages: readonly [string, string],
  alternateImages: readonly [string, string],
) => {
  const pictures = ([up, down]: readonly [string, string]) => {
    const pressed = `SetSkill/${down}.png`;
    return { image: `SetSkill/${up}.png`, button: { pressed, hover: pressed } };
  };
  return {
    name,
    at: [-left, up],
    size: [size, size],
    bind,
    ...pictures(normalImages),
    alternate: pictures(alternateImages),
  } as const;
};

/** The skill pad in the lower right corner, under the thumb: skills in a grid or on a wheel, and two attack buttons. */
export const skillPadLayout = <const Name extends string>(name: Name) =>
  group(name, [
    group(
      'corner',
      [
        group('PanType1', slotNodes(gridSlotOffsets), { bind: 'PanType1' }),
        // Shows a quarter of the wheel.
        group('MoveNode', [group('PanType2', slotNodes(wheelSlotOffsets), { bind: 'PanType2' })], {
          anchor: [1, 0],
          size: [WHEEL_RADIUS + SLOT_SIZE, WHEEL_RADIUS + SLOT_SIZE],
          mask: {},
          bind: 'MoveNode',
        }),
        picture('Sp_Line', 'SetSkill/slidetiparrow', -170, 170, {
          alternate: { image: 'SetSkill/alt_icon_mainskill_01.png' },
          bind: 'sp_line',
        }),
        strikeButton(
          'BtnAtt',
          'btn_Att',
          attackButtonOffset,
          106,
          ['btn_att', 'btn_att (2)'],
          ['alt_btn_mainskill_01', 'alt_btn_mainskill_02'],
        ),
        strikeButton(
          'ButStorm',
          'btn_Storm',
          stormButtonOffset,
          66,
          ['storm', 'storm (2)'],
          ['alt_btn_mainskill_04', 'alt_btn_mainskill_05'],
        ),
      ],
      { at: CORNER },
    ),
  ]);
