import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { ALERT_TYPE, handlerAlert } from '../alert';
import { ComBoBox, comBoBox } from './com-bo-box';
import { setLabelText } from './parts';

/** Shows a question with the buttons OK and Cancel, before something is done that cannot be undone. */
export const confirm = (question: string, onConfirm: () => void, onCancel?: () => void) =>
  handlerAlert({ type: ALERT_TYPE.QUESTION, content: question, sF: onConfirm, cF: onCancel });

/** Drop-down fields whose list is open, or was closed by the current touch, which must not open it again. */
const openFields = new WeakSet<Node>();

/** Opens the list of a drop-down field. The chosen text is written into the field. */
export function openDropDown(field: Node, choices: readonly string[], onSelect: (text: string, index: number) => void) {
  if (openFields.has(field)) return;
  // The list is added to the window itself: it lies in front of all other parts, and closes with the window.
  let windowNode = field;
  while (windowNode.parent && !['UIBox', 'Canvas'].includes(windowNode.parent.name)) windowNode = windowNode.parent;
  const listNode = windowNode.addChild(comBoBox.instantiate());
  const { x, y } = windowNode.toLocal(field.toWorld({ x: (field.left + field.right) / 2, y: field.bottom }));
  listNode.setPosition(x, y);
  const dropDownList = listNode.ensureComponent(ComBoBox);
  openFields.add(field);
  // A tap on the field itself closes the list too, and must not open it again at once.
  dropDownList.onClose = () => clock.after(0, () => openFields.delete(field));
  dropDownList.upDataView({ choices, width: field.width }, (text) => {
    setLabelText(field, text);
    onSelect(text, choices.indexOf(text));
  });
}
