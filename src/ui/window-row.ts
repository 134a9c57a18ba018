import { Node } from '../engine/tree/node';
import { windowLayer } from './window-layer';

/** The row of windows that stand side by side, such as a shop and the bag. It lies just in front of a separate bag. */
export function publicLayoutNode(): Node | null {
  const layer = windowLayer();
  if (!layer) return null;
  const existingRow = layer.child('publicLayoutNode');
  if (existingRow) {
    const bag = layer.child('BagWin');
    if (bag) {
      // A move takes the row out of the list first. That lowers the index of the bag if the bag lay above.
      const isBagAbove = existingRow.siblingIndex < bag.siblingIndex;
      existingRow.siblingIndex = isBagAbove ? bag.siblingIndex : bag.siblingIndex + 1;
    }
    return existingRow;
  }
  return layer.addChild(new Node('publicLayoutNode'));
}
