import { Graphics } from 'pixi.js';
import { Component } from '../tree/component';
import { measureWidth } from './measure';
import { flow, LARGEST_SIDE, type Line } from './text-flow';
import { applyLook, type ColourValue, makeText, type TextLook, underline, validSize } from './text-look';

export interface LabelSpec {
  readonly text?: string;
  readonly size?: number;
  readonly color?: ColourValue;
  readonly lineHeight?: number;
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  /** Letters that look like metal, for titles and buttons. */
  readonly title?: boolean;
  readonly outline?: { readonly color: ColourValue; readonly width: number };
  readonly align?: 'left' | 'center' | 'right';
  readonly valign?: 'top' | 'middle' | 'bottom';
  /**
   * `none`: the node takes the text's size. `wrap`: lines break at the node's width, its height follows.
   * `shrink`: the text gets smaller until it fits. `clip`: what does not fit is left out.
   */
  readonly overflow?: 'none' | 'wrap' | 'shrink' | 'clip';
  /** The text is cut off after this many lines. */
  readonly mostLines?: number;
}

type Settled = LabelSpec & Required<Pick<LabelSpec, 'size' | 'color' | 'align' | 'valign' | 'overflow'>>;
const DEFAULTS: Settled = { size: 16, color: '#ffffff', align: 'center', valign: 'middle', overflow: 'none' };
const SHARE = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 };

/** A text in the node's box. Its size is known as soon as the text is set. */
export class Label extends Component {
  private readonly view = makeText();
  private strokes: Graphics | null = null;
  private spec = DEFAULTS;
  private look: TextLook = { size: DEFAULTS.size, color: DEFAULTS.color, lineHeight: 21 };
  private content = '';
  private lines: Line[] = [];
  private textWidth = 0;
  private textHeight = 0;
  private fitting = false;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  /** Changes only the settings that `spec` contains. */
  setup(spec: LabelSpec) {
    this.spec = { ...this.spec, ...spec, size: validSize(spec.size ?? this.spec.size) };
    const { size, color, bold, italic, title, outline, align, lineHeight = Math.round(size * 1.3) } = this.spec;
    this.look = { size, color, bold, italic, title, outline, align, lineHeight: validSize(lineHeight) };
    applyLook(this.view, this.look);
    if (spec.text !== undefined) this.content = spec.text;
    this.fit();
  }

  /** All settings except the text, to make a copy of the label. */
  get settings(): Omit<Settled, 'text'> {
    const { text: _, ...settings } = this.spec;
    return settings;
  }

  get text() {
    return this.content;
  }
  set text(text: string) {
    if (text === this.content) return;
    this.content = text;
    this.fit();
  }

  get color(): ColourValue {
    return this.look.color;
  }
  set color(color: ColourValue) {
    if (color === this.look.color) return;
    this.spec = { ...this.spec, color };
    this.look = { ...this.look, color };
    applyLook(this.view, this.look);
    this.drawUnderlines();
  }

  protected override onEnable() {
    this.setVisible(true);
  }

  protected override onDisable() {
    this.setVisible(false);
  }

  protected override onResized() {
    if (!this.fitting) this.fit();
  }

  private setVisible(on: boolean) {
    this.view.visible = on;
    if (this.strokes) this.strokes.visible = on;
  }

  private fit() {
    this.fitting = true;
    const { node, look } = this;
    const { overflow, mostLines = Infinity } = this.spec;
    const border = look.outline?.width ?? 0;
    const breaks = (overflow === 'wrap' || overflow === 'clip') && node.width > 0;
    const part = { text: this.content, widthOf: (text: string) => measureWidth(text, look) };
    this.lines = flow([part], breaks ? node.width - border : undefined);
    // The whole text is one texture. Lines that don't fit into the largest possible one are left out.
    const room = overflow === 'clip' && node.height > 0 ? Math.min(node.height, LARGEST_SIDE) : LARGEST_SIDE;
    const linesThatFit = Math.max(1, Math.floor(room / look.lineHeight));
    this.lines.length = Math.min(this.lines.length, mostLines, linesThatFit);
    for (const line of this.lines) line.width = line.pieces[0]?.width ?? 0;
    this.textWidth = Math.max(...this.lines.map((line) => line.width)) + (this.content ? border : 0);
    this.textHeight = this.lines.length * look.lineHeight;
    this.view.text = this.lines.map((line) => line.pieces[0]?.text ?? '').join('\n');
    if (overflow === 'none') node.setSize(this.textWidth, this.textHeight);
    if (overflow === 'wrap') node.height = this.textHeight;
    this.fitting = false;
    this.place();
  }

  private place() {
    const { node, view, textWidth, textHeight } = this;
    let scale = 1;
    if (this.spec.overflow === 'shrink' && textWidth && textHeight)
      scale = Math.min(1, node.width / textWidth, node.height / textHeight || 1);
    const anchorX = SHARE[this.spec.align];
    const anchorY = SHARE[this.spec.valign];
    view.scale.set(scale);
    view.anchor.set(anchorX, anchorY);
    view.position.set(node.left + node.width * anchorX, -node.top + node.height * anchorY);
    this.drawUnderlines();
  }

  private drawUnderlines() {
    this.strokes?.clear();
    if (!this.spec.underline) return;
    if (!this.strokes) {
      this.strokes = new Graphics();
      this.node.addView(this.strokes);
    }
    const { strokes, view, look } = this;
    const top = -this.textHeight * view.anchor.y;
    for (const [row, line] of this.lines.entries()) {
      const middle = top + row * look.lineHeight + look.lineHeight / 2;
      underline(strokes, look, -line.width * view.anchor.x, middle, line.width);
    }
    strokes.position.copyFrom(view.position);
    strokes.scale.copyFrom(view.scale);
  }
}
