import { type Container, Graphics, Sprite as PixiSprite } from 'pixi.js';
import { Button } from '../controls/button';
import type { SpriteFrame } from '../pictures/frame';
import { images } from '../pictures/images';
import { Component } from '../tree/component';
import { Node } from '../tree/node';
import { measureWidth } from './measure';
import { breakLines, type TextFragment, type TextLine } from './text-flow';
import { applyFormat, type ColorValue, clampFontSize, createText, drawUnderline, type TextFormat } from './text-format';

/** A text in one style, or a picture within the line. `text` is shown as it is: markup in it has no effect. */
export interface TextRun {
  readonly text?: string;
  readonly color?: ColorValue;
  readonly size?: number;
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  readonly outline?: TextFormat['outline'];
  /** A frame, or the path of one. */
  readonly image?: SpriteFrame | string;
  /** Size of the picture; the frame's own when left out. */
  readonly width?: number;
  readonly height?: number;
  /** Called when the words are tapped, with the node that lies over them. */
  readonly tap?: (link: Node) => void;
}

export interface RichTextSpec {
  readonly runs?: readonly TextRun[];
  /** Lines break at this width. Without it, they break only at "\n". */
  readonly maxWidth?: number;
  /** The text is cut off after this many lines. */
  readonly maxLines?: number;
  readonly size?: number;
  readonly lineHeight?: number;
  readonly color?: ColorValue;
  readonly outline?: TextFormat['outline'];
  readonly align?: 'left' | 'center' | 'right';
}

/** A text in several styles, with pictures. The node takes the text's size as soon as the runs are set. */
export class RichText extends Component {
  private spec: RichTextSpec = {};
  private _runs: readonly TextRun[] = [];
  /** Frames by path; `null` while they load, and for missing ones. */
  private readonly loadedFrames = new Map<string, SpriteFrame | null>();
  private lines: (TextLine & { height: number })[] = [];
  private views: Container[] = [];
  private links: Node[] = [];
  private isLayingOut = false;

  /** Changes only the settings that `spec` contains. */
  setup(spec: RichTextSpec) {
    this.spec = { ...this.spec, ...spec };
    this.runs = spec.runs ?? this._runs;
  }

  get runs() {
    return this._runs;
  }
  set runs(runs: readonly TextRun[]) {
    this._runs = runs;
    this.layOut();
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
    return this._runs.map((run) => run.text ?? '').join('');
  }

  protected override onResized() {
    if (!this.isLayingOut) this.draw();
  }

  /** The look of a run. What it doesn't set comes from the whole text. */
  private formatOf(run: TextRun): TextFormat {
    const size = clampFontSize(run.size ?? this.spec.size ?? 16);
    return {
      size,
      lineHeight: Math.round(size * 1.3),
      color: run.color ?? this.spec.color ?? '#ffffff',
      outline: run.outline ?? this.spec.outline,
      bold: run.bold,
      italic: run.italic,
    };
  }

  /** Breaks the runs into lines and gives the node their size. */
  private layOut() {
    const { maxWidth, maxLines, lineHeight = this.formatOf({}).lineHeight } = this.spec;
    const pictureSizes = this._runs.map((run) => (run.image ? this.pictureSize(run) : null));
    const flowItems = this._runs.map((run, index) => {
      const format = this.formatOf(run);
      return {
        text: run.text ?? '',
        pictureWidth: pictureSizes[index]?.width,
        widthOf: (text: string) => measureWidth(text, format),
      };
    });
    const lines = breakLines(flowItems, maxWidth || undefined).slice(0, maxLines);
    this.lines = lines.map((line) => {
      const heights = line.fragments.map(
        ({ itemIndex }) => pictureSizes[itemIndex]?.height ?? this.formatOf(this._runs[itemIndex] ?? {}).lineHeight,
      );
      return { ...line, height: Math.max(lineHeight, ...heights) };
    });
    const width = Math.max(...lines.map((line) => line.width));
    const height = this.lines.reduce((sum, line) => sum + line.height, 0);
    // Otherwise the new size would already draw the text, and `draw` once more.
    this.isLayingOut = true;
    this.node.setSize(width, height);
    this.isLayingOut = false;
    this.draw();
  }

  /** Draws all lines again. */
  private draw() {
    const { node } = this;
    for (const view of this.views.splice(0)) {
      node.removeView(view);
      view.destroy();
    }
    for (const link of this.links.splice(0)) link.destroy();
    const alignFactor = { left: 0, center: 0.5, right: 1 }[this.spec.align ?? 'left'];
    let lineMiddle = -node.top;
    for (const line of this.lines) {
      lineMiddle += line.height / 2;
      const lineStart = node.left + (node.width - line.width) * alignFactor;
      for (const fragment of line.fragments) {
        const run = this._runs[fragment.itemIndex];
        if (run) this.drawFragment(run, fragment, lineStart + fragment.x, lineMiddle, line.height);
      }
      lineMiddle += line.height / 2;
    }
  }

  private drawFragment(run: TextRun, fragment: TextFragment, x: number, middle: number, height: number) {
    if (run.image) this.drawPicture(run, x, middle);
    else this.drawText(run, fragment, x, middle);
    if (run.tap) this.addLink(run.tap, x, middle, fragment.width, height);
  }

  /** Draws words of one style that stand in the same line. */
  private drawText(run: TextRun, fragment: TextFragment, x: number, middle: number) {
    const format = this.formatOf(run);
    const view = createText();
    applyFormat(view, format);
    view.text = fragment.text;
    view.anchor.set(0, 0.5);
    // The outline reaches beyond the letters, by half its width on each side.
    view.position.set(x - (format.outline?.width ?? 0) / 2, middle);
    this.addRunView(view);
    if (!run.underline) return;
    const underlineView = new Graphics();
    drawUnderline(underlineView, format, x, middle, fragment.width);
    this.addRunView(underlineView);
  }

  /** Draws a picture that stands in a line of text like a word. */
  private drawPicture(run: TextRun, x: number, middle: number) {
    const frame = this.frameOf(run);
    if (!frame) return;
    const { width, height } = this.pictureSize(run);
    const view = new PixiSprite(frame.texture);
    view.setSize(width, height);
    view.position.set(x, middle - height / 2);
    this.addRunView(view);
  }

  /** Keeps a picture of the text, to remove it before the next drawing. */
  private addRunView(view: Container) {
    this.views.push(view);
    this.node.addView(view);
  }

  /** Lays a button over linked words. Elsewhere, touches reach what lies below the text. */
  private addLink(onTap: NonNullable<TextRun['tap']>, x: number, middle: number, width: number, height: number) {
    const link = new Node('link');
    link.setSize(width, height);
    link.setPosition(x + width / 2, -middle);
    link.addComponent(Button).onClick = () => onTap(link);
    this.links.push(this.node.addChild(link));
  }

  private pictureSize(run: TextRun) {
    const frame = this.frameOf(run);
    return { width: run.width ?? frame?.width ?? 0, height: run.height ?? frame?.height ?? 0 };
  }

  /** The frame of a run; `null` while it loads. If it arrives late, the text is laid out again. */
  private frameOf({ image }: TextRun): SpriteFrame | null {
    if (typeof image !== 'string') return image ?? null;
    const loadedFrame = this.loadedFrames.get(image);
    if (loadedFrame !== undefined) return loadedFrame;
    this.loadedFrames.set(image, null);
    let isLate = false;
    images.load(image, (frame) => {
      this.loadedFrames.set(image, frame);
      if (isLate && frame && this.isValid) this.layOut();
    });
    isLate = true;
    return this.loadedFrames.get(image) ?? null;
  }
}
