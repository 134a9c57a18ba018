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

/** A field of `Config` that holds the path of a sound. */
type SoundField = { [K in keyof typeof Config]: (typeof Config)[K] extends string ? K : never }[keyof typeof Config];
type SoundTable = ReadonlyMap<number, SoundField>;
/** Maps each class to its sound. The rows give all classes of one sound. */
const createSoundTable = (rows: readonly (readonly [SoundField, readonly number[]])[]): SoundTable =>
  new Map(rows.flatMap(([field, classes]) => classes.map((itemClass) => [itemClass, field] as const)));

/** Sounds of blows by weapon class. */
const HIT_SOUNDS = createSoundTable([
  ['s_hit_short', [6, 20]],
  ['s_hit_wooden', [1]],
  ['s_hit_sword', [2, 5, 9, 13, 14, 22]],
  ['s_hit_do', [4, 10, 15, 16, 17, 23]],
  ['s_hit_axe', [3, 7, 11]],
  ['s_hit_club', [24]],
  ['s_hit_long', [8, 12, 18, 21]],
]);
const SWORD_CLASSES = [1, 2, 4, 5, 6, 9, 10, 13, 14, 15, 16, 17];
/** Sounds of an actor who is struck, by the class of his own weapon. Armour sounds different from other clothes. */
const STRUCK_ARMOR_SOUNDS = createSoundTable([
  ['s_struck_armor_sword', SWORD_CLASSES],
  ['s_struck_armor_axe', [3, 7, 11]],
  ['s_struck_armor_longstick', [8, 12, 18]],
]);
const STRUCK_BODY_SOUNDS = createSoundTable([
  ['s_struck_body_sword', SWORD_CLASSES],
  ['s_struck_body_axe', [3, 7, 11]],
  ['s_struck_body_longstick', [8, 12, 18]],
]);

const { HIT, POWERHIT, HIT43, LONGHIT, WIDEHIT, FIREHIT, CRSHIT, TWNHIT, HIT66 } = SM;
/** Blows that only sound of the weapon. */
const PLAIN_HIT_ACTIONS = new Set<number>([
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
const SPECIAL_HIT_SOUNDS = new Map<number, readonly [SoundField, SoundField]>([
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
const classOfNumber = (number: number) => Math.floor(number / 2);
const ARMOR_CLASS = 3;

/** The sound of a blow or of being struck; `undefined` if an action has none. `sex` is 0 for men. */
function chooseHitSound(action: number, weapon: number, sex: number, dress: number): SoundField | undefined {
  const weaponClass = classOfNumber(weapon);
  if (PLAIN_HIT_ACTIONS.has(action)) return HIT_SOUNDS.get(weaponClass) ?? 's_hit_fist';
  if (action !== SM.STRUCK) {
    const [ofMan, ofWoman] = SPECIAL_HIT_SOUNDS.get(action) ?? [];
    return sex === 0 ? ofMan : ofWoman;
  }
  const wearsArmor = classOfNumber(dress) === ARMOR_CLASS;
  if (wearsArmor) return STRUCK_ARMOR_SOUNDS.get(weaponClass) ?? 's_struck_armor_fist';
  return STRUCK_BODY_SOUNDS.get(weaponClass) ?? 's_struck_body_fist';
}

/** The sound of a blow, or of being struck, by the numbers of weapon and dress. */
export function weaponAttackSound(action: number, weapon: number, sex: number, dress = 0) {
  const field = chooseHitSound(action, weapon, sex, dress);
  if (field) playMusicFormat(Config[field]);
}

/** Sounds of items by their `StdMode`. */
const CLICK_SOUNDS = createSoundTable([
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
  playMusicFormat(Config[CLICK_SOUNDS.get(StdMode) ?? 's_itmclick']);

/** The file that belongs to a number, as the start-up stored it. */
export interface NumberedSound {
  id: number | string;
  /** Name of the file. */
  type: number | string;
}

const isNumberedSound = (value: unknown): value is NumberedSound => isRecord(value) && 'id' in value && 'type' in value;

/** Reads the stored list that gives each sound number its file. */
export function readNumberedSounds(): readonly NumberedSound[] {
  const stored = parseJson(storage.get('sound_json'));
  return Array.isArray(stored) ? stored.filter(isNumberedSound) : [];
}

const soundPath = ({ type: fileName }: NumberedSound) => `wav/${fileName}`;

let magicSounds: readonly NumberedSound[] = [];

/**
 * Returns the path of a spell's sound, without playing it. `part` is 0 if a man casts it, 1 if a woman does, and 2 when
 * it strikes. The first call that needs the stored list only reads it and returns `undefined`.
 */
export function playSound(magicId: number, part = 2): string | undefined {
  // Each spell has ten numbers of its own, from 10000 on.
  const id = 10000 + 10 * magicId + part;
  const hasId = (sound: NumberedSound) => Number(sound.id) === id;
  const usedBefore: NumberedSound | undefined = Config.soundReUse.find(hasId);
  if (usedBefore) return soundPath(usedBefore);
  if (magicSounds.length === 0) {
    magicSounds = readNumberedSounds();
    return undefined;
  }
  const storedSound = magicSounds.find((sound) => hasId(sound) && sound.type !== '');
  if (!storedSound) return undefined;
  Config.soundReUse.push(storedSound);
  return soundPath(storedSound);
}

/** Path of the sound of a cast. `part` is 0 for a man, 1 for a woman. */
export const skillStartSound = (magic: number, part: number) => playSound(magic, part);
/** Path of the sound of a spell that strikes. */
export const skillExplosionSound = (magic: number) => playSound(magic, 2);

/** Silences and hides the game while the host application is in the background, or brings it back. */
function setGameVisible(isVisible: boolean) {
  const scene = Config.CurScene;
  Config.quorlForeground = isVisible;
  audioManager.isStop = !isVisible;
  // Shows or hides the map and the interface.
  if (director.sceneName === 'GameScene') scene?.handleQuorlMutiply?.(isVisible ? 1 : 0);
  if (scene) scene.node.opacity = isVisible ? 255 : 1;
}

/** Called when the host application goes to the background. */
export const setStageVolumeAndHide = () => setGameVisible(false);

/** Called when the host application returns to the foreground. */
export function setStageVolumeAndShow() {
  setGameVisible(true);
  if (director.sceneName === 'GameScene') worldView.redrawMap();
}
