import { NineSliceSprite, Sprite as Picture, Texture, TilingSprite } from 'pixi.js';
import { Component } from '../tree/component';
import type { Insets, SpriteFrame } from './frame';
import { images } from './images';
import { type Fill, FilledPicture } from './sprite-fill';

export interface SpriteSpec {
  /** Path of the picture. */
  image?: string;
  mode?: 'simple' | 'sliced' | 'tiled';
  /** Borders for `sliced`; the frame's own when left out. */
  insets?: Insets;
  /** The node keeps its size instead of taking the picture's. */
  fixed?: boolean;
  tint?: number;
  additive?: boolean;
  /** Shows only a part: a bar or a sector. */
  fill?: Fill;
}

type Mode = 'simple' | 'sliced' | 'tiled';
type View = Picture | NineSliceSprite | TilingSprite | FilledPicture;

/** Shows a frame in the node's box. */
export class Sprite extends Component {
  /** The node keeps its size when the frame changes. */
  fixed = false;
  private view: View = new Picture(Texture.EMPTY);
  private own: SpriteFrame | null = null;
  private ownPath = '';
  private cover: SpriteFrame | null = null;
  private coverPath = '';
  private shown: SpriteFrame | null = null;
  private mode: Mode = 'simple';
  private part: Fill | null = null;
  private insets: Insets | null = null;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(spec: SpriteSpec) {
    this.fixed = spec.fixed ?? (this.node.width > 0 && this.node.height > 0);
    if (spec.tint !== undefined) this.tint = spec.tint;
    if (spec.additive) this.additive = true;
    this.insets = spec.insets ?? null;
    if (spec.mode) this.setMode(spec.mode);
    if (spec.fill) this.fill = spec.fill;
    if (spec.image) this.image = spec.image;
  }

  get frame() {
    return this.own;
  }
  set frame(frame: SpriteFrame | null) {
    this.ownPath = '';
    this.own = frame;
    this.show();
  }

  /**
   * Loads a picture by path. After two quick changes the later one is shown, whichever arrives first. If the picture
   * doesn't exist, nothing is shown: the player would take the previous picture for the new one.
   */
  get image() {
    return this.ownPath;
  }
  set image(path: string) {
    this.ownPath = path;
    if (!path) {
      this.frame = null;
      return;
    }
    images.load(path, (frame) => {
      if (this.ownPath !== path || !this.isValid) return;
      this.own = frame;
      this.show();
    });
  }

  /** Path of a picture that covers the sprite's own one until this is empty again. The own one may change meanwhile. */
  set coverImage(path: string) {
    if (path === this.coverPath) return;
    this.coverPath = path;
    if (!path) {
      this.cover = null;
      this.show();
      return;
    }
    images.load(path, (frame) => {
      if (this.coverPath !== path || !this.isValid) return;
      this.cover = frame;
      this.show();
    });
  }

  get tint() {
    return Number(this.view.tint);
  }
  set tint(colour: number) {
    this.view.tint = colour;
  }

  set additive(on: boolean) {
    this.view.blendMode = on ? 'add' : 'normal';
  }

  setMode(mode: Mode) {
    if (mode === this.mode) return;
    this.mode = mode;
    this.renewView();
  }

  /** `null` shows the whole picture again. */
  get fill(): Fill | null {
    return this.part;
  }
  set fill(fill: Fill | null) {
    const needsOtherView = this.mode === 'simple' && (fill === null) !== (this.part === null);
    this.part = fill;
    if (needsOtherView) this.renewView();
    else this.place();
  }

  /** The share of the picture that is shown, 0 to 1. Without a `fill`, it is filled from the left. */
  get fillRange() {
    return this.part?.range ?? 1;
  }
  set fillRange(range: number) {
    if (range !== this.fillRange) this.fill = { ...(this.part ?? { kind: 'horizontal', start: 0 }), range };
  }

  private renewView() {
    const { tint, blendMode } = this.view;
    this.node.removeView(this.view);
    this.view.destroy();
    this.view = this.makeView();
    this.view.tint = tint;
    this.view.blendMode = blendMode;
    this.node.addView(this.view);
    this.show();
  }

  private makeView(): View {
    if (this.mode === 'sliced') return new NineSliceSprite({ texture: Texture.EMPTY });
    if (this.mode === 'tiled') return new TilingSprite({ texture: Texture.EMPTY });
    return this.part ? new FilledPicture(Texture.EMPTY) : new Picture(Texture.EMPTY);
  }

  protected override onResized() {
    this.place();
  }

  protected override onDestroy() {
    this.own = null;
    this.cover = null;
    this.shown = null;
  }

  private show() {
    const frame = this.cover ?? this.own;
    this.shown = frame;
    this.view.texture = frame?.texture ?? Texture.EMPTY;
    this.view.visible = frame !== null;
    if (frame && this.view instanceof NineSliceSprite) {
      const insets = this.insets ?? frame.insets ?? { left: 12, top: 12, right: 12, bottom: 12 };
      this.view.leftWidth = insets.left;
      this.view.topHeight = insets.top;
      this.view.rightWidth = insets.right;
      this.view.bottomHeight = insets.bottom;
    }
    if (frame && !this.fixed) this.node.setSize(frame.width, frame.height);
    this.place();
  }

  private place() {
    const { node, view, part } = this;
    view.position.set(node.left, -node.top);
    if (view instanceof FilledPicture) {
      if (part) view.draw(part, node.width, node.height);
    } else if (view instanceof Picture) {
      const { width, height } = view.texture;
      view.scale.set(width ? node.width / width : 1, height ? node.height / height : 1);
    } else {
      // A sliced or tiled picture is drawn smaller instead of being cut off, so that its borders stay whole.
      const range = Math.max(0, Math.min(1, part?.range ?? 1));
      const width = node.width * (part?.kind === 'horizontal' ? range : 1);
      const height = node.height * (part?.kind === 'vertical' ? range : 1);
      const fromEnd = (part?.start ?? 0) > 0.5;
      if (part?.kind === 'horizontal' && fromEnd) view.x += node.width - width;
      if (part?.kind === 'vertical' && !fromEnd) view.y += node.height - height;
      view.visible = this.shown !== null && range > 0;
      view.setSize(width, height);
    }
  }
}
