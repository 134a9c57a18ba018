import { frameNames } from '../../res/rules/texts';
import { FRAMES_PER_LOOK, type FrameTable, type LayerFrames, type Look } from './frames';

/** Actions of players by `cur_state`, whose values stand in `actors/actor-fields.ts`. */
const ACTION_BY_STATE = [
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

/** Name of a player's action in the frame table. */
export const getstatenamebyplayer = (state: number) => ACTION_BY_STATE[state] ?? 'ActStand';

/** Key of the model for players in the frame table. */
const PLAYER_MODEL = 'HA';

/** Frames of one layer of a player. All layers use the same entry of the frame table, so they stay in step. */
export function playerLayerFrames(
  table: FrameTable,
  look: Look | undefined,
  state: number,
  dir: number,
): LayerFrames | undefined {
  const action = table[PLAYER_MODEL]?.[getstatenamebyplayer(state)];
  if (!look || !action) return undefined;
  const firstFrame = look.base + action.start + dir * (action.frame + action.skip);
  return { file: look.file, ftime: action.ftime, frames: frameNames(firstFrame, action.frame) };
}

/** The lowest number of a range, its pack, and the number from which the looks in the pack are counted. */
type PackRange = readonly [from: number, pack: string, first: number];

const DRESS_RANGES: readonly PackRange[] = [
  [2006, 'hum4', 2006],
  [2000, 'hum3', 1962],
  [200, 'graphics/human/', 0],
  [160, 'hum3', 160],
  [130, 'hum2', 130],
  [0, 'hum', 0],
];

const WEAPON_RANGES: readonly PackRange[] = [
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

/** From this number on, each hundred looks have a pack of their own. */
const PACK_PER_HUNDRED_FROM = 2100;

/**
 * The look of clothes or a weapon, from the pack whose range contains their number. Under "graphics/", each pair of
 * numbers has a pack with a look for men (`genderIndex` 0) and one for women (1).
 */
function findLook(ranges: readonly PackRange[], itemNumber: number, genderIndex: number): Look {
  const [, pack, firstNumber] = ranges.find(([from]) => itemNumber >= from) ?? ['', '', 0];
  if (pack.startsWith('graphics/'))
    return { file: pack + Math.floor(itemNumber / 2), base: FRAMES_PER_LOOK * genderIndex };
  return { file: pack, base: FRAMES_PER_LOOK * (itemNumber - firstNumber) };
}

/** The look of a player's clothes. Even numbers are for men, odd ones for women. From 2100 on, a pack has 100 looks. */
export const rulebydress = (dress: number): Look =>
  dress >= PACK_PER_HUNDRED_FROM
    ? { file: `hum${Math.floor(dress / 100) - 16}`, base: FRAMES_PER_LOOK * (dress % 100) }
    : findLook(DRESS_RANGES, dress, dress % 2);

/** The look of a player's weapon. From number 2100 on, which is the first of "weapon6", each pack has 100 looks. */
export const rulebyWeapon = (weapon: number, gender: number): Look =>
  weapon >= PACK_PER_HUNDRED_FROM
    ? { file: `weapon${Math.floor(weapon / 100) - 15}`, base: FRAMES_PER_LOOK * (weapon % 100) }
    : findLook(WEAPON_RANGES, weapon, gender);

/** The horse item that the own character wears. It decides what the rider looks like. */
export interface OwnHorse {
  /** The last digit tells the kind of horse. */
  Reserved: number;
  /** The own character's gender. */
  btGender: number;
}

/** The body of a rider. Only the own character's horse item is known; for other riders the dress decides. */
export function rulebydressforhores(dress: number, gender: number, ownHorse?: OwnHorse): Look {
  const file = 'l-humhorse';
  if (!ownHorse) {
    const isUndressed = Math.floor((dress - gender) / 2) === 0;
    return { file, base: FRAMES_PER_LOOK * (isUndressed ? gender : 2 + gender) };
  }
  // The last digit of `Reserved` is the kind of horse. Kind 0 follows kind 9 in the pack.
  const horseKind = ownHorse.Reserved % 10;
  const maleLookIndex = horseKind === 0 ? 18 : 2 * (horseKind - 1);
  return { file, base: FRAMES_PER_LOOK * (ownHorse.btGender === 0 ? maleLookIndex : maleLookIndex + 1) };
}

/** Frames of a male and a female look, which lie side by side. */
const FRAMES_PER_PAIR = 2 * FRAMES_PER_LOOK;
/** First frame of the hats and of later hairstyles in their pack. */
const HATS_BASE = 3600;
/** This hairstyle is the same for men and women. */
const UNISEX_HAIR = 254;

/** The look of a player's hair. The pictures of later hairstyles, from 6 on, lie in another place than the first. */
export function rulebyhair(hair: number, gender: number, horse: number): Look {
  const file = horse > 0 ? 'l-hairhorse' : 'hair2';
  if (hair >= 6) {
    const genderOffset = hair === UNISEX_HAIR ? 0 : FRAMES_PER_LOOK * gender;
    return { file, base: HATS_BASE + FRAMES_PER_PAIR * (hair - 6) + genderOffset };
  }
  // On foot, 4 and 5 look like the male 6 and 7.
  if (hair >= 4 && horse <= 0) return { file, base: HATS_BASE + FRAMES_PER_PAIR * (hair - 4) };
  if (gender !== 0 && gender !== 1) return { file, base: 0 };
  return { file, base: FRAMES_PER_PAIR * hair + FRAMES_PER_LOOK * gender };
}

/** Hats from this number on are in the pack "hair3", the others in "hair2". */
const FIRST_HAT_OF_HAIR3 = 8;

/** The look of a hat, which takes the place of the hair. */
export const rulebyhat = (hat: number, gender: number): Look =>
  hat < FIRST_HAT_OF_HAIR3
    ? { file: 'hair2', base: HATS_BASE + FRAMES_PER_PAIR * hat + FRAMES_PER_LOOK * gender }
    : { file: 'hair3', base: FRAMES_PER_PAIR * (hat - FIRST_HAT_OF_HAIR3) + FRAMES_PER_LOOK * gender };

/** The look of a shield. */
export const rulebyShield = (shield: number): Look | undefined =>
  shield < 1 ? undefined : { file: 's-shield', base: FRAMES_PER_LOOK * (shield - 1) };

/** The look of a horse. */
export const rulebyhores = (horse: number): Look => ({ file: 'l-horse', base: FRAMES_PER_LOOK * (horse - 1) });

/** First frames of the wings that are in the pack "humeffect2". */
const WING_BASES = new Map([
  [242, 2400],
  [243, 3600],
  [244, 4800],
  [245, 7200],
]);

/** The look of a player's wings. */
export function rulebywing(type: number, gender: number): Look {
  const base = WING_BASES.get(type);
  return base === undefined
    ? { file: 'humeffect', base: FRAMES_PER_LOOK * (type - 1) }
    : { file: 'humeffect2', base: base + FRAMES_PER_LOOK * gender };
}

/** In place of a pack's index: the pack "humeffect". */
const HUM_EFFECT_INDEX = -9;

/** The effect around a dress. `paks` are the image packs that the server names, `index` chooses one of them. */
export function DreesEffect(paks: readonly string[], index: number, offset: number): Look | undefined {
  // The highest numbers of 16 bits stand for negative ones.
  const signedIndex = index > 60000 ? index - 65536 : index;
  if (signedIndex === HUM_EFFECT_INDEX) return { file: 'humeffect', base: FRAMES_PER_PAIR * offset };
  const file = paks[signedIndex];
  return file ? { file, base: offset } : undefined;
}

/** @alias */
export const rulebyShieldEffect = DreesEffect;

/** First frames of the weapon effects that are in the pack "humeffect2". */
const WEAPON_EFFECT_BASES = new Map([
  [240, 0],
  [241, 1200],
  [242, 6000],
  [243, 8400],
  [244, 9600],
  [245, 10800],
  [246, 12600],
  [247, 13200],
]);

/**
 * The effect around a weapon, at picture `offset` of the pack that `index` chooses from those of the server, `paks`. If
 * the server hasn't named that pack, the look has no file and nothing is drawn.
 */
export function rulebyweaponeeffect(
  paks: readonly string[],
  index: number,
  offset: number,
  gender: number,
): Look | undefined {
  if (paks.length === 0 || index < 0) return undefined;
  const base = WEAPON_EFFECT_BASES.get(index);
  if (base !== undefined) return { file: 'humeffect2', base: base + FRAMES_PER_LOOK * gender };
  const file = paks[index];
  return file === undefined ? { file: '', base: 0 } : { file, base: offset + FRAMES_PER_LOOK * gender };
}
