import { Graphics } from 'pixi.js';
import { Component } from '../tree/component';
import { measureWidth } from './measure';
import { breakLines, MAX_TEXTURE_SIZE, type TextLine } from './text-flow';
import { applyFormat, type ColorValue, clampFontSize, createText, drawUnderline, type TextFormat } from './text-format';

export interface LabelSpec {
  readonly text?: string;
  readonly size?: number;
  readonly color?: ColorValue;
  readonly lineHeight?: number;
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  /** Letters that look like metal, for titles and buttons. */
  readonly title?: boolean;
  readonly outline?: { readonly color: ColorValue; readonly width: number };
  readonly align?: 'left' | 'center' | 'right';
  readonly valign?: 'top' | 'middle' | 'bottom';
  /**
   * `none`: the node takes the text's size. `wrap`: lines break at the node's width, its height follows.
   * `shrink`: the text gets smaller until it fits. `clip`: what does not fit is left out.
   */
  readonly overflow?: 'none' | 'wrap' | 'shrink' | 'clip';
  /** The text is cut off after this many lines. */
  readonly maxLines?: number;
}

type ResolvedLabelSpec = LabelSpec & Required<Pick<LabelSpec, 'size' | 'color' | 'align' | 'valign' | 'overflow'>>;
const DEFAULTS: ResolvedLabelSpec = { size: 16, color: '#ffffff', align: 'center', valign: 'middle', overflow: 'none' };
/** Where the text lies in the free space, from the left and from the top. */
const ALIGN_FACTORS = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 };

/** A text in the node's box. Its size is known as soon as the text is set. */
export class Label extends Component {
  private readonly view = createText();
  private underlines: Graphics | null = null;
  private spec = DEFAULTS;
  private format: TextFormat = { size: DEFAULTS.size, color: DEFAULTS.color, lineHeight: 21 };
  private _text = '';
  private lines: TextLine[] = [];
  private textWidth = 0;
  private textHeight = 0;
  private isLayingOut = false;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  /** Changes only the settings that `spec` contains. */
  setup(spec: LabelSpec) {
    this.spec = { ...this.spec, ...spec, size: clampFontSize(spec.size ?? this.spec.size) };
    const { size, color, bold, italic, title, outline, align, lineHeight = Math.round(size * 1.3) } = this.spec;
    this.format = { size, color, bold, italic, title, outline, align, lineHeight: clampFontSize(lineHeight) };
    applyFormat(this.view, this.format);
    if (spec.text !== undefined) this._text = spec.text;
    this.layOut();
  }

  /** All settings except the text, to make a copy of the label. */
  get settings(): Omit<ResolvedLabelSpec, 'text'> {
    const { text: _, ...settings } = this.spec;
    return settings;
  }

  get text() {
    return this._text;
  }
  set text(text: string) {
    if (text === this._text) return;
    this._text = text;
    this.layOut();
  }

  get color(): ColorValue {
    return this.format.color;
  }
  set color(color: ColorValue) {
    if (color === this.format.color) return;
    this.spec = { ...this.spec, color };
    this.format = { ...this.format, color };
    applyFormat(this.view, this.format);
    this.drawUnderlines();
  }

  protected override onEnable() {
    this.setVisible(true);
  }

  protected override onDisable() {
    this.setVisible(false);
  }

  protected override onResized() {
    if (!this.isLayingOut) this.layOut();
  }

  private setVisible(isVisible: boolean) {
    this.view.visible = isVisible;
    if (this.underlines) this.underlines.visible = isVisible;
  }

  /** Breaks the text into lines and, depending on `overflow`, gives the node their size. */
  private layOut() {
    // The node's new size must not start another layout.
    this.isLayingOut = true;
    const { node, format } = this;
    const { overflow, maxLines = Infinity } = this.spec;
    const outlineWidth = format.outline?.width ?? 0;
    const wrapsLines = (overflow === 'wrap' || overflow === 'clip') && node.width > 0;
    const flowItem = { text: this._text, widthOf: (text: string) => measureWidth(text, format) };
    this.lines = breakLines([flowItem], wrapsLines ? node.width - outlineWidth : undefined);
    // The whole text is one texture. Lines that don't fit into the largest possible one are left out.
    const maxHeight =
      overflow === 'clip' && node.height > 0 ? Math.min(node.height, MAX_TEXTURE_SIZE) : MAX_TEXTURE_SIZE;
    const linesThatFit = Math.max(1, Math.floor(maxHeight / format.lineHeight));
    this.lines.length = Math.min(this.lines.length, maxLines, linesThatFit);
    for (const line of this.lines) line.width = line.fragments[0]?.width ?? 0;
    this.textWidth = Math.max(...this.lines.map((line) => line.width)) + (this._text ? outlineWidth : 0);
    this.textHeight = this.lines.length * format.lineHeight;
    this.view.text = this.lines.map((line) => line.fragments[0]?.text ?? '').join('\n');
    if (overflow === 'none') node.setSize(this.textWidth, this.textHeight);
    if (overflow === 'wrap') node.height = this.textHeight;
    this.isLayingOut = false;
    this.positionView();
  }

  /** Aligns the text in the node's box, and shrinks it if it has to fit. */
  private positionView() {
    const { node, view, textWidth, textHeight } = this;
    let scale = 1;
    if (this.spec.overflow === 'shrink' && textWidth && textHeight)
      scale = Math.min(1, node.width / textWidth, node.height / textHeight || 1);
    const anchorX = ALIGN_FACTORS[this.spec.align];
    const anchorY = ALIGN_FACTORS[this.spec.valign];
    view.scale.set(scale);
    view.anchor.set(anchorX, anchorY);
    view.position.set(node.left + node.width * anchorX, -node.top + node.height * anchorY);
    this.drawUnderlines();
  }

  private drawUnderlines() {
    this.underlines?.clear();
    if (!this.spec.underline) return;
    if (!this.underlines) {
      this.underlines = new Graphics();
      this.node.addView(this.underlines);
    }
    const { underlines, view, format } = this;
    const top = -this.textHeight * view.anchor.y;
    for (const [row, line] of this.lines.entries()) {
      const middle = top + row * format.lineHeight + format.lineHeight / 2;
      drawUnderline(underlines, format, -line.width * view.anchor.x, middle, line.width);
    }
    underlines.position.copyFrom(view.position);
    underlines.scale.copyFrom(view.scale);
  }
}
