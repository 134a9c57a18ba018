import { NineSliceSprite, Sprite as Picture, Texture, TilingSprite } from 'pixi.js';
import { Component } from './component';
import type { Insets, SpriteFrame } from './frame';
import { images } from './images';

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
}

type View = Picture | NineSliceSprite | TilingSprite;

/** Shows a frame in the node's box. */
export class Sprite extends Component {
  /** The node keeps its size when the frame changes. */
  fixed = false;
  private view: View = new Picture(Texture.EMPTY);
  private shown: SpriteFrame | null = null;
  private mode: 'simple' | 'sliced' | 'tiled' = 'simple';
  private insets: Insets | null = null;
  private wanted = '';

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
    if (spec.image) this.image = spec.image;
  }

  get frame() {
    return this.shown;
  }
  set frame(frame: SpriteFrame | null) {
    this.wanted = '';
    this.show(frame);
  }

  /** Loads a picture by path; of two quick changes the later one stays, whichever arrives first. */
  set image(path: string) {
    this.wanted = path;
    if (!path) this.show(null);
    else
      images.load(path, (frame) => {
        if (this.wanted === path && this.isValid && frame) this.show(frame);
      });
  }
  get image() {
    return this.wanted;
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

  setMode(mode: 'simple' | 'sliced' | 'tiled') {
    if (mode === this.mode) return;
    this.mode = mode;
    const { tint, blendMode } = this.view;
    this.node.removeView(this.view);
    this.view.destroy();
    this.view =
      mode === 'sliced'
        ? new NineSliceSprite({ texture: Texture.EMPTY })
        : mode === 'tiled'
          ? new TilingSprite({ texture: Texture.EMPTY })
          : new Picture(Texture.EMPTY);
    this.view.tint = tint;
    this.view.blendMode = blendMode;
    this.node.addView(this.view);
    this.show(this.shown);
  }

  protected override onResized() {
    this.place();
  }

  protected override onDestroy() {
    this.shown = null;
  }

  private show(frame: SpriteFrame | null) {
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
    const { node, view } = this;
    view.position.set(node.left, -node.top);
    if (view instanceof Picture) {
      const { width, height } = view.texture;
      view.scale.set(width ? node.width / width : 1, height ? node.height / height : 1);
    } else view.setSize(node.width, node.height);
  }
}
