import { rgbCode } from '../defs/palette';
import { Label, type LabelSpec } from '../engine/text/label';
import { Node } from '../engine/tree/node';

type Colour = string | number;

export interface LabelOptions {
  text?: string;
  name?: string;
  fontSize?: number;
  /** An index of the palette or a colour text. */
  color?: Colour;
  /** Either of these two gives the label an outline. */
  outline?: number;
  outlineColor?: Colour;
  HAlign?: LabelSpec['align'];
  underline?: boolean;
  x?: number;
  y?: number;
  /** The text begins, or ends, at the node's place. */
  paddingLetf?: boolean;
  paddingRight?: boolean;
}

/** A colour of one or two digits, or of any three characters, is an index of the palette. */
const parseColour = (colour: Colour) => (/^(\d{1,2}|...)$/.test(`${colour}`) ? rgbCode.Get2RGB(colour) : `${colour}`);

/** A line of text for a window or the screen, not yet on any node. */
export function addLabel(options: LabelOptions): Node {
  const { text = '', color, outline, outlineColor, x = 0, y = 0, HAlign = 'center', underline = false } = options;
  const { paddingLetf: beginsAtPosition, paddingRight: endsAtPosition } = options;
  const fontSize = options.fontSize || 17;
  const node = new Node(options.name || 'MsgLabelNode');
  if (beginsAtPosition) node.setAnchor(0, 1);
  else if (endsAtPosition) node.setAnchor(1, 1);
  node.setPosition(x, y);
  const hasOutline = outline !== undefined || outlineColor !== undefined;
  node.addComponent(Label).setup({
    text,
    size: fontSize,
    lineHeight: fontSize,
    align: HAlign,
    underline,
    ...(color !== undefined && { color: parseColour(color) }),
    ...(hasOutline && { outline: { width: outline ?? 2, color: parseColour(outlineColor ?? '#000000') } }),
  });
  return node;
}

/** Gives a label a thin dark outline. */
export const setCanAddTxtStroke = (node: Node) =>
  node.getComponent(Label)?.setup({ outline: { width: 2, color: '#030303' } });
