import { Arrange } from '../engine/tree/arrange';
import { Node } from '../engine/tree/node';
import { uiBox } from './ui-box';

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
