import type { EditBoxSpec } from '../../engine/controls/edit-box';
import { Label, type LabelSpec } from '../../engine/text/label';
import { type NodeSpec, repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { colours, fontSizes, golden, outline } from './look';
import { type Nothing, text } from './nodes';
import { ground, pictures } from './pictures';

type At = readonly [x: number, y: number];
type Size = readonly [width: number, height: number];
type More = Partial<NodeSpec>;

/** The text that `setWord` changes. */
const word = (text: string, size: Size, label: LabelSpec = golden) =>
  ({ name: 'word', size, label: { text, overflow: 'shrink', ...label } }) as const;

/** Another word on a word button or a drop-down field. */
export function setWord(button: Node, text: string) {
  const label = button.child('word')?.get(Label);
  if (label) label.text = text;
}

/** Words that stay as they are, such as the name of a field or a column. */
export const caption = <const T extends string>(text: T, x: number, y: number, size: number = fontSizes.text) =>
  ({ name: 'caption', at: [x, y], label: { text, size, color: colours.dim, outline } }) as const;

/** Dims what lies behind a question, and keeps it from being touched. */
export const shield = { name: 'shield', size: [8000, 8000], image: pictures.shade, blocks: true } as const;

/** The background of a title. */
export const banner = (title: string, y: number) => ({
  name: 'banner',
  at: [0, y] as const,
  size: [title.length * fontSizes.title + 90, 38] as const,
  image: ground.title,
  hidden: !title,
});

export const closeButton = <const N extends string, const F extends string, const M extends More = Nothing>(
  name: N,
  at: At,
  onClick: F,
  more?: M,
) => ({ name, at, size: [36, 36] as Size, image: pictures.close, onClick, ...(more as NoInfer<M>) });

/** A red button with a word on it. */
export const wordButton = <const N extends string, const F extends string, const M extends More = Nothing>(
  name: N,
  text: string,
  at: At,
  onClick: F,
  width = 110,
  more?: M,
) => ({
  name,
  at,
  size: [width, 38] as Size,
  image: ground.button,
  button: { pressed: pictures.buttonDown },
  onClick,
  children: [word(text, [width - 16, 26])] as const,
  ...(more as NoInfer<M>),
});

/**
 * One tab for each word, of which one is chosen; `onChange` receives the tab and its index. `at` is the position of the
 * first tab. The tabs are named by numbers, which start at `first`.
 */
export const tabs = <const N extends string, const F extends string, const M extends More = Nothing>(
  name: N,
  words: readonly string[],
  at: At,
  onChange: F,
  { width = 96, upright = false, first = 0 } = {},
  more?: M,
) => ({
  name,
  at,
  toggleGroup: {},
  bind: name,
  onChange,
  children: words.map((text, index) => ({
    name: `${first + index}`,
    at: (upright ? [0, -40 * index] : [(width + 4) * index, 0]) as At,
    size: [width, 36] as Size,
    image: ground.tab,
    toggle: { isChecked: index === 0 },
    children: [
      { name: 'Checkmark', size: [width, 36] as Size, image: ground.tabOn },
      word(text, [width - 12, 26]),
    ] as const,
  })),
  ...(more as NoInfer<M>),
});

/** A text field, as high as one line unless `height` is given. */
export const field = <const N extends string, const M extends More = Nothing>(
  name: N,
  at: At,
  width: number,
  placeholder: string,
  { height = 36, ...box }: EditBoxSpec & { readonly height?: number } = {},
  more?: M,
) => ({
  name,
  at,
  size: [width, height] as Size,
  image: ground.field,
  editBox: { placeholder, size: fontSizes.text, padding: 10, color: colours.text, ...box },
  bind: name,
  ...(more as NoInfer<M>),
});

/** A checkbox with its caption, which can be pressed too. `at` is its left end. */
export const plainCheckbox = <const N extends string>(name: N, caption: string, at: At) => ({
  name,
  at,
  anchor: [0, 0.5] as At,
  size: [36 + caption.length * fontSizes.text, 32] as Size,
  toggle: {},
  bind: name,
  children: [
    { name: 'box', at: [14, 0], size: [26, 26], image: pictures.checkbox },
    { name: 'Checkmark', at: [14, 0], size: [26, 26], image: pictures.checkOn },
    {
      name: 'word',
      at: [34, 0],
      anchor: [0, 0.5],
      label: { text: caption, size: fontSizes.text, color: colours.text, outline },
    },
  ] as const,
});

/** A checkbox that passes its new state to `onChange` after every change, by the player or by code. */
export const check = <const N extends string, const F extends string, const M extends More = Nothing>(
  name: N,
  caption: string,
  at: At,
  onChange: F,
  more?: M,
) => ({ ...plainCheckbox(name, caption, at), onChange, ...(more as NoInfer<M>) });

/** A slider from 0 to 1, with its percentage at the right; `onChange` receives the value. */
export const slider = <const N extends string, const F extends string, const M extends More = Nothing>(
  name: N,
  at: At,
  width: number,
  onChange: F,
  more?: M,
) => ({
  name,
  at,
  size: [width, 30] as Size,
  slider: {},
  bind: name,
  onChange,
  children: [
    { name: 'track', size: [width, 14] as Size, image: ground.track },
    { name: 'Bar', size: [width, 14] as Size, image: ground.fill },
    { name: 'Handle', size: [28, 28], image: pictures.knob },
    {
      name: 'Value',
      at: [width / 2 + 20, 0] as At,
      anchor: [0, 0.5],
      label: { size: fontSizes.text, color: colours.text, outline },
    },
  ] as const,
  ...(more as NoInfer<M>),
});

/** A progress bar. */
export const bar = <const N extends string, const M extends More = Nothing>(
  name: N,
  at: At,
  width: number,
  more?: M,
) => ({
  name,
  at,
  size: [width, 16] as Size,
  image: ground.track,
  progressBar: { progress: 0 },
  bind: name,
  children: [{ name: 'Bar', size: [width, 16] as Size, image: ground.fill }] as const,
  ...(more as NoInfer<M>),
});

/** A field that opens a list to choose from: its `onClick` calls `openDropDown(field, texts, picked)`. */
export const dropDown = <const N extends string, const F extends string, const M extends More = Nothing>(
  name: N,
  text: string,
  at: At,
  width: number,
  onClick: F,
  more?: M,
) => ({
  name,
  at,
  size: [width, 34] as Size,
  image: ground.field,
  bind: name,
  onClick,
  children: [
    { ...word(text, [width - 48, 26], { size: fontSizes.text, color: colours.text, outline }), at: [-12, 0] as At },
    { name: 'arrow', at: [width / 2 - 18, 0] as At, size: [22, 22], image: pictures.arrow },
  ] as const,
  ...(more as NoInfer<M>),
});

/** Positions of the middles of equal cells, row by row, from the middle of the whole grid. */
export const grid = (columns: number, rows: number, step: number): readonly At[] =>
  repeat(columns * rows, (index) => [
    ((index % columns) - (columns - 1) / 2) * step,
    ((rows - 1) / 2 - Math.floor(index / columns)) * step,
  ]);

/** A text that is shown in a list without rows and says why it is empty. */
export const emptyText = <const N extends string>(name: N, why = '', x = 0, y = 0) =>
  text(name, x, y, { text: why, size: fontSizes.text, color: colours.dim }, { bind: name });

/** Slots for items, row by row, named "0", "1", … `at` is the middle of the whole grid. */
export const slots = <const N extends string, const M extends More = Nothing>(
  name: N,
  columns: number,
  rows: number,
  at: At,
  { size = 56, gap = 4 } = {},
  more?: M,
) => ({
  name,
  at,
  size: [columns * (size + gap) - gap, rows * (size + gap) - gap] as Size,
  bind: name,
  children: grid(columns, rows, size + gap).map((place, index) => ({
    name: `${index}`,
    at: place,
    size: [size, size] as Size,
    image: pictures.slot,
  })),
  ...(more as NoInfer<M>),
});

/** A scrolling list of any length. `onRender` fills the row of an index, `onSelect` in `more` is called when a row is
 * tapped. Both receive the bound parts of the row's layout, or, if the row is a prefab, its component. */
export const list = <
  const N extends string,
  const R extends NodeSpec,
  const F extends string,
  const M extends More = Nothing,
>(
  name: N,
  at: At,
  size: Size,
  row: R,
  onRender: F,
  more?: M,
) => ({
  name,
  at,
  size,
  list: { gap: 4 },
  bind: name,
  onRender,
  children: [row] as const,
  ...(more as NoInfer<M>),
});

/** A row of a list. `chosen` is the background of a chosen row; hidden at first. */
export const row = <const N extends string, const C extends readonly NodeSpec[], const M extends More = Nothing>(
  name: N,
  size: Size,
  children: C,
  more?: M,
) => ({
  name,
  size,
  image: ground.row,
  children: [{ name: 'chosen', size, image: ground.rowOn, hidden: true, bind: 'chosen' }, ...children] as const,
  ...(more as NoInfer<M>),
});

/** A sunken part of a window, for a list or a longer text. */
export const panel = <const N extends string, const C extends readonly NodeSpec[], const M extends More = Nothing>(
  name: N,
  at: At,
  size: Size,
  children: C,
  more?: M,
) => ({ name, at, size, image: ground.panel, children, ...(more as NoInfer<M>) });

/** Texts and other parts one below the other, which scroll when they are higher than the view. */
export const scroll = <const N extends string, const C extends readonly NodeSpec[], const M extends More = Nothing>(
  name: N,
  at: At,
  size: Size,
  children: C,
  more?: M,
) => ({
  name,
  at,
  size,
  scroll: {},
  bind: name,
  children: [
    {
      name: 'content',
      anchor: [0.5, 1] as At,
      size: [size[0], 0] as Size,
      arrange: { type: 'vertical', gap: 8, padding: 8, resize: true },
      children,
    },
  ] as const,
  ...(more as NoInfer<M>),
});

/** A dividing line across a window. */
export const line = (y: number, width: number, x = 0) =>
  ({ name: 'line', at: [x, y], size: [width, 4], image: pictures.line }) as const;
