import type { LabelSpec } from '../engine/text/label';
import type { NodeSpec } from '../engine/tree/layout';
import { colours, emptyText, fontSizes, list, panel, text } from '../ui/kit/index';
import { columnTitle } from './parts';

/** The property that its cells are bound to, its title, its left edge, and their colour: bright for the main names. */
type Column<B extends string = string> = readonly [bind: B, title: string, x: number, color?: string];

type Cell<B extends string> = B extends string
  ? { readonly name: B; readonly bind: B; readonly at: readonly [number, number]; readonly label: LabelSpec }
  : never;

const GAP = 8;
/** Width of the last column, with the gap. */
const LAST_WIDTH = 140;

/** The texts of one row; longer ones get smaller, until they end before the next column. */
export const cells = <const B extends string>(columns: readonly Column<B>[]) =>
  columns.map(([bind, , x, color = colours.text], index) => {
    const end = columns[index + 1]?.[2] ?? x + LAST_WIDTH;
    const label = { size: fontSizes.text, color, align: 'left', overflow: 'shrink' } as const;
    return text(bind, x, 0, label, { anchor: [0, 0.5], size: [end - x - GAP, 26], bind });
  }) as unknown as readonly Cell<B>[];

/** A list below the titles of its columns. `empty` tells why it has no rows. */
export const table = <const R extends NodeSpec & { readonly size: readonly [number, number] }, const S extends string>(
  columns: readonly Column[],
  row: R,
  onSelect: S,
  x = 0,
) =>
  [
    ...columns.map(([, title, left]) => columnTitle(title, x + left, 192)),
    panel('ground', [x, 2], [row.size[0] + 16, 346], [emptyText('empty')]),
    list('list', [x, 2], [row.size[0], 330], row, 'RenderItemHandler', { onSelect }),
  ] as const;
