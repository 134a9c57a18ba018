import { Config } from '../../defs/config';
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
/** Kinds of things, as the list of items names them. */
export const categories = ['其它类', '武器类', '衣服类', '首饰类', '饰品类', '药品类'];

const items = new Map<string, readonly boolean[]>();

/**
 * The player's choices about items, which all characters of the device share. For items that have come since, the
 * server's list holds, as far as their kind is not switched off.
 */
export function readItemList(): Record<string, unknown>[] {
  const chosen = readSavedEntries('AllItemList');
  const names = new Set(chosen.map(({ itemname }) => itemname));
  const { dropShowChecks, pickUpCheckss } = Config.GlobalCfglist;
  const added = [...Config.g_itemFilter.values()].filter(({ itemname }) => !names.has(itemname));
  return [
    ...chosen,
    ...added.map((entry) => {
      const kind = categories.indexOf(entry.itemtype);
      return {
        ...entry,
        ...(dropShowChecks?.[kind] === false && { isshow: false }),
        ...(pickUpCheckss?.[kind] === false && { ispickup: false, prompt: false }),
      };
    }),
  ];
}

export function setItemlist() {
  for (const entry of readItemList())
    items.set(
      `${entry['itemname']}`,
      itemFlags.map((flag) => entry[flag] === true),
    );
}

/** Answers one column of `ITEM` for an item; false for an item that the filter does not know. */
export const itemCheck = (name: string, column: number) => items.get(name)?.[column] ?? false;
