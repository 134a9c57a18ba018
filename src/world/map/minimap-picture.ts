/** Packs of map pictures: the lowest number of each, and what to take off it. */
const PACKS = [
  [10000, 'mmap10', 10000],
  [999, 'mmap', 999],
  [800, 'mmap1', 800],
  [0, 'mmap', 0],
] as const;

/** Where the server's picture `number` of a whole map lies; nothing for a number that is none. */
export function minimapPicture(number: number) {
  const pack = number <= 0xffff && PACKS.find(([first]) => number >= first);
  return pack ? { kind: pack[1], id: number - pack[2] } : undefined;
}
