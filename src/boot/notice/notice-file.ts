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

const asRecord = (value: unknown) => (isRecord(value) ? value : {});
const asText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `${value}` : '');

/** Reads a line of a notice in which each line has its own position, colour and size. */
const readStyledNoticeLine = (value: unknown): StyledLine => {
  const { positionX, colorValue, content, fontSize } = asRecord(value);
  return {
    positionX: Number(positionX) || 0,
    // A line without a colour is white, like one whose colour the palette lacks.
    colorValue: Number(colorValue ?? -1),
    content: asText(content),
    fontSize: Number(fontSize) || 8,
  };
};

/** Reads the file of notices. Null if it lacks titles or contents. All contents have the form of the first one. */
export function readNotices(file: unknown): Notices | null {
  const { titleDirectoryArray: titleEntries, noticeContentArray: contentEntries } = asRecord(file);
  if (!Array.isArray(titleEntries) || !Array.isArray(contentEntries)) return null;
  const titles = titleEntries.map((entry) => asText(asRecord(entry)['titleContent']));
  if (Array.isArray(contentEntries[0]))
    return {
      titles,
      isStyled: true,
      contents: contentEntries.map((lines) => (Array.isArray(lines) ? lines.map(readStyledNoticeLine) : [])),
    };
  const contents = contentEntries.map((entry) => {
    const { title, content } = asRecord(entry);
    return { title: asText(title), content: asText(content) };
  });
  return { titles, isStyled: false, contents };
}
