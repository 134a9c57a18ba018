/** A range of appearances: the base frame of the first one, and the number of frames from one to the next. */
type NpcRange = readonly [from: number, to: number, base: number, step: number];

/** The ranges overlap: the first one that contains an appearance counts. */
const APPEARANCE_RANGES: readonly NpcRange[] = [
  [0, 23, 0, 60],
  [24, 25, 1470, 60],
  [27, 27, 1650, 0],
  [32, 32, 1950, 0],
  [26, 41, 1620, 60],
  [42, 47, 2580, 60],
  [48, 48, 2960, 0],
  [49, 50, 3040, 0],
  [51, 54, 3041, 1],
  [55, 62, 3060, 60],
  [63, 63, 3600, 0],
  [64, 72, 3750, 10],
  [73, 75, 3840, 60],
  [76, 76, 3980, 0],
  [77, 77, 4000, 0],
  [78, 78, 4030, 0],
  [79, 79, 4060, 0],
  [80, 80, 4120, 0],
  [81, 81, 4180, 0],
  [82, 82, 4240, 0],
  [83, 88, 4490, 10],
  [89, 89, 4560, 0],
  [90, 90, 4600, 0],
  [91, 100, 4630, 10],
  [101, 101, 4770, 0],
  [102, 102, 4810, 0],
  [103, 200, -5820, 60],
  [300, 310, 0, 70],
  [311, 311, 740, 0],
  [312, 317, 810, 10],
  [318, 320, 870, 30],
  [321, 323, 970, 10],
  [324, 324, 1020, 0],
  [325, 325, 1030, 0],
  [326, 326, 1060, 0],
  [327, 327, 1061, 0],
  [328, 328, 1062, 0],
  [500, 699, 0, 60],
  [700, 900, 0, 70],
  [201, 999, 70, 70],
  [1000, 1999, 0, 1],
  [2000, 3000, 0, 1],
  [3001, 4000, 60, 60],
  [4001, Number.POSITIVE_INFINITY, 180_060, 60],
];

/** Number of an NPC's first picture in its pack, a folder of numbered pictures. */
export function getNpcOffSet(appearance: number) {
  const [from, , base, framesPerLook] = APPEARANCE_RANGES.find(
    ([low, high]) => appearance >= low && appearance <= high,
  ) ?? [0, 0, 0, 0];
  return base + framesPerLook * (appearance - from);
}

/** Number at the end of the folder that contains an NPC's pictures: 2 for "npc2", 0 for "npc". */
export function loadNpcSurface(appearance: number) {
  if (appearance >= 2000) return 10;
  if (appearance >= 1000) return 9;
  if (appearance >= 500) return 1;
  return appearance >= 300 && appearance <= 328 ? 2 : 0;
}
