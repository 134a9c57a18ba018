/** `codeUtil`: numbers that share a field. */
export const _LOBYTE = (word: number): number => word & 0xff;
export const _HIBYTE = (word: number): number => (word >> 8) & 0xff;
export const _MAKEWORD = (low: number, high: number): number => (low & 0xff) | ((high & 0xff) << 8);
export const _LOWORD = (long: number): number => long & 0xffff;
export const _HIWORD = (long: number): number => (long >>> 16) & 0xffff;
/** Signed, like the record field that it mostly fills: a map cell goes there as x and y. */
export const _MAKELONG = (low: number, high: number): number => (low & 0xffff) | ((high & 0xffff) << 16);

/** A long number, such as a `MakeIndex`, in the fields beside the record. */
export const longInParamTag = (long: number) => ({ param: _LOWORD(long), tag: _HIWORD(long) });

const MARK = '(*)';

/** The name that the server knows an item by: what stands after "(*)", or the whole name. */
export const afterMark = (name: string): string => {
  const mark = name.indexOf(MARK);
  return mark < 0 ? name : name.slice(mark + MARK.length);
};
