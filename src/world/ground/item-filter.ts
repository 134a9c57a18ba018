import { Config } from '../../defs/config';
import { readSavedEntries } from '../../res/loading/save-data';

/** Columns of the item filter. */
export const ITEM = {
  /** The item's name is shown on the ground. */
  isshow: 0,
  /** The player picks the item up, except during automatic hunting. */
  ispickup: 1,
  /** The name is shown in the item's own colour. */
  special: 2,
  /** Automatic hunting picks the item up. */
  prompt: 3,
} as const;
const itemFlags = Object.keys(ITEM);
/** Kinds of items, as the server's item filter names them. */
export const categories = ['其它类', '武器类', '衣服类', '首饰类', '饰品类', '药品类'];

const flagsByName = new Map<string, readonly boolean[]>();

/**
 * The player's settings for each item, which all characters on this device share. Newer items have the settings of the
 * server's filter, unless the player has switched off their kind.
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
    flagsByName.set(
      `${entry['itemname']}`,
      itemFlags.map((flag) => entry[flag] === true),
    );
}

/** Returns one column of `ITEM` for an item; false for an item that the filter does not contain. */
export const itemCheck = (name: string, column: number) => flagsByName.get(name)?.[column] ?? false;
