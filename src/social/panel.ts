import { Config } from '../defs/config';
import type { Label } from '../engine/text/label';
import { caption, colours, fontSizes, panel, text } from '../ui/kit/index';

/** Size of the area of the social window that shows the chosen tab. */
export const PANEL_SIZE = { width: 676, height: 420 } as const;

/** Position and width of each table column. */
const TABLE_COLUMNS = [
  [-244, 170],
  [-124, 56],
  [-52, 70],
  [74, 164],
  [248, 170],
] as const;

/** A text in one column of a table, such as that of the friends. */
const columnText = <const N extends string>(name: N, column: 0 | 1 | 2 | 3 | 4) => {
  const [x, width] = TABLE_COLUMNS[column];
  return text(name, x, 0, { size: fontSizes.normal, overflow: 'shrink' }, { size: [width, 24], bind: name });
};

/** The five texts of a table row. */
export const tableCells = [
  columnText('lab1', 0),
  columnText('lab2', 1),
  columnText('lab3', 2),
  columnText('lab4', 3),
  columnText('lab5', 4),
] as const;

type CellLabels = Record<'lab1' | 'lab2' | 'lab3' | 'lab4' | 'lab5', Label>;

export function fillTableRow(row: CellLabels, texts: readonly [string, string, string, string, string]) {
  for (const [index, label] of [row.lab1, row.lab2, row.lab3, row.lab4, row.lab5].entries())
    label.text = texts[index] ?? '';
}

/** The titles of a table's columns. */
export const columnTitles = (words: readonly [string, string, string, string, string], y: number) =>
  words.map((word, column) => caption(word, TABLE_COLUMNS[column]?.[0] ?? 0, y));

/** A text that begins at `x`. */
export const leftAlignedText = <const N extends string>(
  name: N,
  x: number,
  y: number,
  width: number,
  color: string = colours.text,
) =>
  text(
    name,
    x,
    y,
    { size: fontSizes.normal, color, align: 'left', overflow: 'shrink' },
    { anchor: [0, 0.5], size: [width, 22], bind: name },
  );

/** The background of a list. */
export const listBackground = ([width, height]: readonly [width: number, height: number], x: number, y: number) =>
  panel('shelf', [x, y], [width, height + 8], []);

/** Holds the menus and small forms that open over the social window. They close when the window shows another panel. */
export const findTipNode = () => Config.MainScene?.instanceOfMem('MainSocialize')?.child('tipNode') ?? null;
