import { isRecord } from '../../engine/json';

/** One line of a notice in which each line has its own position, colour and size. */
export interface StyledLine {
  readonly positionX: number;
  readonly colorValue: number;
  readonly content: string;
  readonly fontSize: number;
}
export interface RichNotice {
  readonly title: string;
  readonly content: string;
}
export type Notices = { readonly titles: readonly string[] } & (
  | { readonly isStyled: true; readonly contents: readonly (readonly StyledLine[])[] }
  | { readonly isStyled: false; readonly contents: readonly RichNotice[] }
);

const rowOf = (value: unknown) => (isRecord(value) ? value : {});
const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `${value}` : '');

const lineOf = (value: unknown): StyledLine => {
  const { positionX, colorValue, content, fontSize } = rowOf(value);
  return {
    positionX: Number(positionX) || 0,
    colorValue: Number(colorValue),
    content: textOf(content),
    fontSize: Number(fontSize) || 8,
  };
};

/** Reads the file of notices. Null if it lacks titles or contents. All contents have the form of the first one. */
export function readNotices(file: unknown): Notices | null {
  const { titleDirectoryArray: directory, noticeContentArray: all } = rowOf(file);
  if (!Array.isArray(directory) || !Array.isArray(all)) return null;
  const titles = directory.map((entry) => textOf(rowOf(entry)['titleContent']));
  if (Array.isArray(all[0]))
    return { titles, isStyled: true, contents: all.map((lines) => (Array.isArray(lines) ? lines.map(lineOf) : [])) };
  const contents = all.map((entry) => {
    const { title, content } = rowOf(entry);
    return { title: textOf(title), content: textOf(content) };
  });
  return { titles, isStyled: false, contents };
}
