import { Rectangle, Texture, type TextureSource } from 'pixi.js';

export interface FrameRect {
  x: number;
  y: number;
  width: number;
  height: number;
  /** The frame is stored turned clockwise by 90 degrees; `width` and `height` are those of the upright frame. */
  rotated?: boolean;
  /** Size before its empty borders were cut off. */
  sourceWidth?: number;
  sourceHeight?: number;
  /** Only kept for callers, y up: drawing ignores these offsets. */
  offsetX?: number;
  offsetY?: number;
}

/** Borders that keep their size when a frame is stretched. */
export interface Insets {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The renderer's code for a part of a picture that is stored turned clockwise by 90 degrees. */
const ROTATED_CLOCKWISE = 2;

/** A decoded picture. Once released it draws nothing, wherever it is still shown. */
export class Picture {
  private readonly frames = new Set<SpriteFrame>();
  private _isReleased = false;
  constructor(private readonly source: TextureSource) {}

  get width() {
    return this.source.width;
  }
  get height() {
    return this.source.height;
  }
  get isReleased() {
    return this._isReleased;
  }

  /** Makes a frame that shows a part of the picture, or all of it. A `rotated` part is stored lying on its side. */
  createFrame(rect: FrameRect = { x: 0, y: 0, width: this.width, height: this.height }) {
    const { x, y, width, height, rotated } = rect;
    const texture = this._isReleased
      ? Texture.EMPTY
      : new Texture({
          source: this.source,
          frame: new Rectangle(x, y, rotated ? height : width, rotated ? width : height),
          ...(rotated && { orig: new Rectangle(0, 0, width, height), rotate: ROTATED_CLOCKWISE }),
        });
    const frame = new SpriteFrame(this, texture, rect);
    this.frames.add(frame);
    return frame;
  }

  /** Frees the picture's memory. */
  release() {
    if (this._isReleased) return;
    this._isReleased = true;
    for (const frame of this.frames) frame.clearTexture();
    this.frames.clear();
    const { style } = this.source;
    this.source.destroy();
    // The renderer goes on drawing the picture, now blank, until it rebuilds its drawing list, and reads its style.
    this.source.style = style;
  }
}

/** A picture, or a part of one, as sprites show it. */
export class SpriteFrame {
  readonly width: number;
  readonly height: number;
  readonly sourceWidth: number;
  readonly sourceHeight: number;
  readonly offsetX: number;
  readonly offsetY: number;
  insets: Insets | null = null;

  /** `rect` is the frame's place in the picture, and the size that it had before empty borders were cut off. */
  constructor(
    readonly picture: Picture,
    readonly texture: Texture,
    rect: FrameRect,
  ) {
    this.width = rect.width;
    this.height = rect.height;
    this.sourceWidth = rect.sourceWidth ?? rect.width;
    this.sourceHeight = rect.sourceHeight ?? rect.height;
    this.offsetX = rect.offsetX ?? 0;
    this.offsetY = rect.offsetY ?? 0;
  }

  /** Sprites that still show the frame draw nothing from now on. */
  clearTexture() {
    if (this.texture === Texture.EMPTY) return;
    const emptySource = Texture.EMPTY.source;
    this.texture.source = emptySource;
    // The empty picture is never destroyed. A texture that still listens to it would never be freed.
    emptySource.off('resize', this.texture.update, this.texture);
  }
}
