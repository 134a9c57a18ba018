import { Sprite } from '../../engine/pictures/sprite';
import { GlyphText } from '../../engine/text/glyph-text';
import { Node, type Point } from '../../engine/tree/node';

const NODE_NAME = 'stalls';

/** Stall sign over a player, with the stall's name. */
export class Stall {
  private readonly node = new Node(NODE_NAME);
  private readonly stallstxt = new Node('stallstxt').addComponent(GlyphText);

  /** The sign stays hidden until the player opens his stall. */
  constructor(overheadNode: Node) {
    this.node.addComponent(Sprite).setup({ image: 'gameres/png/00065.png' });
    this.node.active = false;
    this.stallstxt.setup({ size: 13, outline: 1, color: '#ffe39a' });
    this.stallstxt.node.setPosition(0, 26);
    this.node.addChild(this.stallstxt.node);
    overheadNode.addChild(this.node);
  }

  setHeight(extraHeight: number) {
    this.node.y = extraHeight + 125;
  }

  get isShown() {
    return this.node.active;
  }

  show(isShown: boolean) {
    this.node.active = isShown;
  }

  /** Clears the stall sign when the player has gone. It is used again for another one. */
  clear() {
    this.show(false);
    this.text = '';
  }

  /** Whether a point of the screen lies on the stall sign. A tap there counts as one on the player. */
  contains(screenPoint: Point) {
    return this.node.activeInHierarchy && this.node.contains(screenPoint);
  }

  get text() {
    return this.stallstxt.text;
  }
  set text(text: string) {
    this.stallstxt.text = text;
  }
}
