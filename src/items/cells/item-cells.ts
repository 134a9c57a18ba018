import type { Prefab } from '../../engine/tree/prefab';
import { grid } from '../../ui/kit/index';
import { dragItem } from './drag-item';

/** Cells row by row, of things that can be dragged or with another prefab only shown, named "0", "1", … `at` is the middle of them all. */
export const itemCells = <const N extends string>(
  name: N,
  columns: number,
  rows: number,
  at: readonly [x: number, y: number],
  { size = 48, gap = 4, prefab = dragItem as Prefab } = {},
) => {
  const step = size + gap;
  const cells = grid(columns, rows, step).map((place, index) => ({
    name: `${index}`,
    prefab,
    at: place,
    size: [size, size] as const,
  }));
  return { name, at, size: [columns * step - gap, rows * step - gap] as const, bind: name, children: cells };
};
