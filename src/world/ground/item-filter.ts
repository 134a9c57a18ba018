import { Config } from '../../defs/config';
import { readSavedEntries } from '../../res/loading/save-data';

/** Columns of the item filter. */
export const FILTER_COLUMN = {
  /** The item's name is shown on the ground. */
  isshow: 0,
  /** The player picks the item up, except during automatic hunting. */
  ispickup: 1,
  /** The name is shown in the item's own colour. */
  special: 2,
  /** Automatic hunting picks the item up. */
  prompt: 3,
} as const;
const columnNames = Object.keys(FILTER_COLUMN);
/** Kinds of items, as the server's item filter names them. */
export const ITEM_CATEGORIES = ['其它类', '武器类', '衣服类', '首饰类', '饰品类', '药品类'];

/** For each item by name, the values of the columns. */
const flagsByName = new Map<string, readonly boolean[]>();

/**
 * The player's settings for each item, which all characters on this device share. Newer items have the settings of the
 * server's filter, unless the player has switched off their kind.
 */
export function readItemSettings(): Record<string, unknown>[] {
  const savedEntries = readSavedEntries('AllItemList');
  const savedNames = new Set(savedEntries.map(({ itemname }) => itemname));
  const { dropShowChecks, pickUpCheckss } = Config.GlobalCfglist;
  const newEntries = [...Config.g_itemFilter.values()].filter(({ itemname }) => !savedNames.has(itemname));
  return [
    ...savedEntries,
    ...newEntries.map((entry) => {
      const category = ITEM_CATEGORIES.indexOf(entry.itemtype);
      return {
        ...entry,
        ...(dropShowChecks?.[category] === false && { isshow: false }),
        ...(pickUpCheckss?.[category] === false && { ispickup: false, prompt: false }),
      };
    }),
  ];
}

/** Reads for each item whether its name is shown, who picks it up, and so on. Called when such a setting has changed. */
export function setItemlist() {
  for (const entry of readItemSettings())
    flagsByName.set(
      `${entry['itemname']}`,
      columnNames.map((column) => entry[column] === true),
    );
}

/** Returns one column of `FILTER_COLUMN` for an item; false for an item that the filter does not contain. */
export const itemCheck = (name: string, column: number) => flagsByName.get(name)?.[column] ?? false;
