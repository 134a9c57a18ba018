import { NineSliceSprite, Sprite as PixiSprite, Texture, TilingSprite } from 'pixi.js';
import { Component } from '../tree/component';
import type { Insets, SpriteFrame } from './frame';
import { images } from './images';
import { type Fill, FilledSprite } from './sprite-fill';

export interface SpriteSpec {
  /** Path of the picture. */
  image?: string;
  mode?: 'simple' | 'sliced' | 'tiled';
  /** Borders for `sliced`; the frame's own when left out. */
  insets?: Insets;
  /** The node keeps its size instead of taking the picture's. */
  fixedSize?: boolean;
  tint?: number;
  additive?: boolean;
  /** Shows only a part: a bar or a sector. */
  fill?: Fill;
}

const DEFAULT_INSETS: Insets = { left: 12, top: 12, right: 12, bottom: 12 };

type Mode = 'simple' | 'sliced' | 'tiled';
type View = PixiSprite | NineSliceSprite | TilingSprite | FilledSprite;

/** Shows a frame in the node's box. */
export class Sprite extends Component {
  /** The node keeps its size when the frame changes. */
  hasFixedSize = false;
  private view: View = new PixiSprite(Texture.EMPTY);
  private _frame: SpriteFrame | null = null;
  private _image = '';
  /** The picture of `coverImage`. */
  private coverFrame: SpriteFrame | null = null;
  private coverImagePath = '';
  private visibleFrame: SpriteFrame | null = null;
  private mode: Mode = 'simple';
  private _fill: Fill | null = null;
  private insets: Insets | null = null;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(spec: SpriteSpec) {
    // A node that already has a size keeps it, whatever the picture's size is.
    this.hasFixedSize = spec.fixedSize ?? (this.node.width > 0 && this.node.height > 0);
    if (spec.tint !== undefined) this.tint = spec.tint;
    if (spec.additive) this.additive = true;
    this.insets = spec.insets ?? null;
    if (spec.mode) this.setMode(spec.mode);
    if (spec.fill) this.fill = spec.fill;
    if (spec.image) this.image = spec.image;
  }

  get frame() {
    return this._frame;
  }
  set frame(frame: SpriteFrame | null) {
    this._image = '';
    this._frame = frame;
    this.updateTexture();
  }

  /**
   * Loads a picture by path. After two quick changes the later one is shown, whichever arrives first. If the picture
   * doesn't exist, nothing is shown: the player would take the previous picture for the new one.
   */
  get image() {
    return this._image;
  }
  set image(path: string) {
    this._image = path;
    if (!path) {
      this.frame = null;
      return;
    }
    images.load(path, (frame) => {
      if (this._image !== path || !this.isValid) return;
      this._frame = frame;
      this.updateTexture();
    });
  }

  /** Path of a picture that covers the sprite's own one until this is empty again. The own one may change meanwhile. */
  set coverImage(path: string) {
    if (path === this.coverImagePath) return;
    this.coverImagePath = path;
    if (!path) {
      this.coverFrame = null;
      this.updateTexture();
      return;
    }
    images.load(path, (frame) => {
      if (this.coverImagePath !== path || !this.isValid) return;
      this.coverFrame = frame;
      this.updateTexture();
    });
  }

  get tint() {
    return Number(this.view.tint);
  }
  set tint(color: number) {
    this.view.tint = color;
  }

  set additive(isAdditive: boolean) {
    this.view.blendMode = isAdditive ? 'add' : 'normal';
  }

  /** Sets how the picture fills the node: stretched, stretched without its borders (`sliced`), or repeated. */
  setMode(mode: Mode) {
    if (mode === this.mode) return;
    this.mode = mode;
    this.recreateView();
  }

  /** `null` shows the whole picture again. */
  get fill(): Fill | null {
    return this._fill;
  }
  set fill(fill: Fill | null) {
    const needsNewView = this.mode === 'simple' && (fill === null) !== (this._fill === null);
    this._fill = fill;
    if (needsNewView) this.recreateView();
    else this.updateTransform();
  }

  /** The share of the picture that is shown, 0 to 1. Without a `fill`, it is filled from the left. */
  get fillRange() {
    return this._fill?.range ?? 1;
  }
  set fillRange(range: number) {
    if (range !== this.fillRange) this.fill = { ...(this._fill ?? { kind: 'horizontal', start: 0 }), range };
  }

  /** Plain, filled, sliced and tiled pictures are drawn by different classes. */
  private recreateView() {
    const { tint, blendMode } = this.view;
    this.node.removeView(this.view);
    this.view.destroy();
    this.view = this.createView();
    this.view.tint = tint;
    this.view.blendMode = blendMode;
    this.node.addView(this.view);
    this.updateTexture();
  }

  private createView(): View {
    if (this.mode === 'sliced') return new NineSliceSprite({ texture: Texture.EMPTY });
    if (this.mode === 'tiled') return new TilingSprite({ texture: Texture.EMPTY });
    return this._fill ? new FilledSprite(Texture.EMPTY) : new PixiSprite(Texture.EMPTY);
  }

  protected override onResized() {
    this.updateTransform();
  }

  protected override onDestroy() {
    this._frame = null;
    this.coverFrame = null;
    this.visibleFrame = null;
  }

  /** Shows the covering picture, such as that of a pressed button, or without one the sprite's own. */
  private updateTexture() {
    const frame = this.coverFrame ?? this._frame;
    this.visibleFrame = frame;
    this.view.texture = frame?.texture ?? Texture.EMPTY;
    this.view.visible = frame !== null;
    if (frame && this.view instanceof NineSliceSprite) {
      const insets = this.insets ?? frame.insets ?? DEFAULT_INSETS;
      this.view.leftWidth = insets.left;
      this.view.topHeight = insets.top;
      this.view.rightWidth = insets.right;
      this.view.bottomHeight = insets.bottom;
    }
    if (frame && !this.hasFixedSize) this.node.setSize(frame.width, frame.height);
    this.updateTransform();
  }

  /** Fits the picture, or the part of it that is shown, into the node's box. */
  private updateTransform() {
    const { node, view, fill } = this;
    view.position.set(node.left, -node.top);
    if (view instanceof FilledSprite) {
      if (fill) view.draw(fill, node.width, node.height);
    } else if (view instanceof PixiSprite) {
      const { width, height } = view.texture;
      view.scale.set(width ? node.width / width : 1, height ? node.height / height : 1);
    } else {
      // A sliced or tiled picture is drawn smaller instead of being cut off, so that its borders stay whole.
      const visibleFraction = Math.max(0, Math.min(1, fill?.range ?? 1));
      const width = node.width * (fill?.kind === 'horizontal' ? visibleFraction : 1);
      const height = node.height * (fill?.kind === 'vertical' ? visibleFraction : 1);
      const isFilledFromEnd = (fill?.start ?? 0) > 0.5;
      if (fill?.kind === 'horizontal' && isFilledFromEnd) view.x += node.width - width;
      if (fill?.kind === 'vertical' && !isFilledFromEnd) view.y += node.height - height;
      view.visible = this.visibleFrame !== null && visibleFraction > 0;
      view.setSize(width, height);
    }
  }
}
