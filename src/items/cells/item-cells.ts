import { dragItem } from './drag-item';

/** Cells row by row, named "0", "1", … `at` is the middle of them all. */
export const itemCells = <const N extends string>(
  name: N,
  columns: number,
  rows: number,
  at: readonly [x: number, y: number],
  { size = 48, gap = 4 } = {},
) => {
  const step = size + gap;
  const places = Array.from({ length: columns * rows }, (_, index) => ({
    name: `${index}`,
    prefab: dragItem,
    at: [
      ((index % columns) - (columns - 1) / 2) * step,
      ((rows - 1) / 2 - Math.floor(index / columns)) * step,
    ] as const,
    size: [size, size] as const,
  }));
  return { name, at, size: [columns * step - gap, rows * step - gap] as const, bind: name, children: places };
};
