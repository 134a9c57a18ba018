import type { SpriteFrame } from '../pictures/frame';
import { images } from '../pictures/images';
import type { Follower, Node } from '../tree/node';
import { glyphAtlases } from './glyph-atlas';
import { type GlyphTextSpec, glyphLayoutQueue, layOutGlyphs } from './glyph-layout';
import type { QuadRange, TagLayer, TagQuad } from './tag-layer';
import { type ColorValue, parseColor } from './text-format';

/**
 * A small text or picture that follows a node, its leader, such as the name over an actor. It isn't a node itself,
 * because hundreds of tags are drawn together by their layer. Positions are y up from the leader.
 */
export abstract class Tag implements Follower {
  leader: Node | null = null;
  private layer: TagLayer<Tag> | null = null;
  private tagIndex = 0;
  private quadRange: QuadRange | null = null;
  private isShown = true;
  private _x = 0;
  private _y = 0;
  private _scale = 1;
  private _opacity = 255;

  constructor(readonly name: string) {}

  /**
   * Shows the tag in a layer, and lets it move with `leader`, such as an actor's node. The leader lies in another
   * layer, whose origin has to be at the same point.
   */
  attachTo(layer: TagLayer<Tag> | null, leader: Node) {
    this.detach();
    this.leader = leader;
    leader.addFollower(this);
    this.layer = layer;
    if (layer) this.tagIndex = layer.addTag(this);
    this.placeRelativeTo(leader);
    if (this.visible) glyphLayoutQueue.add(this);
  }

  /** Removes the tag, such as the name over an actor, from the layer that draws it. */
  detach() {
    glyphLayoutQueue.remove(this);
    this.clearQuads();
    this.leader?.removeFollower(this);
    this.layer?.removeTag(this, this.tagIndex);
    this.leader = null;
    this.layer = null;
  }

  get visible() {
    return this.isShown && this.layer !== null;
  }
  set visible(isVisible: boolean) {
    if (isVisible === this.isShown) return;
    this.isShown = isVisible;
    if (this.visible) glyphLayoutQueue.add(this);
    else {
      glyphLayoutQueue.remove(this);
      this.clearQuads();
    }
  }

  get x() {
    return this._x;
  }
  get y() {
    return this._y;
  }
  set y(y: number) {
    this.setPosition(this._x, y);
  }
  setPosition(x: number, y: number) {
    this._x = x;
    this._y = y;
    this.updateTransform();
  }

  get scale() {
    return this._scale;
  }
  set scale(scale: number) {
    this._scale = scale;
    this.updateTransform();
  }

  /** 0 to 255. */
  get opacity() {
    return this._opacity;
  }
  set opacity(opacity: number) {
    this._opacity = opacity;
    this.updateTransform();
  }

  /** Called when the position, scale or opacity has changed: `placeRelativeTo` passes all of them on to the layer. */
  private updateTransform() {
    if (this.leader) this.placeRelativeTo(this.leader);
  }

  placeRelativeTo({ view }: Node) {
    this.layer?.setTransform(this.tagIndex, view.x + this._x, view.y - this._y, this._scale, this._opacity / 255);
  }

  /** Writes the letters or pictures into the layer. Called by `glyphLayoutQueue`. */
  abstract layOut(): void;

  protected writeQuads(quads: readonly TagQuad[], color = 0xffffff) {
    this.quadRange = this.layer?.writeQuads(this.quadRange, this.tagIndex, quads, color) ?? null;
  }

  private clearQuads() {
    this.writeQuads([]);
  }
}

/** A text in one colour. */
export class TextTag extends Tag {
  private spec: GlyphTextSpec = { size: 14 };
  private _text = '';
  private _color: ColorValue = 0xffffff;

  setup(spec: GlyphTextSpec) {
    this.spec = spec;
    glyphLayoutQueue.markDirty(this);
  }

  get text() {
    return this._text;
  }
  set text(text: string) {
    if (text === this._text) return;
    this._text = text;
    glyphLayoutQueue.markDirty(this);
  }

  get color() {
    return this._color;
  }
  set color(color: ColorValue) {
    if (color === this._color) return;
    this._color = color;
    glyphLayoutQueue.markDirty(this);
  }

  /** Writes the letters of the text into the layer that draws it. */
  layOut() {
    const { resolution } = glyphAtlases;
    const quads = layOutGlyphs(this._text, this.spec).map((placedGlyph) => ({
      ...placedGlyph,
      width: placedGlyph.glyph.width / resolution,
      height: placedGlyph.glyph.height / resolution,
    }));
    this.writeQuads(quads, parseColor(this._color));
  }
}

export interface BarSpec {
  /** Path of the picture. */
  readonly image: string;
  /** Box of the full bar, relative to the tag's position: `x` is its left edge, `y` its vertical middle. */
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** Stacked progress bars. */
export class BarTag extends Tag {
  private readonly bars: { spec: BarSpec; frame: SpriteFrame | null; progress: number }[] = [];

  /** Adds a bar and returns its index for `setProgress`. */
  addBar(spec: BarSpec): number {
    const bar = { spec, frame: null as SpriteFrame | null, progress: 1 };
    images.load(spec.image, (frame) => {
      bar.frame = frame;
      glyphLayoutQueue.markDirty(this);
    });
    return this.bars.push(bar) - 1;
  }

  /** `progress` is 0 to 1. A bar with the progress 0 is invisible. */
  setProgress(index: number, progress: number) {
    const bar = this.bars[index];
    if (!bar || progress === bar.progress) return;
    bar.progress = progress;
    glyphLayoutQueue.markDirty(this);
  }

  get progressValues() {
    return this.bars.map(({ progress }) => progress);
  }

  /** Writes the bars, such as an actor's health, into the layer that draws them, each as long as its progress. */
  layOut() {
    const quads: TagQuad[] = [];
    for (const { spec, frame, progress } of this.bars) {
      const { x, y, width, height } = spec;
      const isDrawn = frame && !frame.picture.isReleased && progress > 0;
      const glyph = isDrawn ? glyphAtlases.getPicture(frame, width, height) : null;
      // For the layer, y points down and belongs to the upper edge.
      if (glyph) quads.push({ glyph, x, y: -y - height / 2, width, height, visibleFraction: progress });
    }
    this.writeQuads(quads);
  }
}
