import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { storage } from '../../engine/device/storage';
import { isRecord, parseJson } from '../../engine/json';
import { director } from '../../engine/tree/director';
import { worldView } from '../world-view';
import { audioManager, soundFormat } from './audio-manager';

/** Plays a sound once, in the format in use. */
export function playMusicFormat(path: string) {
  const name = path.split('.')[0];
  if (name) audioManager.playSound(`${name}.${soundFormat()}`);
}

type SoundField = { [K in keyof typeof Config]: (typeof Config)[K] extends string ? K : never }[keyof typeof Config];
type Table = ReadonlyMap<number, SoundField>;
const table = (rows: readonly (readonly [SoundField, readonly number[]])[]): Table =>
  new Map(rows.flatMap(([field, classes]) => classes.map((one) => [one, field] as const)));

/** Sounds of blows by weapon class. */
const HITS = table([
  ['s_hit_short', [6, 20]],
  ['s_hit_wooden', [1]],
  ['s_hit_sword', [2, 5, 9, 13, 14, 22]],
  ['s_hit_do', [4, 10, 15, 16, 17, 23]],
  ['s_hit_axe', [3, 7, 11]],
  ['s_hit_club', [24]],
  ['s_hit_long', [8, 12, 18, 21]],
]);
const SWORDS = [1, 2, 4, 5, 6, 9, 10, 13, 14, 15, 16, 17];
const STRUCK_ARMOR = table([
  ['s_struck_armor_sword', SWORDS],
  ['s_struck_armor_axe', [3, 7, 11]],
  ['s_struck_armor_longstick', [8, 12, 18]],
]);
const STRUCK_BODY = table([
  ['s_struck_body_sword', SWORDS],
  ['s_struck_body_axe', [3, 7, 11]],
  ['s_struck_body_longstick', [8, 12, 18]],
]);

const { HIT, POWERHIT, HIT43, LONGHIT, WIDEHIT, FIREHIT, CRSHIT, TWNHIT, HIT66 } = SM;
const PLAIN_HITS = new Set<number>([
  SM.THROW,
  HIT,
  HIT + 1,
  HIT + 2,
  POWERHIT,
  HIT43,
  LONGHIT,
  WIDEHIT,
  FIREHIT,
  CRSHIT,
  TWNHIT,
  HIT66,
]);

/** Blows with a sound of their own: of a man, of a woman. */
const SPECIAL_HITS = new Map<number, readonly [SoundField, SoundField]>([
  [SM.HIT101, ['s_cboZs1_start_m', 's_cboZs1_start_w']],
  [SM.HIT100, ['s_cboZs2_start', 's_cboZs2_start']],
  [SM.HIT102, ['s_cboZs3_start_m', 's_cboZs3_start_w']],
  [SM.HIT103, ['s_cboZs4_start', 's_cboZs4_start']],
  [SM.HIT60, ['s_60HIT', 's_60HIT']],
  [SM.HIT61, ['s_61HIT', 's_61HIT']],
  [SM.HIT62, ['s_61HIT', 's_61HIT']],
  [SM.SWORDHIT, ['s_hit_ZRJF_M', 's_hit_ZRJF_W']],
]);

/** The number of a weapon or dress is twice its class, plus 1 for women. */
const classOf = (number: number) => Math.floor(number / 2);
const ARMOR = 3;

function weaponSound(action: number, weapon: number, sex: number, dress: number): SoundField | undefined {
  const weaponClass = classOf(weapon);
  if (PLAIN_HITS.has(action)) return HITS.get(weaponClass) ?? 's_hit_fist';
  if (action !== SM.STRUCK) {
    const [ofMan, ofWoman] = SPECIAL_HITS.get(action) ?? [];
    return sex === 0 ? ofMan : ofWoman;
  }
  const isArmor = classOf(dress) === ARMOR;
  if (isArmor) return STRUCK_ARMOR.get(weaponClass) ?? 's_struck_armor_fist';
  return STRUCK_BODY.get(weaponClass) ?? 's_struck_body_fist';
}

/** The sound of a blow, or of being struck, by the numbers of weapon and dress. */
export function weaponAttackSound(action: number, weapon: number, sex: number, dress = 0) {
  const field = weaponSound(action, weapon, sex, dress);
  if (field) playMusicFormat(Config[field]);
}

const CLICKS = table([
  ['s_click_drug', [0]],
  ['s_click_weapon', [5, 6]],
  ['s_click_armor', [10, 11]],
  ['s_click_helmet', [15]],
  ['s_click_necklace', [19, 20, 21]],
  ['s_click_ring', [22, 23]],
  ['s_click_armring', [24, 26]],
]);

/** The sound of an item that is picked up or put down. */
export const clickSound = ({ StdMode }: { StdMode: number }) =>
  playMusicFormat(Config[CLICKS.get(StdMode) ?? 's_itmclick']);

/** The file that belongs to a number, as the start-up stored it. */
export interface NumberedSound {
  id: number | string;
  /** Name of the file. */
  type: number | string;
}

const isNumberedSound = (value: unknown): value is NumberedSound => isRecord(value) && 'id' in value && 'type' in value;

export function readNumberedSounds(): readonly NumberedSound[] {
  const stored = parseJson(storage.get('sound_json'));
  return Array.isArray(stored) ? stored.filter(isNumberedSound) : [];
}

let magicSounds: readonly NumberedSound[] = [];

/**
 * Path of a spell's sound. `part` is 0 if a man casts it, 1 if a woman does, and 2 when it strikes. The first call that
 * needs the stored list only reads it and returns `undefined`.
 */
export function playSound(magic: number, part = 2): string | undefined {
  const id = 10000 + 10 * magic + part;
  const isWanted = (sound: NumberedSound) => Number(sound.id) === id;
  const used: NumberedSound | undefined = Config.soundReUse.find(isWanted);
  if (used) return `wav/${used.type}`;
  if (magicSounds.length === 0) {
    magicSounds = readNumberedSounds();
    return undefined;
  }
  const found = magicSounds.find((sound) => isWanted(sound) && sound.type !== '');
  if (!found) return undefined;
  Config.soundReUse.push(found);
  return `wav/${found.type}`;
}

export const skillStartSound = (magic: number, part: number) => playSound(magic, part);
export const skillExplosionSound = (magic: number) => playSound(magic, 2);

function setStage(isShown: boolean) {
  const scene = Config.CurScene;
  Config.quorlForeground = isShown;
  audioManager.isStop = !isShown;
  if (director.sceneName === 'GameScene') scene?.handleQuorlMutiply?.(isShown ? 1 : 0);
  if (scene) scene.node.opacity = isShown ? 255 : 1;
}

/** Called when the host application goes to the background. */
export const setStageVolumeAndHide = () => setStage(false);

export function setStageVolumeAndShow() {
  setStage(true);
  if (director.sceneName === 'GameScene') worldView.redrawMap();
}
