import { isRecord, parseJson } from '../../engine/json';
import { getSaveData } from '../../res/save-data';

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
const monsters = new Map<string, boolean>();

/** Entries of a stored list or table; a damaged one has none. */
function readStored(key: string) {
  const stored = parseJson(getSaveData(key));
  return isRecord(stored) ? Object.values(stored).filter(isRecord) : [];
}

/** The player's choices about items, for all characters of the device. */
export function setItemlist() {
  for (const entry of readStored('AllItemList'))
    items.set(
      `${entry['itemname']}`,
      itemFlags.map((flag) => entry[flag] === true),
    );
}

/** Monsters that automatic hunting leaves alone. */
export function setMonsterList() {
  for (const { monsterName, isExclude } of readStored('AllMonsterList'))
    monsters.set(`${monsterName}`, isExclude === true);
}

/** `column` is one of `ITEM`. Nothing is wanted of an item that the filter does not know. */
export const itemCheck = (name: string, column: number) => items.get(name)?.[column] ?? false;

export const monsterCheck = (name: string) => monsters.get(name) ?? false;
