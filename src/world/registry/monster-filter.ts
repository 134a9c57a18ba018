import { readSavedEntries } from '../../res/loading/save-data';

const monsters = new Map<string, boolean>();

/** Reads which monsters automatic hunting leaves alone. */
export function setMonsterList() {
  for (const { monsterName, isExclude } of readSavedEntries('AllMonsterList'))
    monsters.set(`${monsterName}`, isExclude === true);
}

/** Whether automatic hunting leaves monsters of this name alone. */
export const monsterCheck = (name: string) => monsters.get(name) ?? false;
