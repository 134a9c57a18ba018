import { readSavedEntries } from '../../res/loading/save-data';

/** For each monster by name, whether automatic hunting leaves it alone. */
const excludedByName = new Map<string, boolean>();

/** Reads which monsters automatic hunting leaves alone. */
export function setMonsterList() {
  for (const { monsterName, isExclude } of readSavedEntries('AllMonsterList'))
    excludedByName.set(`${monsterName}`, isExclude === true);
}

/** Whether automatic hunting leaves monsters of this name alone. */
export const monsterCheck = (name: string) => excludedByName.get(name) ?? false;
