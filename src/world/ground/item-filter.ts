import { readSavedEntries } from '../../res/loading/save-data';

/** Columns of the item filter. */
export const ITEM = {
  /** Its name is written where it lies. */
  isshow: 0,
  /** It is picked up on the way. */
  ispickup: 1,
  /** Its name keeps its own colour. */
  special: 2,
  /** Automatic hunting picks it up. */
  prompt: 3,
} as const;
const itemFlags = Object.keys(ITEM);

const items = new Map<string, readonly boolean[]>();

/** Reads the player's choices about items, which all characters of the device share. */
export function setItemlist() {
  for (const entry of readSavedEntries('AllItemList'))
    items.set(
      `${entry['itemname']}`,
      itemFlags.map((flag) => entry[flag] === true),
    );
}

/** Answers one column of `ITEM` for an item; false for an item that the filter does not know. */
export const itemCheck = (name: string, column: number) => items.get(name)?.[column] ?? false;
