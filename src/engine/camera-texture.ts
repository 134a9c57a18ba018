import { Matrix, type Renderer, RenderTexture, Sprite } from 'pixi.js';
import { Component } from './component';
import type { Node } from './node';

/** Every camera that is seen; the application draws them before the screen. */
export const cameras = new Set<CameraTexture>();

/** Shows a part of another node's inside, as large as this node. That node must not hold this one. */
export class CameraTexture extends Component {
  target: Node | null = null;
  /** Middle of the picture, in the target's own units. */
  x = 0;
  y = 0;
  zoom = 1;
  /** Frames of the screen for each new picture. */
  every = 4;
  private readonly view = new Sprite();
  private texture: RenderTexture | null = null;
  private frames = 0;
  private readonly place = new Matrix();

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  draw(renderer: Renderer) {
    const { target, node, zoom, place } = this;
    const { width, height } = node;
    if (!target?.isValid || width < 1 || height < 1 || this.frames++ % this.every) return;
    this.texture ??= RenderTexture.create({ width, height });
    // As sharp as the screen itself. Without a change this does nothing.
    this.texture.resize(width, height, renderer.resolution);
    this.view.texture = this.texture;
    this.view.position.set(node.left, -node.top);
    place.set(zoom, 0, 0, zoom, width / 2 - this.x * zoom, height / 2 + this.y * zoom);
    renderer.render({ container: target.view, target: this.texture, clear: true, transform: place });
  }

  protected override onEnable() {
    this.frames = 0;
    cameras.add(this);
  }

  protected override onDisable() {
    cameras.delete(this);
  }

  protected override onDestroy() {
    this.texture?.destroy(true);
  }
}
