import type { Label } from '../../engine/text/label';
import { text } from './nodes';
import { listRow } from './parts';
import { colours, fontSizes } from './theme';

/** One value of a player or hero, such as his level, after its name. */
export type NamedValue = readonly [name: string, value: string | number | undefined];

/** The parts of a `valueRow`. */
export interface ValueRow {
  readonly label: Label;
  readonly value: Label;
}

/** Space before the name, after the value, and between them. */
const PADDING_LEFT = 12;
const PADDING_RIGHT = 10;
const MIN_GAP = 6;

/** A row of a list that shows one value. */
export const valueRow = <const Name extends string, const Prefix extends 'state' | 'attr'>(
  name: Name,
  prefix: Prefix,
  width: number,
) =>
  listRow(
    name,
    [width, 25],
    [
      text(
        `${prefix}Name`,
        PADDING_LEFT - width / 2,
        0,
        { size: fontSizes.normal, color: colours.muted },
        { anchor: [0, 0.5], bind: 'label' },
      ),
      text(
        `${prefix}Data`,
        width / 2 - PADDING_RIGHT,
        0,
        { size: fontSizes.normal },
        { anchor: [1, 0.5], bind: 'value' },
      ),
    ],
  );

/** Shows a value and its name in a row. A missing value is shown as 0. */
export function showValue({ label, value }: ValueRow, [name, amount]: NamedValue = ['', '']) {
  label.text = name;
  value.text = `${amount || 0}`;
  // If name and value don't fit into the row, both get smaller, so that neither covers the other.
  const availableWidth = (label.node.parent?.width ?? 0) - PADDING_LEFT - PADDING_RIGHT - MIN_GAP;
  label.node.scale = value.node.scale = Math.min(1, availableWidth / (label.node.width + value.node.width));
}

export const formatRange = (min: number, max: number) => `${min} - ${max}`;
export const weightText = (current: number, max: number) => `${current} / ${max}`;
/** For attributes that the server counts in tenths: 3 is "30%". */
export const tenthsAsPercent = (tenths = 0) => `${10 * tenths}%`;
