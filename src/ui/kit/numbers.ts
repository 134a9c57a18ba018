import type { Label } from '../../engine/text/label';
import { colours, fontSizes } from './look';
import { text } from './nodes';
import { row } from './parts';

/** One value of a player or hero, such as his level, after its name. */
export type NumberLine = readonly [name: string, value: string | number | undefined];

export interface NumberRow {
  readonly label: Label;
  readonly value: Label;
}

/** Space before the name, after the value, and between them. */
const LEFT = 12;
const RIGHT = 10;
const GAP = 6;

/** A row of a list that shows one value. */
export const numberRow = <const N extends string, const K extends 'state' | 'attr'>(name: N, kind: K, width: number) =>
  row(
    name,
    [width, 25],
    [
      text(
        `${kind}Name`,
        LEFT - width / 2,
        0,
        { size: fontSizes.text, color: colours.dim },
        { anchor: [0, 0.5], bind: 'label' },
      ),
      text(`${kind}Data`, width / 2 - RIGHT, 0, { size: fontSizes.text }, { anchor: [1, 0.5], bind: 'value' }),
    ],
  );

export function writeNumber({ label, value }: NumberRow, [name, number]: NumberLine = ['', '']) {
  label.text = name;
  value.text = `${number || 0}`;
  // If name and value don't fit into the row, both get smaller, so that neither covers the other.
  const room = (label.node.parent?.width ?? 0) - LEFT - RIGHT - GAP;
  label.node.scale = value.node.scale = Math.min(1, room / (label.node.width + value.node.width));
}

export const range = (least: number, most: number) => `${least} - ${most}`;
export const weightText = (now: number, most: number) => `${now} / ${most}`;
export const tenfoldPercent = (value = 0) => `${10 * value}%`;
