import { Label, type LabelSpec } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { Node } from '../engine/tree/node';

type Colour = NonNullable<LabelSpec['color']>;

/** Where the outline copies stand, in outline widths. */
const SHIFTS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/** Outlines a text with four shifted copies of it, where the usual outline looks poor on a map. */
export class LabelOutLineForWindows extends Component {
  private outlines: Label[] = [];
  private face: Label | null = null;
  private width = 2;
  private outlineColour: Colour = '#000000';

  /** Takes the place of the node's own label. A node with children stays as it is. */
  createOutLine() {
    const { node } = this;
    const own = node.get(Label);
    if (!own || node.children.length) return;
    const { outline, color, ...settings } = own.settings;
    if (outline) {
      this.width = outline.width;
      this.outlineColour = outline.color;
    }
    const copy = (index: number) => {
      const child = node.addChild(new Node(`lab${index}`));
      child.layer = node.layer;
      child.setAnchor(node.anchorX, node.anchorY);
      const label = child.add(Label);
      label.setup({ ...settings, text: own.text });
      return label;
    };
    this.outlines = SHIFTS.map((_, index) => copy(index));
    this.face = copy(SHIFTS.length);
    this.face.color = color;
    this.outLineColor = this.outlineColour;
    this.outLineWidth = this.width;
    own.enabled = false;
  }

  get text() {
    return this.face?.text ?? '';
  }
  set text(text: string) {
    for (const label of this.copies) label.text = text;
  }
  get string() {
    return this.text;
  }
  set string(text: string) {
    this.text = text;
  }

  get color(): Colour {
    return this.face?.color ?? '#ffffff';
  }
  set color(color: Colour) {
    if (this.face) this.face.color = color;
  }

  get outLineColor() {
    return this.outlineColour;
  }
  set outLineColor(color: Colour) {
    this.outlineColour = color;
    for (const label of this.outlines) label.color = color;
  }

  get outLineWidth() {
    return this.width;
  }
  set outLineWidth(width: number) {
    this.width = width;
    for (const [index, [x, y]] of SHIFTS.entries()) this.outlines[index]?.node.setPosition(x * width, y * width);
  }

  get fontSize() {
    return this.face?.settings.size ?? 0;
  }
  set fontSize(size: number) {
    for (const label of this.copies) label.setup({ size });
  }

  protected override onDestroy() {
    for (const label of this.copies) label.node.destroy();
  }

  private get copies() {
    return this.face ? [...this.outlines, this.face] : [];
  }
}
