import type { Node } from '../../engine/node';
import { onShowTip } from '../alert';
import { ComBoBox, comBoBox } from '../com-bo-box';
import { setWord } from './parts';

/** Asks before something is done that cannot be undone. */
export const confirm = (question: string, yes: () => void, no?: () => void) => onShowTip(question, 2, yes, no);

/** Opens the texts below a drop-down field; the chosen one stands in it afterwards. */
export function choose(field: Node, items: readonly string[], picked: (text: string, index: number) => void) {
  // In front of the whole window, and gone with it.
  let window = field;
  while (window.parent?.parent?.parent && window.parent.name !== 'UIBox') window = window.parent;
  const open = window.child('ComBoBox');
  if (open) return open.destroy();
  const list = window.addChild(comBoBox.make());
  const { x, y } = window.toLocal(field.toWorld({ x: (field.left + field.right) / 2, y: field.bottom }));
  list.setPosition(x, y);
  list.get(ComBoBox)?.upDataView({ items, width: field.width }, (text) => {
    setWord(field, text);
    picked(text, items.indexOf(text));
  });
}
