import { Sprite } from '../../engine/pictures/sprite';
import { GlyphText } from '../../engine/text/glyph-text';
import { Node, type Point } from '../../engine/tree/node';

const STALL = 'stalls';

/** Stall sign over a player, with the stall's name. */
export class Stall {
  private readonly node = new Node(STALL);
  private readonly stallstxt = new Node('stallstxt').add(GlyphText);

  constructor(over: Node) {
    this.node.add(Sprite).setup({ image: 'gameres/png/00065.png' });
    this.node.active = false;
    this.stallstxt.setup({ size: 13, outline: 1, color: '#ffe39a' });
    this.stallstxt.node.setPosition(0, 26);
    this.node.addChild(this.stallstxt.node);
    over.addChild(this.node);
  }

  place(lift: number) {
    this.node.y = lift + 125;
  }

  get isShown() {
    return this.node.active;
  }

  show(on: boolean) {
    this.node.active = on;
  }

  /** Whether a point of the screen lies on the sign. */
  contains(screen: Point) {
    return this.node.activeInHierarchy && this.node.contains(screen);
  }

  get text() {
    return this.stallstxt.text;
  }
  set text(text: string) {
    this.stallstxt.text = text;
  }
}
