import { Matrix, type Renderer, RenderTexture, Sprite } from 'pixi.js';
import { Component } from '../tree/component';
import type { Node } from '../tree/node';

export interface CameraSpec {
  readonly zoom?: number;
  /** A new picture is drawn once in this many frames of the screen. */
  readonly frameInterval?: number;
}

/** All visible cameras. `App` draws them before it draws the screen. */
export const cameras = new Set<CameraTexture>();

/** The bit of `localDisplayStatus` that makes a container visible. */
const VISIBLE_BIT = 2;

/**
 * Draws a part of what `target`, another node, contains. The picture has the size of this node and is transparent where
 * there is nothing. `target` must not contain this node. If `target` is hidden, only cameras show its content.
 */
export class CameraTexture extends Component {
  /** The node whose content is drawn. */
  target: Node | null = null;
  /** Middle of the picture, in the target's own units. */
  x = 0;
  y = 0;
  zoom = 1;
  /** A new picture is drawn once in this many frames of the screen. */
  frameInterval = 4;
  /** Called before each picture is drawn. */
  onBeforeDraw: () => void = () => {};
  private readonly view = new Sprite();
  private texture: RenderTexture | null = null;
  private frameCount = 0;
  private readonly transform = new Matrix();

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  /** Sets the camera's zoom. It draws a new picture once in `frameInterval` frames of the screen. */
  setup({ zoom = 1, frameInterval = 4 }: CameraSpec) {
    this.zoom = zoom;
    this.frameInterval = frameInterval;
  }

  /** Shows what `target` contains, seen from `x`, `y`, as this node's picture. Called in each frame of the screen. */
  draw(renderer: Renderer) {
    const isSkipped = this.frameCount % this.frameInterval > 0;
    this.frameCount += 1;
    if (isSkipped) return;
    this.onBeforeDraw();
    const { target, node, zoom, transform } = this;
    const { width, height } = node;
    if (!target?.isValid || width < 1 || height < 1) return;
    this.texture ??= RenderTexture.create({ width, height });
    // As sharp as the screen itself. Without a change this does nothing.
    this.texture.resize(width, height, renderer.resolution);
    this.view.texture = this.texture;
    this.view.position.set(node.left, -node.top);
    transform.set(zoom, 0, 0, zoom, width / 2 - this.x * zoom, height / 2 + this.y * zoom);
    const { view } = target;
    const displayStatus = view.localDisplayStatus;
    // A hidden target is shown for this picture only. Setting `visible` instead would make the renderer rebuild its
    // drawing list of the whole screen.
    view.localDisplayStatus |= VISIBLE_BIT;
    renderer.render({ container: view, target: this.texture, clear: true, clearColor: [0, 0, 0, 0], transform });
    view.localDisplayStatus = displayStatus;
  }

  protected override onEnable() {
    // `draw` skips most frames of the screen, but never the first one: the picture is there at once.
    this.frameCount = 0;
    cameras.add(this);
  }

  protected override onDisable() {
    cameras.delete(this);
  }

  protected override onDestroy() {
    this.texture?.destroy(true);
  }
}
