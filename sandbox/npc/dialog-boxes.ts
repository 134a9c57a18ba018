import { noReply } from '../answers';
import { itemRemovedMessage, requireItem } from '../items/bag';
import { countOf, setCount } from '../items/counts';
import { removeById } from '../items/inventory';
import { type Item, itemRecord } from '../items/item';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import type { WorldHandlers } from '../world/request';

/**
 * What a player does with a box of a dialog. He takes an item out in two steps: first `STEP_TAKE_OUT`, then
 * `STEP_CLEAR`.
 */
const STEP_PUT_IN = 0;
const STEP_CLEAR = 1;
const STEP_TAKE_OUT = 2;
const STEP_CLEAR_ALL = 3;
/** What the client is told to do with a box. */
const ORDER_EMPTY = 0;
const ORDER_UPDATE = 2;
const ORDER_FILL = 3;

/** The item that a player has put into a box on an NPC's page, if he still has it. */
export function itemInBox({ dialogBoxes, availableItems }: Character, box: number): Item | undefined {
  const id = dialogBoxes.get(box);
  return availableItems.find((item) => item.id === id);
}

/** Sends the new state of an item in a box. */
export const sendBoxItem = (character: Character, item: Item) =>
  character.send(serverPacket('BOXITEM', { record: ORDER_UPDATE, body: { item: itemRecord(item) } }));

/** Uses up one piece of the item in a box on an NPC's page. */
export function consumeBoxItem(character: Character, box: number) {
  const item = itemInBox(character, box);
  if (!item) return;
  if (countOf(item) > 1) {
    setCount(item, countOf(item) - 1);
    sendBoxItem(character, item);
    return;
  }
  removeById(character.items.bag, item.id);
  character.dialogBoxes.delete(box);
  // By the item's id, not by its box: the player may have taken it out meanwhile.
  character.send(itemRemovedMessage(item));
}

/** Makes the client put an item of the bag into a box. */
export const fillBox = (character: Character, box: number, name: string) =>
  character.send(serverPacket('BOXITEM', { record: ORDER_FILL, body: { text: `${box}/${name}/0` } }));
const emptyBoxMessage = (box: number) => serverPacket('BOXITEM', { record: ORDER_EMPTY, param: box });
export const emptyBoxes = (character: Character) =>
  character.send(...[...character.dialogBoxes.keys()].map(emptyBoxMessage));

/** Remembers which items the player puts into the boxes of a dialog. The items stay in his bag. */
export const boxAnswers: WorldHandlers = {
  BOXITEM: {
    handle: ({ character, message }) => {
      const { record: step } = message;
      // The text is "NPC/box/item".
      const [, box, itemId] = message.decodeText().split('/').map(Number);
      if (step === STEP_CLEAR_ALL) character.dialogBoxes.clear();
      if (box === undefined || itemId === undefined) return;
      if (step === STEP_PUT_IN) character.dialogBoxes.set(box, requireItem(character, itemId).id);
      const isRemoval = step === STEP_TAKE_OUT || step === STEP_CLEAR;
      if (isRemoval && character.dialogBoxes.get(box) === itemId) character.dialogBoxes.delete(box);
    },
    refusal: ({ message }) => {
      const { record: step } = message;
      const [, box = ''] = message.raw ? message.decodeText().split('/') : [];
      return step === STEP_PUT_IN ? emptyBoxMessage(Number(box)) : noReply();
    },
  },
};
