import { CanvasSource, Sprite as Picture, Texture } from 'pixi.js';
import { screen } from '../device/screen';
import { Component } from '../tree/component';
import { fontOf, type Typeface } from './measure';

/** What is drawn on a page: words or a line. Positions count from its upper left corner, y down. */
export type Mark =
  | {
      readonly text: string;
      readonly x: number;
      readonly baseline: number;
      readonly face: Typeface;
      readonly color: string;
      readonly outline?: { readonly color: string; readonly width: number };
    }
  | { readonly x: number; readonly y: number; readonly length: number; readonly width: number; readonly color: string };

/** Many words in many colours, drawn as one picture. */
export class WrittenPage extends Component {
  marks: readonly Mark[] = [];
  private readonly view = new Picture(Texture.EMPTY);

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  /** Writes on a page of the node's size. */
  write(marks: readonly Mark[]) {
    this.marks = marks;
    this.clear();
    if (typeof document === 'undefined') return;
    const { width, height, left, top } = this.node;
    const resolution = screen.scale * devicePixelRatio;
    const canvas = document.createElement('canvas');
    canvas.width = Math.ceil(width * resolution);
    canvas.height = Math.ceil(height * resolution);
    const pen = canvas.getContext('2d');
    if (!pen) return;
    pen.scale(resolution, resolution);
    pen.lineJoin = 'round';
    for (const mark of marks) draw(pen, mark);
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

function draw(pen: CanvasRenderingContext2D, mark: Mark) {
  pen.fillStyle = mark.color;
  if (!('text' in mark)) {
    pen.fillRect(mark.x, mark.y - mark.width / 2, mark.length, mark.width);
    return;
  }
  const { text, x, baseline, face, outline } = mark;
  pen.font = fontOf(face);
  if (outline) {
    pen.strokeStyle = outline.color;
    pen.lineWidth = outline.width;
    pen.strokeText(text, x, baseline);
  }
  pen.fillText(text, x, baseline);
}
