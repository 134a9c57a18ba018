/** The functions below pack two numbers into one field, and take them out again. */
export const _LOBYTE = (word: number): number => word & 0xff;
export const _HIBYTE = (word: number): number => (word >> 8) & 0xff;
export const _MAKEWORD = (low: number, high: number): number => (low & 0xff) | ((high & 0xff) << 8);
export const _LOWORD = (long: number): number => long & 0xffff;
export const _HIWORD = (long: number): number => (long >>> 16) & 0xffff;
/** The result is signed, like the header's `record` field, which often holds the x and y of a map cell. */
export const _MAKELONG = (low: number, high: number): number => (low & 0xffff) | ((high & 0xffff) << 16);

/** Splits a 32-bit number, such as a `MakeIndex`, over the header fields `param` and `tag`. */
export const longInParamTag = (long: number) => ({ param: _LOWORD(long), tag: _HIWORD(long) });

const MARK = '(*)';

/** The name that the server knows an item by: what stands after "(*)", or the whole name. */
export const afterMark = (name: string): string => {
  const mark = name.indexOf(MARK);
  return mark < 0 ? name : name.slice(mark + MARK.length);
};

/** The direction in a message: the lowest bits of the field. */
export const directionIn = (field: number) => field & 7;
