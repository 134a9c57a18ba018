import { type Container, Graphics, Sprite as Picture } from 'pixi.js';
import { Button } from '../controls/button';
import type { SpriteFrame } from '../pictures/frame';
import { images } from '../pictures/images';
import { Component } from '../tree/component';
import { Node } from '../tree/node';
import { measureWidth } from './measure';
import { flow, type Line, type Piece } from './text-flow';
import { applyLook, type ColourValue, makeText, type TextLook, underline, validSize } from './text-look';

/** A text in one style, or a picture within the line. `text` is shown as it is: markup in it has no effect. */
export interface Run {
  readonly text?: string;
  readonly color?: ColourValue;
  readonly size?: number;
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  readonly outline?: TextLook['outline'];
  /** A frame, or the path of one. */
  readonly image?: SpriteFrame | string;
  /** Size of the picture; the frame's own when left out. */
  readonly width?: number;
  readonly height?: number;
  /** Called when the words are tapped, with the node that lies over them. */
  readonly tap?: (link: Node) => void;
}

export interface RichTextSpec {
  readonly runs?: readonly Run[];
  /** Lines break at this width. Without it, they break only at "\n". */
  readonly maxWidth?: number;
  /** The text is cut off after this many lines. */
  readonly mostLines?: number;
  readonly size?: number;
  readonly lineHeight?: number;
  readonly color?: ColourValue;
  readonly outline?: TextLook['outline'];
  readonly align?: 'left' | 'center' | 'right';
}

/** A text in several styles, with pictures. The node takes the text's size as soon as the runs are set. */
export class RichText extends Component {
  private spec: RichTextSpec = {};
  private shown: readonly Run[] = [];
  private readonly frames = new Map<string, SpriteFrame | null>();
  private lines: (Line & { height: number })[] = [];
  private views: Container[] = [];
  private links: Node[] = [];
  private laying = false;

  /** Changes only the settings that `spec` contains. */
  setup(spec: RichTextSpec) {
    this.spec = { ...this.spec, ...spec };
    this.runs = spec.runs ?? this.shown;
  }

  get runs() {
    return this.shown;
  }
  set runs(runs: readonly Run[]) {
    this.shown = runs;
    this.lay();
  }

  /** 0 for lines of any width. */
  get maxWidth() {
    return this.spec.maxWidth ?? 0;
  }
  set maxWidth(maxWidth: number) {
    if (maxWidth !== this.maxWidth) this.setup({ maxWidth });
  }

  /** The words of all runs, without styles and pictures. */
  get text() {
    return this.shown.map((run) => run.text ?? '').join('');
  }

  protected override onResized() {
    if (!this.laying) this.draw();
  }

  private lookOf(run: Run): TextLook {
    const size = validSize(run.size ?? this.spec.size ?? 16);
    return {
      size,
      lineHeight: Math.round(size * 1.3),
      color: run.color ?? this.spec.color ?? '#ffffff',
      outline: run.outline ?? this.spec.outline,
      bold: run.bold,
      italic: run.italic,
    };
  }

  private lay() {
    const { maxWidth, mostLines, lineHeight = this.lookOf({}).lineHeight } = this.spec;
    const boxes = this.shown.map((run) => (run.image ? this.pictureBox(run) : null));
    const parts = this.shown.map((run, index) => {
      const look = this.lookOf(run);
      return {
        text: run.text ?? '',
        pictureWidth: boxes[index]?.width,
        widthOf: (text: string) => measureWidth(text, look),
      };
    });
    const lines = flow(parts, maxWidth || undefined).slice(0, mostLines);
    this.lines = lines.map((line) => {
      const heights = line.pieces.map(
        ({ part }) => boxes[part]?.height ?? this.lookOf(this.shown[part] ?? {}).lineHeight,
      );
      return { ...line, height: Math.max(lineHeight, ...heights) };
    });
    const width = Math.max(...lines.map((line) => line.width));
    const height = this.lines.reduce((sum, line) => sum + line.height, 0);
    this.laying = true;
    this.node.setSize(width, height);
    this.laying = false;
    this.draw();
  }

  private draw() {
    const { node } = this;
    for (const view of this.views.splice(0)) {
      node.removeView(view);
      view.destroy();
    }
    for (const link of this.links.splice(0)) link.destroy();
    const share = { left: 0, center: 0.5, right: 1 }[this.spec.align ?? 'left'];
    let middle = -node.top;
    for (const line of this.lines) {
      middle += line.height / 2;
      const start = node.left + (node.width - line.width) * share;
      for (const piece of line.pieces) {
        const run = this.shown[piece.part];
        if (run) this.drawPiece(run, piece, start + piece.x, middle, line.height);
      }
      middle += line.height / 2;
    }
  }

  private drawPiece(run: Run, piece: Piece, x: number, middle: number, height: number) {
    if (run.image) this.drawPicture(run, x, middle);
    else this.drawWords(run, piece, x, middle);
    if (run.tap) this.addLink(run.tap, x, middle, piece.width, height);
  }

  private drawWords(run: Run, piece: Piece, x: number, middle: number) {
    const look = this.lookOf(run);
    const view = makeText();
    applyLook(view, look);
    view.text = piece.text;
    view.anchor.set(0, 0.5);
    view.position.set(x - (look.outline?.width ?? 0) / 2, middle);
    this.show(view);
    if (!run.underline) return;
    const strokes = new Graphics();
    underline(strokes, look, x, middle, piece.width);
    this.show(strokes);
  }

  private drawPicture(run: Run, x: number, middle: number) {
    const frame = this.frameOf(run);
    if (!frame) return;
    const { width, height } = this.pictureBox(run);
    const view = new Picture(frame.texture);
    view.setSize(width, height);
    view.position.set(x, middle - height / 2);
    this.show(view);
  }

  private show(view: Container) {
    this.views.push(view);
    this.node.addView(view);
  }

  /** Only the linked words take touches. Elsewhere, touches reach what lies below the text. */
  private addLink(tap: NonNullable<Run['tap']>, x: number, middle: number, width: number, height: number) {
    const link = new Node('link');
    link.setSize(width, height);
    link.setPosition(x + width / 2, -middle);
    link.add(Button).clicked = () => tap(link);
    this.links.push(this.node.addChild(link));
  }

  private pictureBox(run: Run) {
    const frame = this.frameOf(run);
    return { width: run.width ?? frame?.width ?? 0, height: run.height ?? frame?.height ?? 0 };
  }

  private frameOf({ image }: Run): SpriteFrame | null {
    if (typeof image !== 'string') return image ?? null;
    const known = this.frames.get(image);
    if (known !== undefined) return known;
    this.frames.set(image, null);
    let hasReturned = false;
    images.load(image, (frame) => {
      this.frames.set(image, frame);
      if (hasReturned && frame && this.isValid) this.lay();
    });
    hasReturned = true;
    return this.frames.get(image) ?? null;
  }
}
