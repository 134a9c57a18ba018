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
    if (bag) {
      // A move takes the row out of the list first. That lowers the index of the bag if the bag lay above.
      const isBagAbove = known.siblingIndex < bag.siblingIndex;
      known.siblingIndex = isBagAbove ? bag.siblingIndex : bag.siblingIndex + 1;
    }
    return known;
  }
  const node = box.addChild(new Node('publicLayoutNode'));
  const row = node.add(Arrange);
  row.setup({ type: 'horizontal', resize: true });
  row.enabled = false;
  return node;
}
