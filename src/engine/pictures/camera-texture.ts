import { Matrix, type Renderer, RenderTexture, Sprite } from 'pixi.js';
import { Component } from '../tree/component';
import type { Node } from '../tree/node';

export interface CameraSpec {
  readonly zoom?: number;
  /** Frames of the screen for each new picture. */
  readonly every?: number;
}

/** Every camera that is seen; the application draws them before the screen. */
export const cameras = new Set<CameraTexture>();

/** The bit of a container that says whether it is shown. */
const SHOWN = 2;

/**
 * Shows a part of another node's inside, as large as this node; the rest of it is clear. That node must not hold this
 * one. When it is hidden itself, cameras alone show what it holds.
 */
export class CameraTexture extends Component {
  target: Node | null = null;
  /** Middle of the picture, in the target's own units. */
  x = 0;
  y = 0;
  zoom = 1;
  every = 4;
  /** Runs before each picture. */
  prepare: () => void = () => {};
  private readonly view = new Sprite();
  private texture: RenderTexture | null = null;
  private frames = 0;
  private readonly place = new Matrix();

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup({ zoom = 1, every = 4 }: CameraSpec) {
    this.zoom = zoom;
    this.every = every;
  }

  draw(renderer: Renderer) {
    if (this.frames++ % this.every) return;
    this.prepare();
    const { target, node, zoom, place } = this;
    const { width, height } = node;
    if (!target?.isValid || width < 1 || height < 1) return;
    this.texture ??= RenderTexture.create({ width, height });
    // As sharp as the screen itself. Without a change this does nothing.
    this.texture.resize(width, height, renderer.resolution);
    this.view.texture = this.texture;
    this.view.position.set(node.left, -node.top);
    place.set(zoom, 0, 0, zoom, width / 2 - this.x * zoom, height / 2 + this.y * zoom);
    const { view } = target;
    const status = view.localDisplayStatus;
    // Set past `visible`, which would have the screen's own drawing list built anew.
    view.localDisplayStatus |= SHOWN;
    renderer.render({ container: view, target: this.texture, clear: true, clearColor: [0, 0, 0, 0], transform: place });
    view.localDisplayStatus = status;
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
