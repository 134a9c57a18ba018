function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index];
}

type Test = (one: unknown, index: number) => unknown;

/**
 * Functions that the program uses and that browsers from 2021 on may lack: Windows 7 and many phones never get newer
 * ones. Any further function of this kind has to be added here.
 */
const additions: readonly (readonly [object, Readonly<Record<string, unknown>>])[] = [
  [
    Array.prototype,
    {
      at,
      findLastIndex(this: readonly unknown[], test: Test) {
        let index = this.length - 1;
        while (index >= 0 && !test(this[index], index)) index--;
        return index;
      },
      findLast(this: readonly unknown[], test: Test) {
        return this[this.findLastIndex(test)];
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
  [Object, { hasOwn: (one: object, name: string) => Object.getOwnPropertyDescriptor(one, name) !== undefined }],
  [
    URL,
    {
      canParse(address: string) {
        try {
          return Boolean(new URL(address));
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
        const line = new AbortController();
        setTimeout(() => line.abort(), ms);
        return line.signal;
      },
    },
  ],
];

export function addMissing() {
  for (const [to, members] of additions)
    for (const [name, value] of Object.entries(members))
      if (!(name in to)) Object.defineProperty(to, name, { value, writable: true, configurable: true });
}

// Runs during the import, because the modules that are imported next may need these functions.
addMissing();
