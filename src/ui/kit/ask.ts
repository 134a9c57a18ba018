import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { handlerAlert } from '../alert';
import { ComBoBox, comBoBox } from './com-bo-box';
import { setWord } from './parts';

/** Asks before something is done that cannot be undone. */
export const confirm = (question: string, yes: () => void, no?: () => void) =>
  handlerAlert({ type: 2, content: question, sF: yes, cF: no });

/** Drop-down fields whose list is open, or was closed by the current touch, which must not open it again. */
const open = new WeakSet<Node>();

/** Opens the list of a drop-down field. The chosen text is written into the field. */
export function openDropDown(field: Node, items: readonly string[], picked: (text: string, index: number) => void) {
  if (open.has(field)) return;
  // The list is added to the window itself: it lies in front of all other parts, and closes with the window.
  let window = field;
  while (window.parent && !['UIBox', 'Canvas'].includes(window.parent.name)) window = window.parent;
  const node = window.addChild(comBoBox.make());
  const { x, y } = window.toLocal(field.toWorld({ x: (field.left + field.right) / 2, y: field.bottom }));
  node.setPosition(x, y);
  const list = node.need(ComBoBox);
  open.add(field);
  list.closed = () => clock.after(0, () => open.delete(field));
  list.upDataView({ items, width: field.width }, (text) => {
    setWord(field, text);
    picked(text, items.indexOf(text));
  });
}
