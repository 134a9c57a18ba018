import type { SpriteSpec } from '../../engine/pictures/sprite';

const sliced = (name: string, x: number, y = x) =>
  ({ image: `kit/${name}.png`, mode: 'sliced', insets: { left: x, top: y, right: x, bottom: y } }) satisfies SpriteSpec;

/** Backgrounds that fit nodes of any size. */
export const ground = {
  frame: sliced('frame', 44),
  title: sliced('title', 48, 0),
  panel: sliced('panel', 16),
  card: sliced('card', 16),
  button: sliced('button', 16, 12),
  /** For less important buttons. */
  plain: sliced('plain', 16, 12),
  tab: sliced('tab', 14, 12),
  tabOn: sliced('tab-on', 14, 12),
  field: sliced('field', 12),
  row: sliced('row', 12),
  rowOn: sliced('row-on', 12),
  track: sliced('track', 7, 6),
  fill: sliced('fill', 7, 6),
} as const;

/** Pictures of a fixed size, and those that a button shows while it is pressed. */
export const pictures = {
  buttonDown: 'kit/button-down.png',
  plainDown: 'kit/plain-down.png',
  slot: 'kit/slot.png',
  slotFine: 'kit/slot-fine.png',
  close: 'kit/close.png',
  checkbox: 'kit/check.png',
  checkOn: 'kit/check-on.png',
  knob: 'kit/knob.png',
  arrow: 'kit/arrow.png',
  line: 'kit/line.png',
  shade: 'public/img_mask.png',
} as const;
