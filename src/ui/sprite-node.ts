import { Sprite } from '../engine/pictures/sprite';
import { Node } from '../engine/tree/node';

/** A node that shows a picture; with a size of its own, or that of the picture. */
export function createSpriteNode(picture: string, parent: Node | null, name = '', width = 0, height = 0) {
  const node = new Node(name || 'Sprite');
  node.setSize(width, height);
  node.addComponent(Sprite).setup({ image: picture });
  parent?.addChild(node);
  return node;
}
