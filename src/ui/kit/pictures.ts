import type { SpriteSpec } from '../../engine/pictures/sprite';

/** A picture whose corners keep their size when it is stretched. The insets are those of the corners. */
const nineSlice = (name: string, insetX: number, insetY = insetX) =>
  ({
    image: `kit/${name}.png`,
    mode: 'sliced',
    insets: { left: insetX, top: insetY, right: insetX, bottom: insetY },
  }) satisfies SpriteSpec;

/** Backgrounds that fit nodes of any size. */
export const backgrounds = {
  frame: nineSlice('frame', 44),
  title: nineSlice('title', 48, 0),
  panel: nineSlice('panel', 16),
  card: nineSlice('card', 16),
  button: nineSlice('button', 16, 12),
  /** For less important buttons. */
  secondaryButton: nineSlice('plain', 16, 12),
  tab: nineSlice('tab', 14, 12),
  selectedTab: nineSlice('tab-on', 14, 12),
  field: nineSlice('field', 12),
  row: nineSlice('row', 12),
  selectedRow: nineSlice('row-on', 12),
  track: nineSlice('track', 7, 6),
  fill: nineSlice('fill', 7, 6),
} as const;

/** Pictures of a fixed size, and those that a button shows while it is pressed. */
export const pictures = {
  pressedButton: 'kit/button-down.png',
  pressedSecondaryButton: 'kit/plain-down.png',
  slot: 'kit/slot.png',
  ornateSlot: 'kit/slot-fine.png',
  close: 'kit/close.png',
  checkbox: 'kit/check.png',
  checkmark: 'kit/check-on.png',
  sliderHandle: 'kit/knob.png',
  arrow: 'kit/arrow.png',
  line: 'kit/line.png',
  dimmer: 'public/img_mask.png',
} as const;
