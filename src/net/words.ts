/** The low byte of a 16-bit number. */
export const _LOBYTE = (word: number): number => word & 0xff;
/** The high byte of a 16-bit number. */
export const _HIBYTE = (word: number): number => (word >> 8) & 0xff;
/** Packs two bytes into a 16-bit number. */
export const _MAKEWORD = (low: number, high: number): number => (low & 0xff) | ((high & 0xff) << 8);
/** The low half of a 32-bit number. */
export const _LOWORD = (long: number): number => long & 0xffff;
/** The high half of a 32-bit number. */
export const _HIWORD = (long: number): number => (long >>> 16) & 0xffff;
/** Packs two 16-bit numbers into a signed 32-bit one, as the `record` field often holds the x and y of a cell. */
export const _MAKELONG = (low: number, high: number): number => (low & 0xffff) | ((high & 0xffff) << 16);

/** Splits a 32-bit number, such as a `MakeIndex`, over the header fields `param` and `tag`. */
export const toParamAndTag = (long: number) => ({ param: _LOWORD(long), tag: _HIWORD(long) });

const NAME_MARK = '(*)';

/** The name that the server knows an item by: what stands after "(*)", or the whole name. */
export const serverItemName = (name: string): string => {
  const markIndex = name.indexOf(NAME_MARK);
  return markIndex < 0 ? name : name.slice(markIndex + NAME_MARK.length);
};

/** The direction in a message: the lowest bits of the field. */
export const readDirection = (field: number) => field & 7;
