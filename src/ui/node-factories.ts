import { Arrange } from '../engine/arrange';
import { Node } from '../engine/node';
import { Sprite } from '../engine/sprite';
import { uiBox } from './ui-box';

/**
 * A node that shows a picture; with a size of its own, or that of the picture.
 * @public
 */
export function createSpriteNode(picture: string, parent: Node | null, name = '', width = 0, height = 0) {
  const node = new Node(name || 'Sprite');
  node.setSize(width, height);
  node.add(Sprite).setup({ image: picture });
  parent?.addChild(node);
  return node;
}

/** Holds windows that stand side by side, such as a shop and the bag; just above the bag when that is open. */
export function publicLayoutNode(): Node | null {
  const box = uiBox();
  if (!box) return null;
  const known = box.child('publicLayoutNode');
  if (known) {
    const bag = box.child('BagWin');
    // Taking the node out first moves the bag down when it lay above.
    if (bag) known.siblingIndex = bag.siblingIndex + (known.siblingIndex < bag.siblingIndex ? 0 : 1);
    return known;
  }
  const node = box.addChild(new Node('publicLayoutNode'));
  const row = node.add(Arrange);
  row.setup({ type: 'horizontal', resize: true });
  row.enabled = false;
  return node;
}
