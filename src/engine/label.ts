import { Text, TextStyle } from 'pixi.js';
import { Component } from './component';
import { measureWidth } from './measure';

export interface LabelSpec {
  readonly text?: string;
  readonly size?: number;
  readonly color?: string | number;
  readonly lineHeight?: number;
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  readonly outline?: { readonly color: string | number; readonly width: number };
  readonly align?: 'left' | 'center' | 'right';
  readonly valign?: 'top' | 'middle' | 'bottom';
  /** `none`: the node takes the text's size. `wrap`: lines break at the node's width, its height follows. `shrink`: the text gets smaller until it fits. */
  readonly overflow?: 'none' | 'wrap' | 'shrink' | 'clip';
}

export const UI_FONT = 'UiSans, "Noto Sans SC", "Microsoft YaHei", "PingFang SC", sans-serif';

/** A text in the node's box. Its size is known as soon as the text is set. */
export class Label extends Component {
  private readonly style = new TextStyle({ fontFamily: UI_FONT, fontSize: 16, fill: '#ffffff' });
  private readonly view = new Text({ text: '', style: this.style });
  private content = '';
  private overflow: LabelSpec['overflow'] = 'none';
  private align: LabelSpec['align'] = 'center';
  private valign: LabelSpec['valign'] = 'middle';
  private textWidth = 0;
  private textHeight = 0;
  private fitting = false;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(spec: LabelSpec) {
    const { style } = this;
    if (spec.size !== undefined) style.fontSize = spec.size;
    style.lineHeight = spec.lineHeight ?? Math.round(style.fontSize * 1.3);
    if (spec.color !== undefined) style.fill = spec.color;
    if (spec.bold !== undefined) style.fontWeight = spec.bold ? 'bold' : 'normal';
    if (spec.italic !== undefined) style.fontStyle = spec.italic ? 'italic' : 'normal';
    if (spec.outline) style.stroke = { ...spec.outline, join: 'round' };
    this.align = spec.align ?? this.align;
    this.valign = spec.valign ?? this.valign;
    this.overflow = spec.overflow ?? this.overflow;
    this.text = spec.text ?? this.content;
  }

  get text() {
    return this.content;
  }
  set text(text: string) {
    this.content = text;
    this.fit();
  }

  get color() {
    return String(this.style.fill);
  }
  set color(color: string | number) {
    this.style.fill = color;
  }

  protected override onResized() {
    if (!this.fitting) this.fit();
  }

  private fit() {
    this.fitting = true;
    const { node, style } = this;
    const lineHeight = style.lineHeight || style.fontSize * 1.3;
    const lines = this.overflow === 'wrap' && node.width > 0 ? this.wrap(node.width) : this.content.split('\n');
    this.textWidth = Math.max(0, ...lines.map((line) => measureWidth(line, style)));
    this.textHeight = lines.length * lineHeight;
    this.view.text = lines.join('\n');
    if (this.overflow === 'none') node.setSize(this.textWidth, this.textHeight);
    if (this.overflow === 'wrap') node.height = this.textHeight;
    this.fitting = false;
    this.place();
  }

  private wrap(width: number) {
    const lines: string[] = [];
    for (const paragraph of this.content.split('\n')) {
      let line = '';
      for (const char of paragraph) {
        if (line && measureWidth(line + char, this.style) > width) {
          lines.push(line);
          line = '';
        }
        line += char;
      }
      lines.push(line);
    }
    return lines;
  }

  private place() {
    const { node, view, textWidth, textHeight } = this;
    const shrink = this.overflow === 'shrink' && textWidth > node.width ? node.width / textWidth : 1;
    view.scale.set(shrink);
    const x = { left: 0, center: 0.5, right: 1 }[this.align ?? 'center'];
    const y = { top: 0, middle: 0.5, bottom: 1 }[this.valign ?? 'middle'];
    this.style.align = this.align ?? 'center';
    view.position.set(
      node.left + (node.width - textWidth * shrink) * x,
      -node.top + (node.height - textHeight * shrink) * y,
    );
  }
}
