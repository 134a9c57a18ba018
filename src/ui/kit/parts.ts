import type { EditBoxSpec } from '../../engine/controls/edit-box';
import { Label, type LabelSpec } from '../../engine/text/label';
import { type NodeSpec, repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { type NodeProps, type NoProps, text } from './nodes';
import { backgrounds, pictures } from './pictures';
import { colours, fontSizes, textOutline, titleStyle } from './theme';

type Position = readonly [x: number, y: number];
type Size = readonly [width: number, height: number];

/** The text on a button or field, made smaller if it is too long. `setLabelText` changes it. */
const fittedLabel = (text: string, size: Size, label: LabelSpec = titleStyle) =>
  ({ name: 'word', size, label: { text, overflow: 'shrink', ...label } }) as const;

/** Changes the text on a button, tab or drop-down field. */
export function setLabelText(button: Node, text: string) {
  const label = button.child('word')?.getComponent(Label);
  if (label) label.text = text;
}

/** A text that never changes, such as the name of a field or a column. */
export const caption = <const Text extends string>(text: Text, x: number, y: number, size: number = fontSizes.normal) =>
  ({ name: 'caption', at: [x, y], label: { text, size, color: colours.muted, outline: textOutline } }) as const;

/** Larger than any screen. Dims what lies behind a question, and keeps it from being touched. */
export const backdrop = { name: 'shield', size: [8000, 8000], image: pictures.dimmer, blocks: true } as const;

/** The background of a title. */
export const titleBackground = (title: string, y: number) => ({
  name: 'banner',
  at: [0, y] as const,
  size: [title.length * fontSizes.title + 90, 38] as const,
  image: backgrounds.title,
  hidden: !title,
});

/** The button with a cross that closes a window or dialog. */
export const closeButton = <
  const Name extends string,
  const Method extends string,
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  position: Position,
  onClick: Method,
  props?: Props,
) => ({ name, at: position, size: [36, 36] as Size, image: pictures.close, onClick, ...(props as NoInfer<Props>) });

/** A red button with a text on it. */
export const textButton = <
  const Name extends string,
  const Method extends string,
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  text: string,
  position: Position,
  onClick: Method,
  width = 110,
  props?: Props,
) => ({
  name,
  at: position,
  size: [width, 38] as Size,
  image: backgrounds.button,
  button: { pressed: pictures.pressedButton },
  onClick,
  children: [fittedLabel(text, [width - 16, 26])] as const,
  ...(props as NoInfer<Props>),
});

/**
 * One tab for each label, of which one is chosen; `onChange` receives the tab and its index. `position` is that of the
 * first tab. `upright` puts the tabs below each other. They are named by numbers, which start at `first`.
 */
export const tabs = <const Name extends string, const Method extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  labels: readonly string[],
  position: Position,
  onChange: Method,
  { width = 96, upright = false, first = 0 } = {},
  props?: Props,
) => ({
  name,
  at: position,
  toggleGroup: {},
  bind: name,
  onChange,
  children: labels.map((text, index) => ({
    name: `${first + index}`,
    at: (upright ? [0, -40 * index] : [(width + 4) * index, 0]) as Position,
    size: [width, 36] as Size,
    image: backgrounds.tab,
    toggle: { isChecked: index === 0 },
    children: [
      { name: 'Checkmark', size: [width, 36] as Size, image: backgrounds.selectedTab },
      fittedLabel(text, [width - 12, 26]),
    ] as const,
  })),
  ...(props as NoInfer<Props>),
});

/** A text field, as high as one line unless `height` is given. */
export const textField = <const Name extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  position: Position,
  width: number,
  placeholder: string,
  { height = 36, ...editBoxSpec }: EditBoxSpec & { readonly height?: number } = {},
  props?: Props,
) => ({
  name,
  at: position,
  size: [width, height] as Size,
  image: backgrounds.field,
  editBox: { placeholder, size: fontSizes.normal, padding: 10, color: colours.text, ...editBoxSpec },
  bind: name,
  ...(props as NoInfer<Props>),
});

/** A checkbox with its caption, which can be pressed too. `position` is its left end. */
export const plainCheckbox = <const Name extends string>(name: Name, caption: string, position: Position) => ({
  name,
  at: position,
  anchor: [0, 0.5] as Position,
  size: [36 + caption.length * fontSizes.normal, 32] as Size,
  toggle: {},
  bind: name,
  children: [
    { name: 'box', at: [14, 0], size: [26, 26], image: pictures.checkbox },
    { name: 'Checkmark', at: [14, 0], size: [26, 26], image: pictures.checkmark },
    {
      name: 'word',
      at: [34, 0],
      anchor: [0, 0.5],
      label: { text: caption, size: fontSizes.normal, color: colours.text, outline: textOutline },
    },
  ] as const,
});

/** A checkbox that passes its new state to `onChange` after every change, by the player or by code. */
export const checkbox = <
  const Name extends string,
  const Method extends string,
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  caption: string,
  position: Position,
  onChange: Method,
  props?: Props,
) => ({ ...plainCheckbox(name, caption, position), onChange, ...(props as NoInfer<Props>) });

/** A slider from 0 to 1, with its percentage at the right; `onChange` receives the value. */
export const slider = <const Name extends string, const Method extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  position: Position,
  width: number,
  onChange: Method,
  props?: Props,
) => ({
  name,
  at: position,
  size: [width, 30] as Size,
  slider: {},
  bind: name,
  onChange,
  children: [
    { name: 'track', size: [width, 14] as Size, image: backgrounds.track },
    { name: 'Bar', size: [width, 14] as Size, image: backgrounds.fill },
    { name: 'Handle', size: [28, 28], image: pictures.sliderHandle },
    {
      name: 'Value',
      at: [width / 2 + 20, 0] as Position,
      anchor: [0, 0.5],
      label: { size: fontSizes.normal, color: colours.text, outline: textOutline },
    },
  ] as const,
  ...(props as NoInfer<Props>),
});

export const progressBar = <const Name extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  position: Position,
  width: number,
  props?: Props,
) => ({
  name,
  at: position,
  size: [width, 16] as Size,
  image: backgrounds.track,
  progressBar: { progress: 0 },
  bind: name,
  children: [{ name: 'Bar', size: [width, 16] as Size, image: backgrounds.fill }] as const,
  ...(props as NoInfer<Props>),
});

/** A field that opens a list to choose from: its `onClick` calls `openDropDown(field, choices, onSelect)`. */
export const dropDown = <
  const Name extends string,
  const Method extends string,
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  text: string,
  position: Position,
  width: number,
  onClick: Method,
  props?: Props,
) => ({
  name,
  at: position,
  size: [width, 34] as Size,
  image: backgrounds.field,
  bind: name,
  onClick,
  children: [
    {
      ...fittedLabel(text, [width - 48, 26], { size: fontSizes.normal, color: colours.text, outline: textOutline }),
      at: [-12, 0] as Position,
    },
    { name: 'arrow', at: [width / 2 - 18, 0] as Position, size: [22, 22], image: pictures.arrow },
  ] as const,
  ...(props as NoInfer<Props>),
});

/** Positions of the middles of equal cells, row by row, from the middle of the whole grid. */
export const gridPositions = (columns: number, rows: number, cellSize: number): readonly Position[] =>
  repeat(columns * rows, (index) => [
    ((index % columns) - (columns - 1) / 2) * cellSize,
    ((rows - 1) / 2 - Math.floor(index / columns)) * cellSize,
  ]);

/** A text that is shown in a list without rows and says why it is empty. */
export const emptyText = <const Name extends string>(name: Name, reason = '', x = 0, y = 0) =>
  text(name, x, y, { text: reason, size: fontSizes.normal, color: colours.muted }, { bind: name });

/** Slots for items, row by row, named "0", "1", … `position` is the middle of the whole grid. */
export const slotGrid = <const Name extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  columns: number,
  rows: number,
  position: Position,
  { size = 56, gap = 4 } = {},
  props?: Props,
) => ({
  name,
  at: position,
  size: [columns * (size + gap) - gap, rows * (size + gap) - gap] as Size,
  bind: name,
  children: gridPositions(columns, rows, size + gap).map((slotPosition, index) => ({
    name: `${index}`,
    at: slotPosition,
    size: [size, size] as Size,
    image: pictures.slot,
  })),
  ...(props as NoInfer<Props>),
});

/** A scrolling list of any length. `onRender` fills the row of an index, `onSelect` in `props` is called when a row is
 * tapped. Both receive the bound parts of the row's layout, or, if the row is a prefab, its component. */
export const list = <
  const Name extends string,
  const Row extends NodeSpec,
  const Method extends string,
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  position: Position,
  size: Size,
  rowLayout: Row,
  onRender: Method,
  props?: Props,
) => ({
  name,
  at: position,
  size,
  list: { gap: 4 },
  bind: name,
  onRender,
  children: [rowLayout] as const,
  ...(props as NoInfer<Props>),
});

/** A row of a list. `chosen` is the background of a chosen row; hidden at first. */
export const listRow = <
  const Name extends string,
  const Children extends readonly NodeSpec[],
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  size: Size,
  children: Children,
  props?: Props,
) => ({
  name,
  size,
  image: backgrounds.row,
  children: [
    { name: 'chosen', size, image: backgrounds.selectedRow, hidden: true, bind: 'chosen' },
    ...children,
  ] as const,
  ...(props as NoInfer<Props>),
});

/** A sunken part of a window, for a list or a longer text. */
export const panel = <
  const Name extends string,
  const Children extends readonly NodeSpec[],
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  position: Position,
  size: Size,
  children: Children,
  props?: Props,
) => ({ name, at: position, size, image: backgrounds.panel, children, ...(props as NoInfer<Props>) });

/** Texts and other parts one below the other, which scroll when they are higher than the view. */
export const scrollView = <
  const Name extends string,
  const Children extends readonly NodeSpec[],
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  position: Position,
  size: Size,
  children: Children,
  props?: Props,
) => ({
  name,
  at: position,
  size,
  scroll: {},
  bind: name,
  children: [
    {
      name: 'content',
      anchor: [0.5, 1] as Position,
      size: [size[0], 0] as Size,
      arrange: { type: 'vertical', gap: 8, padding: 8, resize: true },
      children,
    },
  ] as const,
  ...(props as NoInfer<Props>),
});

/** A dividing line across a window. */
export const divider = (y: number, width: number, x = 0) =>
  ({ name: 'line', at: [x, y], size: [width, 4], image: pictures.line }) as const;
