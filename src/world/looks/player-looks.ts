import { frameNames } from '../../res/rules/texts';
import { type FrameTable, type LayerFrames, LOOK_SIZE, type Look } from './frames';

/** Actions of players by `cur_state`, whose values stand in `actors/actor-fields.ts`. */
const ACTIONS = [
  'ActStand',
  'ActStand',
  'ActWalk',
  'ActRun',
  'ActRushLeft',
  'ActRushRight',
  'ActWarMode',
  'ActHit',
  'ActHeavyHit',
  'ActBigHit',
  'ActFireHitReady',
  'ActSpell',
  'ActSitdown',
  'ActStruck',
  'ActDie',
];

export const getstatenamebyplayer = (state: number) => ACTIONS[state] ?? 'ActStand';

/** Frames of one layer of a player. All layers use the same entry of the frame table, so they stay in step. */
export function playerFrames(
  table: FrameTable,
  look: Look | undefined,
  state: number,
  dir: number,
): LayerFrames | undefined {
  const action = table['HA']?.[getstatenamebyplayer(state)];
  if (!look || !action) return undefined;
  const first = look.base + action.start + dir * (action.frame + action.skip);
  return { file: look.file, ftime: action.ftime, frames: frameNames(first, action.frame) };
}

/** The lowest number of a range, its pack, and the number from which the looks in the pack are counted. */
type PackRange = readonly [from: number, pack: string, first: number];

const DRESSES: readonly PackRange[] = [
  [2006, 'hum4', 2006],
  [2000, 'hum3', 1962],
  [200, 'graphics/human/', 0],
  [160, 'hum3', 160],
  [130, 'hum2', 130],
  [0, 'hum', 0],
];

const WEAPONS: readonly PackRange[] = [
  [2078, 'weapon5', 2078],
  [2024, 'weapon4', 2024],
  [2000, 'weapon3', 1976],
  [1254, 'weapon3', 1254],
  [1100, 'graphics/weapon/', 0],
  [1024, 'weapon2', 1024],
  [200, 'graphics/weapon/', 0],
  [176, 'weapon3', 176],
  [130, 'weapon2', 130],
  [0, 'weapon', 0],
];

/** From 2100 on each hundred numbers have a pack of their own. */
const HUNDREDS = 2100;

/** `pairLook` is the index of the look in a pack under "graphics/": 0 for male, 1 for female. */
function findLook(ranges: readonly PackRange[], number: number, pairLook: number): Look {
  const [, pack, first] = ranges.find(([from]) => number >= from) ?? ['', '', 0];
  if (pack.startsWith('graphics/')) return { file: pack + Math.floor(number / 2), base: LOOK_SIZE * pairLook };
  return { file: pack, base: LOOK_SIZE * (number - first) };
}

export const rulebydress = (dress: number): Look =>
  dress >= HUNDREDS
    ? { file: `hum${Math.floor(dress / 100) - 16}`, base: LOOK_SIZE * (dress % 100) }
    : findLook(DRESSES, dress, dress % 2);

export const rulebyWeapon = (weapon: number, gender: number): Look =>
  weapon >= HUNDREDS
    ? { file: `weapon${Math.floor(weapon / 100) - 15}`, base: LOOK_SIZE * (weapon % 100) }
    : findLook(WEAPONS, weapon, gender);

/** The horse item that the own character wears. It decides what the rider looks like. */
export interface OwnHorse {
  Reserved: number;
  /** The own character's gender. */
  btGender: number;
}

/** The body of a rider. Only the own character's horse item is known; for other riders the dress decides. */
export function rulebydressforhores(dress: number, gender: number, ownHorse?: OwnHorse): Look {
  const file = 'l-humhorse';
  if (!ownHorse) {
    const isUndressed = Math.floor((dress - gender) / 2) === 0;
    return { file, base: LOOK_SIZE * (isUndressed ? gender : 2 + gender) };
  }
  const kind = ownHorse.Reserved % 10;
  const maleLook = kind === 0 ? 18 : 2 * (kind - 1);
  return { file, base: LOOK_SIZE * (ownHorse.btGender === 0 ? maleLook : maleLook + 1) };
}

/** Size of a male and a female look, which lie side by side. */
const PAIR_SIZE = 2 * LOOK_SIZE;

export function rulebyhair(hair: number, gender: number, horse: number): Look {
  const file = horse > 0 ? 'l-hairhorse' : 'hair2';
  if (hair >= 6) {
    const genderOffset = hair === 254 ? 0 : LOOK_SIZE * gender;
    return { file, base: 3600 + PAIR_SIZE * (hair - 6) + genderOffset };
  }
  if (hair >= 4 && horse <= 0) return { file, base: 3600 + PAIR_SIZE * (hair - 4) };
  if (gender !== 0 && gender !== 1) return { file, base: 0 };
  return { file, base: PAIR_SIZE * hair + LOOK_SIZE * gender };
}

/** A hat takes the place of the hair. */
export const rulebyhat = (hat: number, gender: number): Look =>
  hat < 8
    ? { file: 'hair2', base: 3600 + PAIR_SIZE * hat + LOOK_SIZE * gender }
    : { file: 'hair3', base: PAIR_SIZE * (hat - 8) + LOOK_SIZE * gender };

export const rulebyShield = (shield: number): Look | undefined =>
  shield < 1 ? undefined : { file: 's-shield', base: LOOK_SIZE * (shield - 1) };

export const rulebyhores = (horse: number): Look => ({ file: 'l-horse', base: LOOK_SIZE * (horse - 1) });

const WINGS = new Map([
  [242, 2400],
  [243, 3600],
  [244, 4800],
  [245, 7200],
]);

export function rulebywing(type: number, gender: number): Look {
  const base = WINGS.get(type);
  return base === undefined
    ? { file: 'humeffect', base: LOOK_SIZE * (type - 1) }
    : { file: 'humeffect2', base: base + LOOK_SIZE * gender };
}

/** In place of a pack's index: the pack "humeffect". */
const HUM_EFFECT = -9;

/** The effect of a dress; `paks` are the image packs that the server names. */
export function DreesEffect(paks: readonly string[], index: number, offset: number): Look | undefined {
  const signedIndex = index > 60000 ? index - 65536 : index;
  if (signedIndex === HUM_EFFECT) return { file: 'humeffect', base: 1200 * offset };
  const file = paks[signedIndex];
  return file ? { file, base: offset } : undefined;
}

/** @alias */
export const rulebyShieldEffect = DreesEffect;

const WEAPON_EFFECTS = new Map([
  [240, 0],
  [241, 1200],
  [242, 6000],
  [243, 8400],
  [244, 9600],
  [245, 10800],
  [246, 12600],
  [247, 13200],
]);

/** The effect of a weapon. If the server hasn't named its pack, the look has no file and nothing is drawn. */
export function rulebyweaponeeffect(
  paks: readonly string[],
  index: number,
  offset: number,
  gender: number,
): Look | undefined {
  if (paks.length === 0 || index < 0) return undefined;
  const base = WEAPON_EFFECTS.get(index);
  if (base !== undefined) return { file: 'humeffect2', base: base + LOOK_SIZE * gender };
  const file = paks[index];
  return file === undefined ? { file: '', base: 0 } : { file, base: offset + LOOK_SIZE * gender };
}
