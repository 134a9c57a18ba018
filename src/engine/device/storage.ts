/** One of the browser's key/value stores. It can be full, blocked or absent: then everything holds until the end of the run. */
function keeper(area: 'localStorage' | 'sessionStorage') {
  /** What it refused to keep, for as long as the program runs. */
  const held = new Map<string, string>();
  return {
    get(key: string): string | null {
      const value = held.get(key);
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
        held.delete(key);
      } catch {
        held.set(key, value);
      }
    },
    remove(key: string) {
      held.delete(key);
      try {
        globalThis[area]?.removeItem(key);
      } catch {
        // Nothing stored, nothing to remove.
      }
    },
  };
}

/** What the device keeps, for all pages. */
export const storage = keeper('localStorage');

const page = keeper('sessionStorage');

/**
 * What a page has chosen. It goes by that after a reload too, whatever another page chooses meanwhile; a new page starts
 * with the last choice of all.
 */
export const pageStorage = {
  get: (key: string) => (page.get(key) ?? storage.get(key)) || null,
  set(key: string, value: string) {
    page.set(key, value);
    storage.set(key, value);
  },
  remove(key: string) {
    page.set(key, '');
    storage.remove(key);
  },
  /** What is there now, or that there is nothing, is the page's own from here on. */
  hold(keys: readonly string[]) {
    for (const key of keys) page.set(key, pageStorage.get(key) ?? '');
  },
};
