/** Colours of each material: highlight, base and shadow. */
export const materialColors = {
  steel: ['#f6fafd', '#a3b4c6', '#43536a'],
  iron: ['#c3c9d2', '#6b7482', '#2b313c'],
  gold: ['#fff0b4', '#dea83f', '#7c4c12'],
  copper: ['#ffc79a', '#c06a34', '#5d2810'],
  wood: ['#d9a067', '#8f5a2b', '#472610'],
  leather: ['#c08a55', '#7b4a24', '#3a1f0d'],
  red: ['#ff9a80', '#c22d22', '#5a0d10'],
  blue: ['#a5d2ff', '#2f6fd0', '#122a66'],
  green: ['#b9f09a', '#3f9a3a', '#12441c'],
  jade: ['#d6ffe2', '#52b98a', '#155040'],
  purple: ['#e5b8ff', '#8a3fc4', '#36115c'],
  black: ['#8b8794', '#38343f', '#131118'],
  bone: ['#fffbea', '#e0d3ae', '#8c7b56'],
  paper: ['#fff7da', '#e6cf98', '#a5834a'],
  skin: ['#ffe0c0', '#e0a377', '#8f5333'],
  fire: ['#fffbb0', '#ff9d2e', '#c42c0a'],
  ice: ['#ffffff', '#8fdcff', '#2a76c0'],
  light: ['#ffffff', '#fff2b0', '#e0a83a'],
  venom: ['#e9ff9a', '#7fc62a', '#25560f'],
  cloth: ['#fff3da', '#cdb894', '#715c3d'],
} as const;
export type MaterialName = keyof typeof materialColors;

/** Material of a shape: a fixed one, or that of the symbol's main part, second part or trim, which callers may set. */
type ShapeMaterial = MaterialName | 'main' | 'second' | 'trim';
type SymbolShape = readonly [part: ShapeMaterial, path: string];
export interface SymbolDrawing {
  main?: MaterialName;
  second?: MaterialName;
  trim?: MaterialName;
  shapes: readonly SymbolShape[];
}

/** A disc, written as a path. */
const discPath = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;
/** A disc with a hole. */
const ringPath = (x: number, y: number, r: number, holeR: number) =>
  `${discPath(x, y, r)}M${x + holeR} ${y}a${holeR} ${holeR} 0 1 1 ${-2 * holeR} 0a${holeR} ${holeR} 0 1 1 ${2 * holeR} 0Z`;

/** Symbols on a field of 48 by 48; each lists its shapes from back to front. */
export const symbols = {
  // Weapons, pointing to the upper right.
  sword: {
    main: 'steel',
    second: 'leather',
    trim: 'gold',
    shapes: [
      ['second', 'M8 44L4 40L12 31L17 36Z'],
      ['main', 'M15 29L37 6L44 4L42 11L19 33Z'],
      ['iron', 'M17 31L39 9L41 7L40 10Z'],
      ['trim', 'M10 25L23 38L20 41L7 28Z'],
      ['trim', discPath(6, 42, 3.4)],
    ],
  },
  blade: {
    main: 'steel',
    second: 'red',
    trim: 'gold',
    shapes: [
      ['second', 'M8 45L4 41L13 31L17 35Z'],
      ['main', 'M14 30C22 26 30 17 33 4C43 8 46 18 38 26C32 32 25 33 19 34Z'],
      ['iron', 'M17 31C27 26 33 19 36 9C39 17 35 24 30 27Z'],
      ['trim', 'M11 26L22 37L19 40L8 29Z'],
    ],
  },
  axe: {
    main: 'steel',
    second: 'wood',
    trim: 'gold',
    shapes: [
      ['second', 'M5 45L2 42L36 6L40 10Z'],
      ['main', 'M25 14C26 6 33 1 43 3C38 8 38 12 45 16C47 28 41 34 34 34C37 26 33 22 29 20Z'],
      ['trim', 'M24 16L30 22L27 25L21 19Z'],
    ],
  },
  staff: {
    main: 'red',
    second: 'wood',
    trim: 'gold',
    shapes: [
      ['second', 'M7 46L3 43L31 13L35 17Z'],
      ['trim', 'M27 19C22 8 33 1 39 5C33 6 31 9 33 13C37 17 41 15 43 9C48 17 38 26 29 21Z'],
      ['main', discPath(36, 11, 5)],
    ],
  },
  fan: {
    main: 'jade',
    second: 'wood',
    trim: 'gold',
    shapes: [
      ['main', 'M8 40L12 8C24 1 40 8 45 22L16 41Z'],
      ['trim', 'M9 36L19 6L23 7L11 37ZM11 37L32 10L36 13L13 38ZM13 39L42 19L44 23L15 40Z'],
      ['second', 'M4 45L8 36L16 40L7 47Z'],
    ],
  },
  spear: {
    main: 'steel',
    second: 'wood',
    trim: 'red',
    shapes: [
      ['second', 'M4 46L2 44L32 13L35 16Z'],
      ['trim', 'M27 15C23 20 24 26 20 28C28 29 33 25 33 21Z'],
      ['main', 'M29 13L33 6L46 2L42 15L35 19Z'],
    ],
  },
  bow: {
    main: 'wood',
    second: 'steel',
    trim: 'gold',
    shapes: [
      ['second', 'M8 11L9 10L38 39L37 40Z'],
      ['main', 'M5 8C26 2 46 22 40 43L36 40C39 24 24 9 8 12Z'],
      ['trim', 'M26 12L36 22L33 25L23 15Z'],
    ],
  },
  whisk: {
    main: 'bone',
    second: 'wood',
    trim: 'gold',
    shapes: [
      ['second', 'M5 46L2 43L24 21L27 24Z'],
      ['main', 'M24 18C28 6 40 3 46 4C44 9 47 13 43 16C45 21 39 23 36 22C34 27 30 27 28 25Z'],
      ['trim', discPath(26, 22, 4)],
    ],
  },
  arrow: {
    main: 'steel',
    second: 'wood',
    trim: 'red',
    shapes: [
      ['second', 'M9 41L7 39L34 12L36 14Z'],
      ['trim', 'M3 38L10 31L13 35L17 38L10 45L9 39Z'],
      ['main', 'M31 11L44 4L37 17Z'],
    ],
  },

  // Equipment and materials.
  armour: {
    main: 'steel',
    second: 'leather',
    trim: 'gold',
    shapes: [
      ['second', 'M14 30L34 30L38 45L10 45Z'],
      ['main', 'M13 6L20 9C22 12 26 12 28 9L35 6L46 14L41 23L35 20L35 34L13 34L13 20L7 23L2 14Z'],
      ['trim', 'M13 30L35 30L35 35L13 35Z'],
      ['trim', discPath(24, 20, 4.4)],
      ['main', 'M19 36L23 36L22 45L17 45ZM25 36L29 36L31 45L26 45Z'],
    ],
  },
  robe: {
    main: 'blue',
    second: 'paper',
    trim: 'gold',
    shapes: [
      ['main', 'M16 5L32 5L45 22L39 28L34 22L40 45L8 45L14 22L9 28L3 22Z'],
      ['second', 'M19 5L24 17L29 5L32 5L26 22L26 45L22 45L22 22L16 5Z'],
      ['trim', 'M13 25L35 25L36 29L12 29Z'],
    ],
  },
  helmet: {
    main: 'steel',
    second: 'red',
    trim: 'gold',
    shapes: [
      ['second', 'M22 10C20 3 32 0 38 5C33 6 29 8 27 12Z'],
      ['main', 'M8 38C4 18 14 8 24 8C34 8 44 18 40 38L33 42L31 27L17 27L15 42Z'],
      ['trim', 'M9 22L39 22L40 28L8 28Z'],
      ['trim', 'M22 8L26 8L27 34L24 37L21 34Z'],
    ],
  },
  hat: {
    main: 'wood',
    second: 'red',
    trim: 'gold',
    shapes: [
      ['main', 'M2 34C10 28 18 14 24 7C30 14 38 28 46 34C34 42 14 42 2 34Z'],
      ['second', 'M13 25C20 28 28 28 35 25L38 29C29 33 19 33 10 29Z'],
      ['trim', discPath(24, 9, 3.2)],
    ],
  },
  necklace: {
    main: 'gold',
    second: 'red',
    shapes: [
      ['main', 'M5 5C6 24 14 34 24 34C34 34 42 24 43 5L39 5C38 20 32 29 24 29C16 29 10 20 9 5Z'],
      ['main', 'M17 30L31 30L33 38L24 47L15 38Z'],
      ['second', 'M20 33L28 33L29 37L24 43L19 37Z'],
    ],
  },
  ring: {
    main: 'gold',
    second: 'red',
    shapes: [
      ['main', ringPath(24, 30, 15, 9.5)],
      ['main', 'M15 14L33 14L30 20L18 20Z'],
      ['second', 'M17 8L21 4L27 4L31 8L24 17Z'],
    ],
  },
  bracelet: {
    main: 'gold',
    second: 'jade',
    shapes: [
      ['main', 'M3 24A21 15 0 1 0 45 24A21 15 0 1 0 3 24ZM9 22A15 9 0 1 1 39 22A15 9 0 1 1 9 22Z'],
      ['second', discPath(24, 35, 4.4)],
      ['second', discPath(12, 32, 3)],
      ['second', discPath(36, 32, 3)],
    ],
  },
  belt: {
    main: 'leather',
    second: 'gold',
    shapes: [
      ['main', 'M1 18L47 18L47 31L1 31Z'],
      ['second', 'M14 12L34 12L37 24L34 37L14 37L11 24ZM19 18L17 24L19 31L29 31L31 24L29 18Z'],
      ['second', discPath(6, 24, 2.2)],
      ['second', discPath(42, 24, 2.2)],
    ],
  },
  boots: {
    main: 'leather',
    second: 'gold',
    shapes: [
      ['main', 'M25 4L38 4L37 27C44 29 47 32 46 40L25 40L26 27Z'],
      ['main', 'M6 9L19 9L18 31C25 33 28 36 27 44L5 44L6 31Z'],
      ['second', 'M5 8L20 8L20 14L5 14Z'],
      ['iron', 'M4 42L28 42L28 46L4 46Z'],
    ],
  },
  medal: {
    main: 'gold',
    second: 'red',
    trim: 'blue',
    shapes: [
      ['second', 'M11 2L21 2L27 20L20 24Z'],
      ['trim', 'M37 2L27 2L21 20L28 24Z'],
      ['main', discPath(24, 32, 13)],
      ['second', 'M24 22L27 29L34 29L28 34L30 41L24 37L18 41L20 34L14 29L21 29Z'],
    ],
  },
  fang: {
    main: 'bone',
    second: 'red',
    shapes: [
      ['main', 'M10 8C30 4 44 20 39 45C32 33 22 28 7 26Z'],
      ['second', 'M4 24L13 4L20 7L11 29Z'],
    ],
  },
  coil: {
    main: 'cloth',
    second: 'red',
    shapes: [
      ['main', ringPath(24, 25, 19, 13.5)],
      ['main', ringPath(24, 25, 12, 6.5)],
      ['main', 'M36 36L46 42L43 46L33 40Z'],
      ['second', 'M19 3L29 3L29 19L19 19Z'],
    ],
  },
  root: {
    main: 'paper',
    second: 'green',
    shapes: [
      ['second', 'M23 13C14 11 9 5 11 1C18 2 23 7 25 12ZM24 13C25 5 32 0 37 2C37 8 31 12 26 14Z'],
      [
        'main',
        'M19 13C28 9 33 16 31 22C38 27 34 34 41 44L36 46C30 40 28 36 25 33C22 38 19 43 12 47L8 43C15 37 15 32 17 28C12 24 12 17 19 13Z',
      ],
    ],
  },
  broken: {
    main: 'jade',
    shapes: [
      ['main', 'M23 4A20 20 0 0 0 5 33L13 29A11 11 0 0 1 23 13Z'],
      ['main', 'M30 4A20 20 0 0 1 44 27L35 25A11 11 0 0 0 29 14Z'],
      ['main', 'M42 33A20 20 0 0 1 16 43L20 35A11 11 0 0 0 33 29Z'],
    ],
  },
  slips: {
    main: 'green',
    second: 'red',
    shapes: [
      ...[4, 12.5, 21, 29.5, 38].map((x, i) => ['main', `M${x} ${6 + (i % 2) * 2}h7v34h-7Z`] as const),
      ['second', 'M2 14L46 14L46 17.500L2 17.500ZM2 31L46 31L46 34.500L2 34.500Z'],
    ],
  },
  case: {
    main: 'red',
    second: 'gold',
    shapes: [
      ['paper', 'M15 2L33 2L33 30L15 30Z'],
      ['red', 'M22.500 5L25.500 5L25.500 20L22.500 20ZM18 9L30 9L30 12L18 12Z'],
      ['main', 'M4 20L44 20L42 45L6 45Z'],
      ['second', 'M3 18L45 18L45 23L3 23ZM20 26L28 26L28 35L20 35Z'],
    ],
  },
  bottles: {
    main: 'red',
    second: 'leather',
    trim: 'gold',
    shapes: [
      ...[4, 30].map((x) => ['steel', `M${x + 4} 10h6v8h-6Z`] as const),
      ['steel', 'M20 4L28 4L28 14L20 14Z'],
      ...[3, 29].map((x) => ['main', `M${x + 4} 16h8l5 8v20h-17v-20Z`] as const),
      ['main', 'M19 12L29 12L34 22L34 45L14 45L14 22Z'],
      ['second', 'M2 29L46 29L46 37L2 37Z'],
      ['trim', discPath(24, 33, 4.6)],
    ],
  },
  orb: {
    main: 'gold',
    second: 'black',
    shapes: [
      ['main', discPath(24, 24, 20)],
      ['second', 'M24 7C30 16 30 32 24 41C18 32 18 16 24 7Z'],
      ['light', 'M12 14C15 9 19 8 20 9C18 13 16 17 12 19Z'],
    ],
  },
  tablet: {
    main: 'iron',
    shapes: [['main', 'M12 3L36 3L46 14L46 34L36 45L12 45L2 34L2 14Z']],
  },
  slab: {
    main: 'iron',
    second: 'steel',
    shapes: [
      ['main', 'M3 28L3 37L20 46L46 27L46 17Z'],
      ['second', 'M3 28L29 8L46 17L20 37Z'],
      ['light', 'M13 27L29 14L32 16L16 29Z'],
    ],
  },
  gem: {
    main: 'purple',
    shapes: [
      ['main', 'M13 8L35 8L46 20L24 45L2 20Z'],
      ['light', 'M13 8L18 20L2 20ZM24 9L30 19L19 19Z'],
    ],
  },
  talisman: {
    main: 'paper',
    second: 'red',
    shapes: [
      ['main', 'M14 3L34 3L34 45L14 45Z'],
      [
        'second',
        'M18 9L30 9L30 12L25 12L25 16L30 16L30 27L25 27L25 31L29 35L27 39L21 39L19 35L23 31L23 27L18 27L18 16L23 16L23 12L18 12ZM21 19L21 24L27 24L27 19Z',
      ],
    ],
  },
  drum: {
    main: 'red',
    second: 'cloth',
    trim: 'gold',
    shapes: [
      ['main', 'M5 15L43 15C46 26 46 32 43 38C33 46 15 46 5 38C2 32 2 26 5 15Z'],
      ['second', 'M4 15A20 9 0 1 0 44 15A20 9 0 1 0 4 15Z'],
      ['trim', discPath(9, 29, 2.3)],
      ['trim', discPath(24, 33, 2.3)],
      ['trim', discPath(39, 29, 2.3)],
    ],
  },
  shield: {
    main: 'blue',
    second: 'steel',
    trim: 'gold',
    shapes: [
      ['second', 'M24 2L43 8C44 27 38 39 24 46C10 39 4 27 5 8Z'],
      ['main', 'M24 7L38 12C38 26 34 35 24 41C14 35 10 26 10 12Z'],
      ['trim', 'M24 12L27 20L35 21L29 26L31 34L24 29L17 34L19 26L13 21L21 20Z'],
    ],
  },
  horse: {
    main: 'leather',
    second: 'black',
    trim: 'gold',
    shapes: [
      ['second', 'M25 4C14 5 6 18 4 44L16 44C16 30 20 18 28 9Z'],
      ['main', 'M28 3L32 9C39 15 44 23 45 31C43 36 38 36 36 32L28 28C28 36 32 40 32 45L12 45C12 28 16 14 24 8Z'],
      ['trim', 'M27 16L41 24L40 27L25 20Z'],
      ['black', discPath(32, 17, 1.8)],
    ],
  },
  mask: {
    main: 'bone',
    second: 'red',
    trim: 'gold',
    shapes: [
      ['main', 'M6 8C18 3 30 3 42 8C43 26 37 42 24 46C11 42 5 26 6 8Z'],
      ['black', 'M11 19C15 16 20 17 22 21C17 24 13 23 11 19ZM37 19C33 16 28 17 26 21C31 24 35 23 37 19Z'],
      ['second', 'M18 33L30 33L24 39Z'],
      ['trim', 'M22 5L26 5L25 16L23 16Z'],
    ],
  },

  // Potions, scrolls, money and other goods.
  potion: {
    main: 'red',
    second: 'steel',
    trim: 'wood',
    shapes: [
      ['second', 'M19 8L29 8L29 18C41 23 42 45 24 45C6 45 7 23 19 18Z'],
      ['main', 'M11 28C17 31 31 25 37 28C39 38 34 43 24 43C14 43 9 38 11 28Z'],
      ['trim', 'M17 2L31 2L30 10L18 10Z'],
      ['light', 'M13 31C12 36 15 40 18 41C16 38 15 35 15 31Z'],
    ],
  },
  phial: {
    main: 'blue',
    second: 'steel',
    trim: 'gold',
    shapes: [
      ['second', 'M17 9L31 9L33 44L15 44Z'],
      ['main', 'M17 21L31 21L32 42L16 42Z'],
      ['trim', 'M18 3L30 3L31 11L17 11Z'],
      ['light', 'M19 24L21 24L21 38L18 38Z'],
    ],
  },
  gourd: {
    main: 'copper',
    second: 'red',
    trim: 'wood',
    shapes: [
      ['trim', 'M22 2L27 2L27 8L21 8Z'],
      ['main', 'M24 6C32 6 33 14 29 20C41 23 42 45 24 45C6 45 7 23 19 20C15 14 16 6 24 6Z'],
      ['second', 'M16 18L32 18L33 22L37 31L33 32L29 22L15 22Z'],
    ],
  },
  pill: {
    main: 'red',
    second: 'gold',
    shapes: [
      ['main', discPath(17, 20, 12)],
      ['second', discPath(33, 32, 11)],
      ['light', discPath(13, 15, 2.6)],
      ['light', discPath(30, 28, 2.2)],
    ],
  },
  meat: {
    main: 'red',
    second: 'bone',
    shapes: [
      ['second', 'M3 41L9 34L15 39L9 45C6 48 4 47 5 44C2 45 1 43 3 41Z'],
      ['main', 'M12 36C8 22 16 6 34 4C46 8 46 26 34 34C26 39 18 42 12 36Z'],
      ['bone', 'M31 10C38 9 41 15 37 20C33 23 28 14 31 10Z'],
    ],
  },
  herb: {
    main: 'green',
    second: 'red',
    shapes: [
      ['wood', 'M22 24L26 24L27 46L21 46Z'],
      ['main', 'M23 30C8 32 4 22 4 14C15 13 22 19 23 30ZM25 30C40 32 44 22 44 14C33 13 26 19 25 30Z'],
      ['main', 'M24 24C15 16 19 6 24 2C29 6 33 16 24 24Z'],
      ['second', discPath(24, 13, 3.4)],
    ],
  },
  scroll: {
    main: 'paper',
    second: 'red',
    trim: 'wood',
    shapes: [
      ['main', 'M10 9L38 9L38 39L10 39Z'],
      ['black', 'M15 17L33 17L33 19L15 19ZM15 23L30 23L30 25L15 25ZM15 29L33 29L33 31L15 31Z'],
      ['trim', 'M5 5L43 5L43 12L5 12ZM5 36L43 36L43 43L5 43Z'],
      ['second', 'M21 36L27 36L27 47L24 44L21 47Z'],
    ],
  },
  book: {
    main: 'blue',
    second: 'paper',
    trim: 'gold',
    shapes: [
      ['second', 'M10 8L42 8L42 43L10 43Z'],
      ['main', 'M6 4L38 4L38 39L6 39Z'],
      ['trim', 'M6 4L11 4L11 39L6 39Z'],
      ['paper', 'M18 9L32 9L32 26L18 26Z'],
      ['black', 'M21 12L29 12L29 14L26 14L26 18L29 18L29 20L26 20L26 24L24 24L24 20L21 20L21 18L24 18L24 14L21 14Z'],
    ],
  },
  ore: {
    main: 'iron',
    second: 'gold',
    shapes: [
      ['main', 'M5 33L13 14L24 7L38 12L45 28L38 42L14 43Z'],
      ['second', 'M15 20L22 15L24 22L18 26ZM29 27L37 23L38 32L31 35ZM17 33L24 31L25 37L19 39Z'],
    ],
  },
  ingot: {
    main: 'gold',
    shapes: [
      ['main', 'M3 21C10 19 11 25 16 26C21 18 27 18 32 26C37 25 38 19 45 21C44 34 39 42 24 42C9 42 4 34 3 21Z'],
      ['main', 'M14 24C14 12 34 12 34 24C28 30 20 30 14 24Z'],
    ],
  },
  coins: {
    main: 'gold',
    shapes: [
      ['main', `${discPath(30, 18, 13)}M26 14L26 22L34 22L34 14Z`],
      ['main', `${discPath(17, 30, 14)}M13 26L13 34L21 34L21 26Z`],
    ],
  },
  key: {
    main: 'gold',
    shapes: [
      ['main', ringPath(14, 14, 11, 5)],
      ['main', 'M20 17L46 41L43 45L39 42L36 45L32 42L34 38L17 22Z'],
    ],
  },
  horn: {
    main: 'bone',
    trim: 'gold',
    shapes: [
      ['main', 'M4 8C22 8 36 18 44 42L32 44C26 30 16 22 3 20Z'],
      ['trim', 'M2 6L9 6L9 22L2 22ZM30 40L45 37L46 43L31 46Z'],
    ],
  },
  gift: {
    main: 'red',
    second: 'gold',
    shapes: [
      ['main', 'M6 20L42 20L42 45L6 45Z'],
      ['main', 'M3 13L45 13L45 22L3 22Z'],
      ['second', 'M20 13L28 13L28 45L20 45Z'],
      ['second', 'M24 13C10 15 8 3 15 3C20 3 23 8 24 13C25 8 28 3 33 3C40 3 38 15 24 13Z'],
    ],
  },

  wood: {
    main: 'wood',
    second: 'cloth',
    shapes: [
      ['main', 'M12 26L42 26L42 42L12 42Z'],
      ['second', 'M12 25A7 9 0 1 0 12 43A7 9 0 1 0 12 25Z'],
      ['main', 'M18 8L46 8L46 24L18 24Z'],
      ['second', 'M18 7A7 9 0 1 0 18 25A7 9 0 1 0 18 7Z'],
    ],
  },

  // Signs of the interface.
  bag: {
    main: 'leather',
    second: 'gold',
    shapes: [
      ['main', 'M14 14C8 22 3 32 6 40C9 47 39 47 42 40C45 32 40 22 34 14Z'],
      ['main', 'M12 4L18 7L24 3L30 7L36 4L33 14L15 14Z'],
      ['second', 'M13 12L35 12L35 17L13 17Z'],
      ['second', `${discPath(24, 31, 7.5)}M21.500 28.500L21.500 33.500L26.500 33.500L26.500 28.500Z`],
    ],
  },
  figure: {
    main: 'red',
    second: 'skin',
    trim: 'black',
    shapes: [
      ['main', 'M5 46C5 32 13 27 24 27C35 27 43 32 43 46Z'],
      ['second', discPath(24, 17, 10)],
      ['trim', 'M13 18C10 4 22 1 27 3C37 4 38 12 35 18C32 12 24 14 21 10C18 15 15 14 13 18Z'],
    ],
  },
  pair: {
    main: 'red',
    second: 'blue',
    shapes: [
      ['second', 'M22 44C22 32 27 27 34 27C42 27 47 32 47 44Z'],
      ['skin', discPath(34, 19, 7.5)],
      ['main', 'M1 46C1 32 8 28 16 28C24 28 31 32 31 46Z'],
      ['skin', discPath(16, 18, 8.5)],
      ['black', 'M7 17C6 6 14 5 18 7C25 7 27 13 25 17C20 12 12 13 7 17ZM27 16C28 7 41 8 42 17C37 14 32 14 27 16Z'],
    ],
  },
  banner: {
    main: 'red',
    second: 'gold',
    trim: 'wood',
    shapes: [
      ['trim', 'M7 2L11 2L11 47L7 47Z'],
      ['main', 'M11 6L44 6L37 18L44 31L11 31Z'],
      ['second', 'M20 11L29 11L29 26L20 26ZM23 14L23 23L26 23L26 14Z'],
      ['second', discPath(9, 4, 3.4)],
    ],
  },
  menu: {
    main: 'gold',
    shapes: [7, 27].flatMap((y) => [7, 27].map((x) => ['main', `M${x} ${y}h14v14h-14Z`] as const)),
  },
  gear: {
    main: 'gold',
    second: 'iron',
    shapes: [
      [
        'main',
        'M20 2L28 2L29 8L34 10L39 6L44 12L40 17L42 21L47 22L47 29L41 30L39 35L42 40L36 45L31 41L27 43L26 47L19 47L18 42L13 40L8 43L3 37L7 32L6 28L1 27L1 20L7 19L9 14L6 9L12 4L17 8L20 7ZM24 15A9.500 9.500 0 1 0 24.010 15Z',
      ],
      ['second', ringPath(24, 24.5, 9.5, 5)],
    ],
  },
  letter: {
    main: 'paper',
    second: 'red',
    shapes: [
      ['main', 'M3 10L45 10L45 40L3 40Z'],
      ['cloth', 'M3 10L24 28L45 10Z'],
      ['second', discPath(24, 27, 5.2)],
    ],
  },
  scales: {
    main: 'gold',
    second: 'copper',
    shapes: [
      ['second', 'M22 6L26 6L26 40L34 44L14 44L22 40Z'],
      ['main', 'M5 10L43 10L43 14L5 14Z'],
      ['main', 'M2 28L16 28C15 36 3 36 2 28ZM32 28L46 28C45 36 33 36 32 28Z'],
      ['second', 'M8 14L10 14L16 28L14 28L9 17L4 28L2 28ZM38 14L40 14L46 28L44 28L39 17L34 28L32 28Z'],
    ],
  },
  stall: {
    main: 'red',
    second: 'cloth',
    trim: 'wood',
    shapes: [
      ['trim', 'M6 18L10 18L10 46L6 46ZM38 18L42 18L42 46L38 46ZM5 31L43 31L43 38L5 38Z'],
      ['main', 'M6 5L42 5L47 19L1 19Z'],
      ['second', 'M14 5L21 5L19 19L10 19ZM28 5L35 5L38 19L29 19Z'],
      ['gold', discPath(17, 28, 4)],
      ['jade', discPath(27, 28, 4)],
    ],
  },
  shop: {
    main: 'red',
    second: 'gold',
    trim: 'wood',
    shapes: [
      ['trim', 'M8 18L40 18L40 45L8 45Z'],
      ['main', 'M2 18C9 15 14 10 16 5L32 5C34 10 39 15 46 18L44 22L4 22Z'],
      ['second', 'M20 28L28 28L28 45L20 45Z'],
      ['second', 'M13 3L35 3L35 7L13 7Z'],
    ],
  },
  crown: {
    main: 'gold',
    second: 'red',
    shapes: [
      ['main', 'M4 13L14 23L24 6L34 23L44 13L40 41L8 41Z'],
      ['second', discPath(24, 31, 4)],
      ['jade', discPath(14, 32, 3)],
      ['jade', discPath(34, 32, 3)],
      ['main', discPath(24, 6, 3.4)],
    ],
  },
  trophy: {
    main: 'gold',
    second: 'wood',
    shapes: [
      [
        'main',
        'M4 8L44 8C44 20 38 25 31 25L29 33L19 33L17 25C10 25 4 20 4 8ZM9 12C9 17 12 20 15 21L13 12ZM39 12C39 17 36 20 33 21L35 12Z',
      ],
      ['main', 'M12 4L36 4L33 24C29 30 19 30 15 24Z'],
      ['second', 'M15 34L33 34L36 45L12 45Z'],
    ],
  },
  star: {
    main: 'gold',
    shapes: [['main', 'M24 2L30.500 16.500L46 18L34 28.500L38 44L24 35.500L10 44L14 28.500L2 18L17.500 16.500Z']],
  },
  heart: {
    main: 'red',
    shapes: [
      ['main', 'M24 44C6 30 2 20 4 12C7 2 20 3 24 13C28 3 41 2 44 12C46 20 42 30 24 44Z'],
      ['light', 'M9 13C11 8 16 8 18 11C14 11 11 13 10 18Z'],
    ],
  },
  skull: {
    main: 'bone',
    shapes: [
      ['main', 'M6 22C5 2 43 2 42 22C42 29 37 31 36 34L36 44L12 44L12 34C11 31 6 29 6 22Z'],
      [
        'black',
        'M11 21C12 16 21 17 20 24C18 28 11 28 11 21ZM37 21C36 16 27 17 28 24C30 28 37 28 37 21ZM24 27L27 33L21 33ZM17 37L19 37L19 44L17 44ZM23 37L25 37L25 44L23 44ZM29 37L31 37L31 44L29 44Z',
      ],
    ],
  },
  beast: {
    main: 'green',
    second: 'venom',
    shapes: [
      ['main', 'M4 6L15 12C21 9 27 9 33 12L44 6L41 24C41 36 33 45 24 45C15 45 7 36 7 24Z'],
      ['fire', 'M12 22L20 25C18 29 13 28 12 22ZM36 22L28 25C30 29 35 28 36 22Z'],
      ['bone', 'M15 34L33 34L30 41L28 36L24 40L20 36L18 41Z'],
    ],
  },
  eye: {
    main: 'bone',
    second: 'blue',
    shapes: [
      ['main', 'M1 24C9 10 39 10 47 24C39 38 9 38 1 24Z'],
      ['second', discPath(24, 24, 9)],
      ['black', discPath(24, 24, 4.4)],
      ['light', discPath(21, 20, 2)],
    ],
  },
  lens: {
    main: 'ice',
    second: 'gold',
    trim: 'wood',
    shapes: [
      ['trim', 'M29 33L33 29L46 41L42 46Z'],
      ['second', ringPath(19, 19, 17, 12)],
      ['main', discPath(19, 19, 12)],
    ],
  },
  lock: {
    main: 'gold',
    second: 'iron',
    shapes: [
      ['second', 'M11 24L11 15C11 0 37 0 37 15L37 24L31 24L31 15C31 7 17 7 17 15L17 24Z'],
      ['main', 'M6 21L42 21L42 45L6 45Z'],
      ['black', 'M21 29C21 25 27 25 27 29L26 33L27 39L21 39L22 33Z'],
    ],
  },
  open: {
    main: 'gold',
    second: 'iron',
    shapes: [
      ['second', 'M4 17C4 0 29 0 29 14L29 22L24 22L24 14C24 7 10 7 10 17Z'],
      ['main', 'M8 21L44 21L44 45L8 45Z'],
      ['black', 'M23 29C23 25 29 25 29 29L28 33L29 39L23 39L24 33Z'],
    ],
  },
  clock: {
    main: 'bone',
    second: 'gold',
    shapes: [
      ['second', discPath(24, 24, 22)],
      ['main', discPath(24, 24, 17)],
      ['black', 'M22.500 10L25.500 10L25.500 23L35 29L33 32L22.500 25.500Z'],
    ],
  },
  hand: {
    main: 'skin',
    second: 'red',
    shapes: [
      [
        'main',
        'M12 22L12 9C12 5 17 5 17 9L17 4C17 0 23 0 23 4L23 4C24 0 29 1 29 5L29 8C30 5 35 5 35 9L35 21L39 17C43 15 46 18 43 22L34 37L33 41L15 41L12 32Z',
      ],
      ['second', 'M12 39L36 39L36 47L12 47Z'],
    ],
  },
  route: {
    main: 'green',
    second: 'red',
    shapes: [
      ['main', 'M2 12L16 6L32 12L46 6L46 38L32 44L16 38L2 44Z'],
      ['paper', 'M9 34L14 30L17 33L23 27L28 30L33 21L36 23L29 35L23 31L18 37Z'],
      ['second', 'M35 8C43 8 43 16 35 24C27 16 27 8 35 8Z'],
    ],
  },
  flag: {
    main: 'red',
    second: 'wood',
    shapes: [
      ['second', 'M10 3L14 3L14 46L10 46Z'],
      ['main', 'M14 5L42 14L14 25Z'],
    ],
  },
  speech: {
    main: 'paper',
    second: 'red',
    shapes: [
      [
        'main',
        'M6 5L42 5C46 5 46 8 46 10L46 29C46 33 44 34 42 34L25 34L14 45L14 34L6 34C3 34 2 32 2 29L2 10C2 7 3 5 6 5Z',
      ],
      ['second', `${discPath(13, 20, 3)}${discPath(24, 20, 3)}${discPath(35, 20, 3)}`],
    ],
  },
  smile: {
    main: 'gold',
    second: 'black',
    shapes: [
      ['main', discPath(24, 24, 21)],
      ['second', `${discPath(16, 18, 3)}${discPath(32, 18, 3)}M11 27C17 36 31 36 37 27C35 42 13 42 11 27Z`],
    ],
  },
  chest: {
    main: 'wood',
    second: 'gold',
    shapes: [
      ['main', 'M4 20L44 20L44 43L4 43Z'],
      ['main', 'M4 20C4 8 9 5 14 5L34 5C39 5 44 8 44 20Z'],
      ['second', 'M3 18L45 18L45 23L3 23ZM10 5L15 5L15 43L10 43ZM33 5L38 5L38 43L33 43Z'],
      ['second', 'M19 16L29 16L29 30L19 30Z'],
      ['black', discPath(24, 23, 2.4)],
    ],
  },
  anvil: {
    main: 'iron',
    second: 'wood',
    shapes: [
      ['main', 'M2 10L46 10C45 19 37 21 31 22L31 29L38 36L10 36L17 29L17 22C10 21 4 17 2 10Z'],
      ['second', 'M9 36L39 36L42 46L6 46Z'],
    ],
  },
  castle: {
    main: 'cloth',
    second: 'red',
    shapes: [
      ['main', 'M6 20L42 20L42 45L6 45Z'],
      ['second', 'M2 21C9 18 11 14 12 10L36 10C37 14 39 18 46 21Z'],
      ['second', 'M16 10C19 8 20 6 20 3L28 3C28 6 29 8 32 10Z'],
      ['black', 'M18 45L18 33C18 26 30 26 30 33L30 45Z'],
    ],
  },
  plus: { main: 'gold', shapes: [['main', 'M18 4L30 4L30 18L44 18L44 30L30 30L30 44L18 44L18 30L4 30L4 18L18 18Z']] },
  minus: { main: 'gold', shapes: [['main', 'M4 18L44 18L44 30L4 30Z']] },
  cross: { main: 'gold', shapes: [['main', 'M12 4L24 16L36 4L44 12L32 24L44 36L36 44L24 32L12 44L4 36L16 24L4 12Z']] },
  tick: { main: 'gold', shapes: [['main', 'M3 25L11 17L20 26L38 5L46 13L20 43Z']] },
  up: { main: 'gold', shapes: [['main', 'M24 8L44 34L36 40L24 25L12 40L4 34Z']] },
  swap: {
    main: 'gold',
    shapes: [
      ['main', 'M3 15L31 15L31 6L46 19L31 32L31 23L3 23Z'],
      ['copper', 'M45 34L17 34L17 26L3 37L17 47L17 41L45 41Z'],
    ],
  },
  turn: {
    main: 'gold',
    shapes: [
      [
        'main',
        'M24 4C32 4 38 8 41 13L46 8L46 24L30 24L36 18C33 13 29 11 24 11C16 11 11 17 11 24C11 32 17 37 24 37C30 37 34 34 36 30L43 33C39 40 32 44 24 44C12 44 4 35 4 24C4 13 12 4 24 4Z',
      ],
    ],
  },
  pen: {
    main: 'bone',
    second: 'black',
    trim: 'gold',
    shapes: [
      ['main', 'M19 27C20 12 32 3 45 3C45 16 36 28 21 29Z'],
      ['trim', 'M6 42L30 14L32 16L9 44Z'],
      ['second', 'M3 46L7 38L11 42Z'],
    ],
  },
  signal: {
    main: 'gold',
    shapes: [
      ['main', discPath(24, 39, 5)],
      ['main', 'M14 31C19 25 29 25 34 31L38 27C31 18 17 18 10 27Z'],
      ['main', 'M6 22C15 12 33 12 42 22L46 18C34 5 14 5 2 18Z'],
    ],
  },

  // Skills.
  flame: {
    main: 'fire',
    second: 'light',
    shapes: [
      [
        'main',
        'M24 2C28 10 40 16 40 30C40 41 33 46 24 46C15 46 8 41 8 30C8 22 13 20 15 12C19 15 20 18 20 21C24 16 25 9 24 2Z',
      ],
      [
        'second',
        'M25 21C28 27 33 29 32 36C31 42 28 44 24 44C19 44 16 41 16 36C16 32 20 31 20 28C23 29 24 31 24 33C26 30 26 25 25 21Z',
      ],
    ],
  },
  fireball: {
    main: 'fire',
    second: 'light',
    shapes: [
      [
        'main',
        'M2 44C6 36 4 30 12 22C10 30 14 28 17 24C15 16 22 6 33 5C44 6 47 17 43 26C38 35 29 35 24 32C22 35 18 38 24 38C15 44 11 42 2 44Z',
      ],
      ['second', discPath(32, 17, 8)],
    ],
  },
  flames: {
    main: 'fire',
    second: 'light',
    shapes: [
      [
        'main',
        'M2 45C1 30 9 28 9 16C14 20 15 24 15 28C19 20 21 11 23 3C30 11 31 20 32 27C34 24 36 21 37 15C43 24 48 34 46 45Z',
      ],
      [
        'second',
        'M9 45C8 37 13 36 13 31C17 35 18 37 18 39C21 34 23 27 24 22C28 29 30 34 30 39C32 37 34 34 35 31C39 36 40 41 39 45Z',
      ],
    ],
  },
  meteor: {
    main: 'fire',
    second: 'iron',
    trim: 'light',
    shapes: [
      ['main', 'M46 2L24 32L18 34L17 22ZM30 1L10 20L5 23L8 12ZM47 20L35 40L29 44L30 33Z'],
      ['second', discPath(15, 33, 8.5)],
      ['second', discPath(5.5, 20, 4.5)],
      ['second', discPath(28, 42, 4.5)],
      ['trim', discPath(13, 30, 2)],
    ],
  },
  bolt: { main: 'light', shapes: [['main', 'M28 1L10 26L21 26L14 47L38 19L27 19L37 1Z']] },
  storm: {
    main: 'light',
    second: 'blue',
    shapes: [
      ['second', 'M10 22C0 21 1 10 10 10C12 1 27 0 30 8C39 5 45 12 41 17C48 21 43 26 38 25Z'],
      ['main', 'M14 21L7 33L12 33L9 46L21 29L16 29L21 21ZM32 21L26 32L31 32L28 44L40 28L35 28L39 21Z'],
    ],
  },
  ice: {
    main: 'ice',
    shapes: [
      [
        'main',
        'M21 2L27 2L27 12L33 7L36 11L28 19L28 21L37 17L39 11L43 13L42 19L47 20L46 24L39 24L36 24L46 29L44 34L34 29L29 27L28 29L36 37L33 41L27 36L27 46L21 46L21 36L15 41L12 37L20 29L19 27L14 29L4 34L2 29L12 24L9 24L2 24L1 20L6 19L5 13L9 11L11 17L20 21L20 19L12 11L15 7L21 12Z',
      ],
      ['light', discPath(24, 24, 4.4)],
    ],
  },
  shards: {
    main: 'ice',
    second: 'blue',
    shapes: [
      ['second', 'M3 46L12 17L20 46Z'],
      ['main', 'M13 46L26 3L35 46Z'],
      ['second', 'M28 46L39 20L46 46Z'],
      ['light', 'M25 12L27 10L28 40L24 42Z'],
    ],
  },
  wind: {
    main: 'ice',
    second: 'jade',
    shapes: [
      [
        'main',
        'M3 11C20 4 42 5 45 13C43 21 20 21 8 18C20 23 37 23 39 27C37 33 22 33 13 29C22 35 32 35 32 38C30 42 25 42 20 41C23 44 24 45 25 47C14 43 8 33 11 29C5 26 4 21 7 18C2 16 1 13 3 11ZM13 11C20 14 33 14 38 12C32 9 20 9 13 11Z',
      ],
    ],
  },
  heal: {
    main: 'green',
    second: 'light',
    shapes: [
      ['main', discPath(24, 24, 21)],
      ['second', 'M20 9L28 9L28 20L39 20L39 28L28 28L28 39L20 39L20 28L9 28L9 20L20 20Z'],
    ],
  },
  poison: {
    main: 'venom',
    second: 'black',
    shapes: [
      ['main', 'M24 2C32 14 40 22 40 31C40 41 33 46 24 46C15 46 8 41 8 31C8 22 16 14 24 2Z'],
      ['second', 'M14 31C14 22 34 22 34 31C34 35 31 35 31 38L17 38C17 35 14 35 14 31Z'],
      ['main', `${discPath(20, 31, 2.5)}${discPath(28, 31, 2.5)}`],
    ],
  },
  ward: {
    main: 'blue',
    second: 'light',
    trim: 'gold',
    shapes: [
      ['main', discPath(24, 24, 21)],
      ['second', 'M9 18C11 10 18 6 24 6C18 9 14 13 13 20Z'],
      ['trim', 'M24 11L35 16C35 26 31 33 24 38C17 33 13 26 13 16Z'],
    ],
  },
  slash: {
    main: 'light',
    second: 'red',
    shapes: [
      ['second', 'M2 40C22 40 38 26 43 2C48 28 32 48 2 40Z'],
      ['main', 'M4 38C24 37 37 25 42 7C43 26 30 42 4 38Z'],
    ],
  },
  crescent: {
    main: 'light',
    second: 'blue',
    shapes: [
      ['second', 'M4 8C2 36 22 48 46 38C28 40 12 30 10 6Z'],
      ['main', 'M12 3C14 22 26 33 46 32C34 40 8 34 12 3Z'],
    ],
  },
  thrust: {
    main: 'steel',
    second: 'light',
    trim: 'gold',
    shapes: [
      ['second', 'M2 46L12 22L14 28L40 6L26 32L32 34Z'],
      ['main', 'M14 30L42 2L44 4L18 35Z'],
      ['trim', 'M8 27L20 40L17 42L6 30Z'],
    ],
  },
  burst: {
    main: 'fire',
    second: 'light',
    shapes: [
      ['main', 'M24 1L29 13L39 5L36 17L47 19L37 26L45 37L32 34L30 47L23 36L12 45L14 32L1 30L13 23L5 11L18 14Z'],
      ['second', discPath(24, 24, 8.5)],
    ],
  },
  soul: {
    main: 'purple',
    second: 'light',
    shapes: [
      ['main', 'M12 46C6 34 8 26 8 20C8 9 15 3 24 3C33 3 40 9 40 20C40 26 42 34 36 46L31 40L27 46L24 40L20 46L17 40Z'],
      ['second', `${discPath(18, 20, 3.2)}${discPath(30, 20, 3.2)}`],
      ['black', 'M21 29C21 25 27 25 27 29C27 33 21 33 21 29Z'],
    ],
  },
  gate: {
    main: 'purple',
    second: 'light',
    trim: 'gold',
    shapes: [
      ['trim', 'M4 46L4 20C4 -3 44 -3 44 20L44 46L36 46L36 20C36 8 12 8 12 20L12 46Z'],
      ['main', 'M12 46L12 20C12 8 36 8 36 20L36 46Z'],
      ['second', 'M24 15C31 19 31 27 25 30C29 27 28 22 24 22C18 22 17 30 23 35C14 32 13 17 24 15Z'],
    ],
  },
} as const satisfies Record<string, SymbolDrawing>;
export type SymbolName = keyof typeof symbols;
