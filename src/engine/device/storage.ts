/**
 * One of the browser's key/value stores. If it is full, blocked or absent, values are kept in memory until the page is
 * closed or reloaded.
 */
function createStorage(area: 'localStorage' | 'sessionStorage') {
  /** Values that the browser's store refused. */
  const fallbackValues = new Map<string, string>();
  return {
    get(key: string): string | null {
      const value = fallbackValues.get(key);
      if (value !== undefined) return value;
      try {
        return globalThis[area]?.getItem(key) ?? null;
      } catch {
        return null;
      }
    },
    set(key: string, value: string) {
      try {
        globalThis[area].setItem(key, value);
        fallbackValues.delete(key);
      } catch {
        fallbackValues.set(key, value);
      }
    },
    remove(key: string) {
      fallbackValues.delete(key);
      try {
        globalThis[area]?.removeItem(key);
      } catch {
        // The store is blocked, so it holds nothing that would have to be removed.
      }
    },
  };
}

/** Values that the device keeps, shared by all open pages of the game. */
export const storage = createStorage('localStorage');

/** Values of this page alone, which a reload keeps. */
const tabStorage = createStorage('sessionStorage');

/**
 * Choices of this page alone. It keeps them after a reload, whatever the player chooses in another open page. A new
 * page starts with the latest choice of all pages.
 */
export const pageStorage = {
  get: (key: string) => (tabStorage.get(key) ?? storage.get(key)) || null,
  set(key: string, value: string) {
    tabStorage.set(key, value);
    storage.set(key, value);
  },
  remove(key: string) {
    tabStorage.set(key, '');
    storage.remove(key);
  },
  /** Keeps the current values of `keys`, also missing ones, for this page. Other pages can't change them now. */
  pinValues(keys: readonly string[]) {
    for (const key of keys) tabStorage.set(key, pageStorage.get(key) ?? '');
  },
};
