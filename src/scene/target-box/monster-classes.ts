import { storage } from '../../engine/device/storage';
import { isRecord, parseJson } from '../../engine/json';

/** 1, 2 or 3 for monsters that the alternate set of pictures has an icon for. */
export function monsterClasses(): ReadonlyMap<string, number> {
  const stored = parseJson(storage.get('monster_class'));
  const list = isRecord(stored) && Array.isArray(stored['monsterList']) ? stored['monsterList'] : [];
  const classes = new Map<string, number>();
  for (const entry of list) {
    if (!isRecord(entry) || typeof entry['name'] !== 'string' || classes.has(entry['name'])) continue;
    const kind = Number(entry['type']);
    if ([1, 2, 3].includes(kind)) classes.set(entry['name'], kind);
  }
  return classes;
}
