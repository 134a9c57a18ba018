import type { SpriteFrame } from '../pictures/frame';
import { images } from '../pictures/images';
import type { Follower, Node } from '../tree/node';
import { glyphSheets } from './glyph-sheet';
import { type LetterSpec, layLetters, writings } from './letters';
import type { Stretch, TagLayer, TagPicture } from './tag-layer';
import { type ColourValue, colourOf } from './text-look';

/**
 * A small sign that follows a node, its leader, such as the name over an actor. It isn't a node itself, because
 * hundreds of tags are drawn together by their layer. Positions are y up from the leader.
 */
export abstract class Tag implements Follower {
  leader: Node | null = null;
  private layer: TagLayer<Tag> | null = null;
  private place = 0;
  private stretch: Stretch | null = null;
  private isShown = true;
  private px = 0;
  private py = 0;
  private size = 1;
  private strength = 255;

  constructor(readonly name: string) {}

  /** Adds the tag to a layer. The leader lies in another layer, whose origin has to be at the same point. */
  enter(layer: TagLayer<Tag> | null, leader: Node) {
    this.leave();
    this.leader = leader;
    leader.addFollower(this);
    this.layer = layer;
    if (layer) this.place = layer.enter(this);
    this.drawBeside(leader);
    if (this.visible) writings.show(this);
  }

  leave() {
    writings.hide(this);
    this.erase();
    this.leader?.removeFollower(this);
    this.layer?.leave(this, this.place);
    this.leader = null;
    this.layer = null;
  }

  get visible() {
    return this.isShown && this.layer !== null;
  }
  set visible(on: boolean) {
    if (on === this.isShown) return;
    this.isShown = on;
    if (this.visible) writings.show(this);
    else {
      writings.hide(this);
      this.erase();
    }
  }

  get x() {
    return this.px;
  }
  get y() {
    return this.py;
  }
  set y(y: number) {
    this.setPosition(this.px, y);
  }
  setPosition(x: number, y: number) {
    this.px = x;
    this.py = y;
    this.redraw();
  }

  get scale() {
    return this.size;
  }
  set scale(scale: number) {
    this.size = scale;
    this.redraw();
  }

  /** 0 to 255. */
  get opacity() {
    return this.strength;
  }
  set opacity(opacity: number) {
    this.strength = opacity;
    this.redraw();
  }

  private redraw() {
    if (this.leader) this.drawBeside(this.leader);
  }

  drawBeside({ view }: Node) {
    this.layer?.move(this.place, view.x + this.px, view.y - this.py, this.size, this.strength / 255);
  }

  /** For `writings` only. */
  abstract lay(): void;

  protected draw(pictures: readonly TagPicture[], colour = 0xffffff) {
    this.stretch = this.layer?.write(this.stretch, this.place, pictures, colour) ?? null;
  }

  private erase() {
    this.draw([]);
  }
}

/** A text in one colour. */
export class TextTag extends Tag {
  private spec: LetterSpec = { size: 14 };
  private content = '';
  private colour: ColourValue = 0xffffff;

  setup(spec: LetterSpec) {
    this.spec = spec;
    writings.markChanged(this);
  }

  get text() {
    return this.content;
  }
  set text(text: string) {
    if (text === this.content) return;
    this.content = text;
    writings.markChanged(this);
  }

  get color() {
    return this.colour;
  }
  set color(colour: ColourValue) {
    if (colour === this.colour) return;
    this.colour = colour;
    writings.markChanged(this);
  }

  lay() {
    const { resolution } = glyphSheets;
    const pictures = layLetters(this.content, this.spec).map((letter) => ({
      ...letter,
      width: letter.glyph.width / resolution,
      height: letter.glyph.height / resolution,
    }));
    this.draw(pictures, colourOf(this.colour));
  }
}

export interface BarSpec {
  /** Path of the picture. */
  readonly image: string;
  /** Box of the full bar, relative to the tag's position: `x` is its left edge, `y` its vertical middle. */
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** Stacked progress bars. */
export class BarTag extends Tag {
  private readonly bars: { spec: BarSpec; frame: SpriteFrame | null; share: number }[] = [];

  /** Adds a bar and returns its index for `setShare`. */
  add(spec: BarSpec): number {
    const bar = { spec, frame: null as SpriteFrame | null, share: 1 };
    images.load(spec.image, (frame) => {
      bar.frame = frame;
      writings.markChanged(this);
    });
    return this.bars.push(bar) - 1;
  }

  /** `share` is 0 to 1. A bar with the share 0 is invisible. */
  setShare(index: number, share: number) {
    const bar = this.bars[index];
    if (!bar || share === bar.share) return;
    bar.share = share;
    writings.markChanged(this);
  }

  get shares() {
    return this.bars.map(({ share }) => share);
  }

  lay() {
    const pictures: TagPicture[] = [];
    for (const { spec, frame, share } of this.bars) {
      const { x, y, width, height } = spec;
      const isDrawn = frame && !frame.picture.isReleased && share > 0;
      const glyph = isDrawn ? glyphSheets.picture(frame, width, height) : null;
      if (glyph) pictures.push({ glyph, x, y: -y - height / 2, width, height, share });
    }
    this.draw(pictures);
  }
}
