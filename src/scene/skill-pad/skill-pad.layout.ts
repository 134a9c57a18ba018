import { group, picture } from '../../ui/kit/index';
import { padSlot } from './pad-slot';
import { attackPlace, gridPlaces, SLOT_SIZE, stormPlace, WHEEL_RADIUS, wheelPlaces } from './places';

/** The corner of the screen, relative to the position of the pad's node. */
const CORNER = [180, -130] as const;

const slots = (places: typeof gridPlaces) =>
  places.map(
    ([left, up], slot) =>
      ({
        name: `Btn${slot + 1}`,
        prefab: padSlot,
        at: [-left, up],
        onClick: 'onClickSkillItemHandler',
      }) as const,
  );

const strikeButton = <const N extends string, const B extends string>(
  name: N,
  bind: B,
  [left, up]: readonly [number, number],
  size: number,
  normal: readonly [string, string],
  alternate: readonly [string, string],
) => {
  const look = ([up, down]: readonly [string, string]) => {
    const pressed = `SetSkill/${down}.png`;
    return { image: `SetSkill/${up}.png`, button: { pressed, hover: pressed } };
  };
  return { name, at: [-left, up], size: [size, size], bind, ...look(normal), alternate: look(alternate) } as const;
};

/** In the lower right corner, under the thumb. Both sets of pictures have the same places. */
export const skillPadLayout = <const N extends string>(name: N) =>
  group(name, [
    group(
      'corner',
      [
        group('PanType1', slots(gridPlaces), { bind: 'PanType1' }),
        // Shows a quarter of the wheel.
        group('MoveNode', [group('PanType2', slots(wheelPlaces), { bind: 'PanType2' })], {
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
          attackPlace,
          106,
          ['btn_att', 'btn_att (2)'],
          ['alt_btn_mainskill_01', 'alt_btn_mainskill_02'],
        ),
        strikeButton(
          'ButStorm',
          'btn_Storm',
          stormPlace,
          66,
          ['storm', 'storm (2)'],
          ['alt_btn_mainskill_04', 'alt_btn_mainskill_05'],
        ),
      ],
      { at: CORNER },
    ),
  ]);
