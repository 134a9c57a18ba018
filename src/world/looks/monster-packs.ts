import { CUSTOM_MONSTER_RACE } from './monster-models';

/** Where each look of a pack begins: at the frame in `baseByIndex`, else at `framesPerLook` × index or `defaultBase`. */
interface PackLayout {
  framesPerLook?: number;
  /** First frame of the looks that are not in `baseByIndex`, for a pack without `framesPerLook`. */
  defaultBase?: number;
  baseByIndex?: Readonly<Record<number, number>>;
}

const LAYOUT_29: PackLayout = {
  baseByIndex: { 1: 440, 2: 820, 3: 1360, 4: 2650, 5: 2680, 6: 2790, 7: 2900, 8: 3500, 9: 3930 },
};

const USUAL_LAYOUT: PackLayout = { framesPerLook: 360 };

/** Packs whose monsters do not have 360 frames each. The key is the appearance divided by ten. */
const PACK_LAYOUTS = new Map<number, PackLayout>([
  [0, { framesPerLook: 280 }],
  [1, { framesPerLook: 230 }],
  [4, { framesPerLook: 360, baseByIndex: { 1: 600 } }],
  [5, { framesPerLook: 430 }],
  [6, { framesPerLook: 440 }],
  [13, { framesPerLook: 360, baseByIndex: { 2: 440, 3: 550 } }],
  [15, { baseByIndex: { 1: 360, 2: 720, 3: 1080 } }],
  [17, { framesPerLook: 350, baseByIndex: { 2: 920, 3: 1280 } }],
  [18, { baseByIndex: { 1: 520, 2: 950, 3: 1574, 4: 1934, 5: 2294, 6: 2654, 7: 3014 } }],
  [19, { baseByIndex: { 1: 370, 2: 810, 3: 1250, 4: 1630, 5: 2010, 6: 2390 } }],
  [20, { baseByIndex: { 1: 360, 2: 720, 3: 1080, 4: 1440, 5: 1800, 6: 2350, 7: 3060 } }],
  [21, { baseByIndex: { 1: 460, 2: 820, 3: 1180, 4: 1540, 5: 1900, 6: 2440, 7: 2570, 8: 2700 } }],
  [22, { baseByIndex: { 1: 430, 2: 1290, 3: 1810 } }],
  [23, { baseByIndex: { 1: 340, 2: 680, 3: 1180, 4: 1770, 5: 2610, 6: 2950, 7: 3290, 8: 3750, 9: 4460 } }],
  [24, { baseByIndex: { 1: 510, 2: 1020, 3: 1030, 4: 1090 } }],
  [25, { baseByIndex: { 1: 510, 2: 1020, 3: 1370, 4: 1720, 5: 2070, 6: 2740, 7: 3780, 8: 3820, 9: 4170 } }],
  [26, { baseByIndex: { 1: 340, 2: 680, 3: 1190, 4: 2100, 5: 2440, 6: 2540, 7: 3570 } }],
  [27, { baseByIndex: { 1: 350, 2: 780, 3: 1130, 4: 1560, 5: 1910 } }],
  [28, { framesPerLook: 360, baseByIndex: { 9: 0 } }],
  [29, LAYOUT_29],
  [32, LAYOUT_29],
  [33, { defaultBase: 20, baseByIndex: { 1: 720, 2: 1160, 3: 1840, 4: 2540, 5: 2900, 6: 3250, 7: 3310 } }],
  [34, { baseByIndex: { 1: 680, 2: 1030 } }],
  [
    37,
    {
      baseByIndex: {
        1: 610,
        2: 1050,
        3: 1420,
        4: 1860,
        5: 2230,
        6: 2670,
        7: 3190,
        8: 3710,
        9: 4390,
        10: 4750,
        11: 5270,
        12: 5870,
        13: 6680,
      },
    },
  ],
  [44, { baseByIndex: { 1: 340, 2: 690, 3: 1060, 4: 1420, 5: 1880, 6: 2810, 7: 3830, 8: 4760, 9: 5860 } }],
  [45, { baseByIndex: { 1: 1030, 2: 3610, 3: 4100, 4: 4610, 5: 5190, 6: 6010, 7: 6600, 8: 7100, 9: 7610 } }],
  [52, { baseByIndex: { 1: 520, 2: 1040, 3: 1560, 4: 2170, 5: 3240, 6: 4000, 7: 4560, 8: 5560, 9: 5980 } }],
  [80, { baseByIndex: { 1: 80, 2: 300, 3: 301, 4: 302, 5: 320, 6: 321, 7: 322, 8: 321 } }],
  [90, { baseByIndex: { 1: 168, 2: 184, 3: 200, 4: 1770, 5: 1780, 6: 1790 } }],
]);

/** Key of the pack "mon38" in `PACK_LAYOUTS`. */
const PACK_38_KEY = 37;
const FIRST_IN_PACK_38 = 3700;
const LAST_IN_PACK_38 = 3799;
/** These monsters share the pack "mon38", unlike most others from 1000 on. */
const isInPack38 = (appearance: number) => appearance >= FIRST_IN_PACK_38 && appearance <= LAST_IN_PACK_38;

/** Number of a monster's first picture in its pack, a folder of numbered pictures. */
export function getMonsterOffSet(appearance: number) {
  const isShared = isInPack38(appearance);
  // Most monsters with these numbers have a pack of their own, which begins with 0.
  if (appearance > 1000 && !isShared) return 0;
  const layoutKey = isShared ? PACK_38_KEY : Math.floor(appearance / 10);
  const index = isShared ? appearance - FIRST_IN_PACK_38 : appearance % 10;
  const { baseByIndex, framesPerLook, defaultBase = 0 } = PACK_LAYOUTS.get(layoutKey) ?? USUAL_LAYOUT;
  const listedBase = baseByIndex?.[index];
  if (listedBase !== undefined) return listedBase;
  return framesPerLook === undefined ? defaultBase : framesPerLook * index;
}

/** Name of the pack, a folder of numbered pictures, in which a monster is drawn. */
export function getMonsterPack(race: number, appearance: number) {
  if (isInPack38(appearance)) return 'mon38';
  if (appearance >= 1000) return race === CUSTOM_MONSTER_RACE ? 'shijiemon' : `graphics/mon/${appearance}`;
  if (appearance >= 950 && appearance <= 959) return 'mon-kulou';
  return `mon${Math.floor(appearance / 10) + 1}`;
}
