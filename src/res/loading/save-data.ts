import { storage } from '../../engine/device/storage';
import { isRecord, parseJson } from '../../engine/json';

/** What the device keeps under a key; null when there is nothing. */
export const getSaveData = (key: string) => storage.get(key);

/** Entries of a stored list or table; a damaged one has none. */
export function readSavedEntries(key: string) {
  const stored = parseJson(getSaveData(key));
  return isRecord(stored) ? Object.values(stored).filter(isRecord) : [];
}

/** Flags are stored as "true" and "false". With `null` or `undefined`, the stored value stays. */
export function setSaveData(key: string, value: string | number | boolean | null | undefined) {
  if (value !== null && value !== undefined) storage.set(key, `${value}`);
}
