/** What the device refused to keep, for as long as the program runs. */
const held = new Map<string, string>();

/** The device's key/value store. It can be full, blocked or absent: then everything holds until the end of the run. */
export const storage = {
  get(key: string): string | null {
    const value = held.get(key);
    if (value !== undefined) return value;
    try {
      return globalThis.localStorage?.getItem(key) ?? null;
    } catch {
      return null;
    }
  },
  set(key: string, value: string) {
    try {
      globalThis.localStorage.setItem(key, value);
      held.delete(key);
    } catch {
      held.set(key, value);
    }
  },
  remove(key: string) {
    held.delete(key);
    try {
      globalThis.localStorage?.removeItem(key);
    } catch {
      // Nothing stored, nothing to remove.
    }
  },
};
