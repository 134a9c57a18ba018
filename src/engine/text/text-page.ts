import { CanvasSource, Sprite as PixiSprite, Texture } from 'pixi.js';
import { screen } from '../device/screen';
import { Component } from '../tree/component';
import { cssFont, type FontStyle } from './measure';

/** What is drawn on a page: words or a line. Positions count from its upper left corner, y down. */
export type PageElement =
  | {
      readonly text: string;
      readonly x: number;
      readonly baseline: number;
      readonly font: FontStyle;
      readonly color: string;
      readonly outline?: { readonly color: string; readonly width: number };
    }
  | { readonly x: number; readonly y: number; readonly length: number; readonly width: number; readonly color: string };

/** Many words in many colours, drawn as one picture. */
export class TextPage extends Component {
  elements: readonly PageElement[] = [];
  private readonly view = new PixiSprite(Texture.EMPTY);

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  /** Draws the words and lines of a text anew, as one picture of the node's size. */
  drawElements(elements: readonly PageElement[]) {
    this.elements = elements;
    this.clear();
    if (typeof document === 'undefined') return;
    const { width, height, left, top } = this.node;
    const resolution = screen.scale * devicePixelRatio;
    const canvas = document.createElement('canvas');
    canvas.width = Math.ceil(width * resolution);
    canvas.height = Math.ceil(height * resolution);
    const context = canvas.getContext('2d');
    if (!context) return;
    context.scale(resolution, resolution);
    context.lineJoin = 'round';
    for (const element of elements) drawElement(context, element);
    this.view.texture = new Texture({ source: new CanvasSource({ resource: canvas, resolution }) });
    this.view.position.set(left, -top);
  }

  private clear() {
    if (this.view.texture !== Texture.EMPTY) this.view.texture.destroy(true);
    this.view.texture = Texture.EMPTY;
  }

  protected override onDestroy() {
    this.clear();
  }
}

function drawElement(context: CanvasRenderingContext2D, element: PageElement) {
  context.fillStyle = element.color;
  if (!('text' in element)) {
    context.fillRect(element.x, element.y - element.width / 2, element.length, element.width);
    return;
  }
  const { text, x, baseline, outline } = element;
  context.font = cssFont(element.font);
  if (outline) {
    context.strokeStyle = outline.color;
    context.lineWidth = outline.width;
    context.strokeText(text, x, baseline);
  }
  context.fillText(text, x, baseline);
}
