import { Config } from '../../defs/config';
import { type NumberedSound, playMusicFormat, readNumberedSounds } from '../../res/sound/sounds';

/** Sound table, read when the first monster sound is needed. */
let soundTable: readonly NumberedSound[] = [];

/** Names without a row in the table, so that each is searched only once. */
const namesWithoutSound = new Set<string>();

/** Plays a sound file if the sound table has a row whose name contains `name`. `soundReUse` keeps the rows found. */
export function soundReUseCheck(name: string) {
  const matches = ({ type }: NumberedSound) => `${type}`.includes(name);
  if (Config.soundReUse.some(matches)) return playMusicFormat(`wav/${name}`);
  if (namesWithoutSound.has(name)) return;
  if (soundTable.length === 0) soundTable = readNumberedSounds();
  const tableRow = soundTable.find(matches);
  if (!tableRow) {
    if (soundTable.length > 0) namesWithoutSound.add(name);
    return;
  }
  Config.soundReUse.push(tableRow);
  playMusicFormat(`wav/${name}`);
}

/** Monster sounds by the number in their file name. */
export const MONSTER_SOUND = { stand: 1, attack: 2, struck: 4, death: 5 } as const;

/** Monsters without any sound. */
const SILENT_APPEARANCES = [0, 71, 253, 260, 261];
/** Monsters that lack some of the sounds. */
const MISSING_SOUNDS = new Map<number, readonly number[]>([
  [37, [MONSTER_SOUND.stand, MONSTER_SOUND.attack, MONSTER_SOUND.struck]],
  [72, [MONSTER_SOUND.stand]],
]);

/** Plays a monster's `sound`, one of `MONSTER_SOUND`. Returns false for appearances that have none. */
export function playSoundOfAppearance(appearance: number, sound: number) {
  if (SILENT_APPEARANCES.includes(appearance) || MISSING_SOUNDS.get(appearance)?.includes(sound)) return false;
  soundReUseCheck(`${10 * appearance + 200}-${sound}.wav`);
  return true;
}
