function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index];
}

type Predicate = (element: unknown, index: number) => unknown;

/**
 * Functions that the program uses and that browsers from 2021 on may lack: Windows 7 and many phones never get newer
 * ones. Any further function of this kind has to be added here.
 */
const polyfills: readonly (readonly [object, Readonly<Record<string, unknown>>])[] = [
  [
    Array.prototype,
    {
      at,
      findLastIndex(this: readonly unknown[], predicate: Predicate) {
        let index = this.length - 1;
        while (index >= 0 && !predicate(this[index], index)) index--;
        return index;
      },
      findLast(this: readonly unknown[], predicate: Predicate) {
        return this[this.findLastIndex(predicate)];
      },
      toSorted(this: readonly unknown[], compare?: (a: unknown, b: unknown) => number) {
        return [...this].sort(compare);
      },
      toReversed(this: readonly unknown[]) {
        return [...this].reverse();
      },
      with(this: readonly unknown[], index: number, value: unknown) {
        const copy = [...this];
        copy.splice(index, 1, value);
        return copy;
      },
    },
  ],
  [String.prototype, { at }],
  [Object.getPrototypeOf(Uint8Array.prototype), { at }],
  [Object, { hasOwn: (object: object, name: string) => Object.getOwnPropertyDescriptor(object, name) !== undefined }],
  [
    URL,
    {
      canParse(url: string) {
        try {
          return Boolean(new URL(url));
        } catch {
          return false;
        }
      },
    },
  ],
  [
    AbortSignal,
    {
      timeout(ms: number) {
        const controller = new AbortController();
        setTimeout(() => controller.abort(), ms);
        return controller.signal;
      },
    },
  ],
];

/** Adds the functions that this browser lacks. */
export function installPolyfills() {
  for (const [target, members] of polyfills)
    for (const [name, value] of Object.entries(members))
      if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true });
}

// Runs during the import, because the modules that are imported next may need these functions.
installPolyfills();
