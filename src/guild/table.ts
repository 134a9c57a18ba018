import type { LabelSpec } from '../engine/text/label';
import type { NodeSpec } from '../engine/tree/layout';
import { colours, emptyText, fontSizes, list, panel, text } from '../ui/kit/index';
import { columnTitle } from './parts';

/** A column: the name of its cells in the row, its title, its left edge, and the colour of its texts. */
type Column<Bind extends string = string> = readonly [bind: Bind, title: string, x: number, color?: string];

type Cell<Bind extends string> = Bind extends string
  ? { readonly name: Bind; readonly bind: Bind; readonly at: readonly [number, number]; readonly label: LabelSpec }
  : never;

const COLUMN_GAP = 8;
/** Width of the last column, with the gap. */
const LAST_COLUMN_WIDTH = 140;

/** The texts of one row; longer ones get smaller, until they end before the next column. */
export const rowCells = <const Bind extends string>(columns: readonly Column<Bind>[]) =>
  columns.map(([bind, , x, color = colours.text], index) => {
    const rightEdge = columns[index + 1]?.[2] ?? x + LAST_COLUMN_WIDTH;
    const label = { size: fontSizes.normal, color, align: 'left', overflow: 'shrink' } as const;
    return text(bind, x, 0, label, { anchor: [0, 0.5], size: [rightEdge - x - COLUMN_GAP, 26], bind });
  }) as unknown as readonly Cell<Bind>[];

/** A list below the titles of its columns. `empty` tells why it has no rows. */
export const table = <
  const Row extends NodeSpec & { readonly size: readonly [number, number] },
  const SelectHandler extends string,
>(
  columns: readonly Column[],
  row: Row,
  onSelect: SelectHandler,
  offsetX = 0,
) =>
  [
    ...columns.map(([, title, columnX]) => columnTitle(title, offsetX + columnX, 192)),
    panel('ground', [offsetX, 2], [row.size[0] + 16, 346], [emptyText('empty')]),
    list('list', [offsetX, 2], [row.size[0], 330], row, 'RenderItemHandler', { onSelect }),
  ] as const;
