import { Config } from '../../defs/config';
import { isRecord } from '../../engine/json';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Node } from '../../engine/tree/node';
import { showPicture } from '../../items/cells/item-pictures';
import { send } from '../../net/send';
import { SendNpcCMD } from '../net/requests';
import { markCommand } from '../talk/commands';

/** A part of a window, as the server describes it. Any member may be missing or have the wrong type. */
export type UiElement = Readonly<Record<string, unknown>>;

export const toElements = (value: unknown): readonly UiElement[] =>
  Array.isArray(value) ? value.filter(isRecord) : [];
export const toNumber = (value: unknown) => (Number.isFinite(Number(value)) ? Number(value) : 0);
export const toText = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? `${value}` : undefined;

/** Finds the picture `frame` of the pack with the index `file`. Null if one of the two numbers is missing. */
export function findPicture(file: unknown, frame: unknown) {
  const kind = Config.g_pak_list[toNumber(file)];
  const id = toNumber(frame);
  return toNumber(file) && id && kind ? { id, kind } : null;
}

/** Calls `onPress` when the player presses this part of a dialog. The press can't drag the window. */
export function addPressHandler(node: Node, onPress: () => void) {
  node.on('touch-start', (touch) => {
    touch.stopPropagation();
    // A stray touch is the second of two quick taps. It was meant for what the player saw here before.
    if (!touch.isStray) onPress();
  });
}

/** A press on this part of a dialog sends the part's value to the NPC, as a command. */
export function sendValueOnPress(node: Node, { value }: UiElement) {
  const command = toText(value);
  if (!command) return;
  markCommand(node, command);
  addPressHandler(node, () => send(SendNpcCMD(command)));
}

/** Makes an empty node at the position that the server has given for a part of its window. */
export function makeNode(name: string, { x, y }: UiElement) {
  const node = new Node(name);
  node.setPosition(toNumber(x), toNumber(y));
  return node;
}

/** Makes a text as the server describes it. A press sends its value to the NPC. */
export function makeText(element: UiElement, size: unknown) {
  const node = makeNode('font', element);
  const color = toText(element['color']);
  node.addComponent(Label).setup({
    text: toText(element['content']) ?? '',
    align: 'left',
    ...(toNumber(size) > 0 && { size: toNumber(size) }),
    ...(color && /^#[0-9a-f]{6}$/i.test(color) && { color }),
  });
  sendValueOnPress(node, element);
  return node;
}

/** Makes a picture as the server describes it. A press sends its value to the NPC. */
export function makeImage(element: UiElement) {
  const node = makeNode('image', element);
  showPicture(node.addComponent(Sprite), findPicture(element['file'], element['imageID']));
  sendValueOnPress(node, element);
  return node;
}
