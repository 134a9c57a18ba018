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
export type Element = Readonly<Record<string, unknown>>;

export const listOf = (value: unknown): readonly Element[] => (Array.isArray(value) ? value.filter(isRecord) : []);
export const numberOf = (value: unknown) => (Number.isFinite(Number(value)) ? Number(value) : 0);
export const textOf = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? `${value}` : undefined;

/** The picture `frame` of the pack with the index `file`. Null if one of the two numbers is missing. */
export function pictureOf(file: unknown, frame: unknown) {
  const kind = Config.g_pak_list[numberOf(file)];
  const id = numberOf(frame);
  return numberOf(file) && id && kind ? { id, kind } : null;
}

/** Calls `act` when the player presses the part. This press can't drag the window. */
export function onTouch(node: Node, act: () => void) {
  node.on('touch-start', (touch) => {
    touch.stop();
    if (!touch.isStray) act();
  });
}

/** When the player presses the part, its value is sent to the NPC. */
export function tellValue(node: Node, { value }: Element) {
  const command = textOf(value);
  if (!command) return;
  markCommand(node, command);
  onTouch(node, () => send(SendNpcCMD(command)));
}

export function makeNode(name: string, { x, y }: Element) {
  const node = new Node(name);
  node.setPosition(numberOf(x), numberOf(y));
  return node;
}

export function makeFont(element: Element, size: unknown) {
  const node = makeNode('font', element);
  const color = textOf(element['color']);
  node.add(Label).setup({
    text: textOf(element['content']) ?? '',
    align: 'left',
    ...(numberOf(size) > 0 && { size: numberOf(size) }),
    ...(color && /^#[0-9a-f]{6}$/i.test(color) && { color }),
  });
  tellValue(node, element);
  return node;
}

export function makeImage(element: Element) {
  const node = makeNode('image', element);
  showPicture(node.add(Sprite), pictureOf(element['file'], element['imageID']));
  tellValue(node, element);
  return node;
}
