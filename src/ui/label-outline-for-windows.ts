import { Label, type LabelSpec } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { Node } from '../engine/tree/node';

type Colour = NonNullable<LabelSpec['color']>;

/** Where the outline copies stand, in outline widths. */
const COPY_OFFSETS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/** Outlines a text with four shifted copies of it, where the usual outline looks poor on a map. */
export class LabelOutLineForWindows extends Component {
  private outlineLabels: Label[] = [];
  private mainLabel: Label | null = null;
  private width = 2;
  private outlineColour: Colour = '#000000';

  /**
   * Outlines a text on the map, where the usual outline looks poor: four shifted copies of the label are the outline, a
   * fifth lies on top. A node with children stays as it is.
   */
  createOutLine() {
    const { node } = this;
    const originalLabel = node.getComponent(Label);
    if (!originalLabel || node.children.length) return;
    const { outline, color, ...settings } = originalLabel.settings;
    if (outline) {
      this.width = outline.width;
      this.outlineColour = outline.color;
    }
    const createCopy = (index: number) => {
      const copyNode = node.addChild(new Node(`lab${index}`));
      copyNode.layer = node.layer;
      copyNode.setAnchor(node.anchorX, node.anchorY);
      const label = copyNode.addComponent(Label);
      label.setup({ ...settings, text: originalLabel.text });
      return label;
    };
    this.outlineLabels = COPY_OFFSETS.map((_, index) => createCopy(index));
    this.mainLabel = createCopy(COPY_OFFSETS.length);
    this.mainLabel.color = color;
    // These setters apply the colour and the width to the copies.
    this.outLineColor = this.outlineColour;
    this.outLineWidth = this.width;
    originalLabel.enabled = false;
  }

  get text() {
    return this.mainLabel?.text ?? '';
  }
  set text(text: string) {
    for (const label of this.allLabels) label.text = text;
  }
  get string() {
    return this.text;
  }
  set string(text: string) {
    this.text = text;
  }

  get color(): Colour {
    return this.mainLabel?.color ?? '#ffffff';
  }
  set color(color: Colour) {
    if (this.mainLabel) this.mainLabel.color = color;
  }

  get outLineColor() {
    return this.outlineColour;
  }
  set outLineColor(color: Colour) {
    this.outlineColour = color;
    for (const label of this.outlineLabels) label.color = color;
  }

  get outLineWidth() {
    return this.width;
  }
  set outLineWidth(width: number) {
    this.width = width;
    for (const [index, [x, y]] of COPY_OFFSETS.entries())
      this.outlineLabels[index]?.node.setPosition(x * width, y * width);
  }

  get fontSize() {
    return this.mainLabel?.settings.size ?? 0;
  }
  set fontSize(size: number) {
    for (const label of this.allLabels) label.setup({ size });
  }

  protected override onDestroy() {
    for (const label of this.allLabels) label.node.destroy();
  }

  private get allLabels() {
    return this.mainLabel ? [...this.outlineLabels, this.mainLabel] : [];
  }
}
