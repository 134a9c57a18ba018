import { Sprite as Picture, Texture } from 'pixi.js';
import { Component } from './component';
import { images } from './images';

export interface BarSpec {
  readonly image: string;
  /** Box of the full bar, from the node to its left edge and its middle. */
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** A picture that is as long as a share of something. A node can have several of them. */
export class Bar extends Component {
  private readonly view = new Picture({ texture: Texture.EMPTY, anchor: { x: 0, y: 0.5 } });
  private spec: BarSpec | null = null;
  private share = 1;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(spec: BarSpec) {
    this.spec = spec;
    images.load(spec.image, (frame) => {
      if (!frame || !this.isValid) return;
      this.view.texture = frame.texture;
      this.fit();
    });
  }

  get length() {
    return this.share;
  }
  set length(share: number) {
    if (share === this.share) return;
    this.share = share;
    this.fit();
  }

  get visible() {
    return this.view.visible;
  }
  set visible(on: boolean) {
    this.view.visible = on;
  }

  private fit() {
    if (!this.spec) return;
    const { x, y, width, height } = this.spec;
    this.view.position.set(x, -y);
    this.view.scale.set((width * this.share) / this.view.texture.width, height / this.view.texture.height);
  }
}
