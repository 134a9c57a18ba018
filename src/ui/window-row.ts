import { Arrange } from '../engine/tree/arrange';
import { Node } from '../engine/tree/node';
import { uiBox } from './ui-box';

/** The row of windows that stand side by side, such as a shop and the bag. It lies just in front of a separate bag. */
export function publicLayoutNode(): Node | null {
  const box = uiBox();
  if (!box) return null;
  const known = box.child('publicLayoutNode');
  if (known) {
    const bag = box.child('BagWin');
    // A move takes the row out of the list first. That lowers the index of the bag if the bag lay above.
    if (bag) known.siblingIndex = bag.siblingIndex + (known.siblingIndex < bag.siblingIndex ? 0 : 1);
    return known;
  }
  const node = box.addChild(new Node('publicLayoutNode'));
  const row = node.add(Arrange);
  row.setup({ type: 'horizontal', resize: true });
  row.enabled = false;
  return node;
}
