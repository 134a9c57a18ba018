import type { Prefab } from '../../engine/tree/prefab';
import { gridPositions } from '../../ui/kit/index';
import { dragItem } from './drag-item';

/**
 * A grid of cells, named "0", "1", … row by row. Their items can be dragged, unless another prefab is given. `at` is
 * the middle of the grid.
 */
export const itemCells = <const N extends string>(
  name: N,
  columns: number,
  rows: number,
  at: readonly [x: number, y: number],
  { size = 48, gap = 4, prefab = dragItem as Prefab } = {},
) => {
  const step = size + gap;
  const cells = gridPositions(columns, rows, step).map((position, index) => ({
    name: `${index}`,
    prefab,
    at: position,
    size: [size, size] as const,
  }));
  return { name, at, size: [columns * step - gap, rows * step - gap] as const, bind: name, children: cells };
};
