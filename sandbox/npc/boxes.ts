import { silence } from '../answers';
import { takeOut } from '../items/belongings';
import { countOf, setCount } from '../items/counts';
import { ownItem, removed } from '../items/handing';
import { type Item, itemRecord } from '../items/item';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';

/** What a player does with a box of a dialog. */
const PUT = 0;
const LEFT = 1;
const TAKEN = 2;
const ALL_TAKEN = 3;
/** What the server does with it. */
const GIVE_BACK = 0;
const CHANGE = 2;
const FILL = 3;

/** The item in a box, if the player still has it. */
export function itemInBox({ boxes, disposable }: Character, box: number): Item | undefined {
  const id = boxes.get(box);
  return disposable.find((item) => item.id === id);
}

/** Sends the new state of an item in a box. */
export const tellChange = (character: Character, item: Item) =>
  character.send(tell('BOXITEM', { record: CHANGE, body: { item: itemRecord(item) } }));

/** Uses up one piece of the item in a box. */
export function useUp(character: Character, box: number) {
  const item = itemInBox(character, box);
  if (!item) return;
  if (countOf(item) > 1) {
    setCount(item, countOf(item) - 1);
    tellChange(character, item);
    return;
  }
  takeOut(character.items.bag, item.id);
  character.boxes.delete(box);
  // By the item's id, not by its box: the player may have taken it out meanwhile.
  character.send(removed(item));
}

/** Makes the client put an item of the bag into a box. */
export const putIntoBox = (character: Character, box: number, name: string) =>
  character.send(tell('BOXITEM', { record: FILL, body: { text: `${box}/${name}/0` } }));
const giveBack = (box: number) => tell('BOXITEM', { record: GIVE_BACK, param: box });
export const emptyBoxes = (character: Character) => character.send(...[...character.boxes.keys()].map(giveBack));

/** Items in boxes stay in the player's bag. */
export const boxAnswers: Requests = {
  BOXITEM: {
    grant: ({ character, message }) => {
      const { record: what } = message;
      const [, box, id] = message.text().split('/').map(Number);
      if (what === ALL_TAKEN) character.boxes.clear();
      if (box === undefined || id === undefined) return;
      if (what === PUT) character.boxes.set(box, ownItem(character, id).id);
      const isRemoval = what === TAKEN || what === LEFT;
      if (isRemoval && character.boxes.get(box) === id) character.boxes.delete(box);
    },
    refusal: ({ message }) => {
      const [, box = ''] = message.raw ? message.text().split('/') : [];
      return message.record === PUT ? giveBack(Number(box)) : silence();
    },
  },
};
