import { storage } from '../../engine/device/storage';
import { isRecord, parseJson } from '../../engine/json';

/** Kinds of monsters that have their own icon in the alternate set. */
const MONSTER_KINDS = [1, 2, 3];

/** The kinds of the monsters that have an icon, by name. They are read from the stored configuration. */
export function readMonsterKinds(): ReadonlyMap<string, number> {
  const storedConfig = parseJson(storage.get('monster_class'));
  const monsters =
    isRecord(storedConfig) && Array.isArray(storedConfig['monsterList']) ? storedConfig['monsterList'] : [];
  const kindsByName = new Map<string, number>();
  for (const entry of monsters) {
    if (!isRecord(entry) || typeof entry['name'] !== 'string' || kindsByName.has(entry['name'])) continue;
    const kind = Number(entry['type']);
    if (MONSTER_KINDS.includes(kind)) kindsByName.set(entry['name'], kind);
  }
  return kindsByName;
}
