import { Config } from '../../defs/config';
import { type NumberedSound, playMusicFormat, readNumberedSounds } from '../../res/sound/sounds';

/** Sound table, read when the first monster sound is needed. */
let sounds: readonly NumberedSound[] = [];

/** Names without a row in the table, so that each is searched only once. */
const silent = new Set<string>();

/** Plays a sound file if the sound table has a row whose name contains `name`. */
export function soundReUseCheck(name: string) {
  const matches = ({ type }: NumberedSound) => `${type}`.includes(name);
  if (Config.soundReUse.some(matches)) return playMusicFormat(`wav/${name}`);
  if (silent.has(name)) return;
  if (sounds.length === 0) sounds = readNumberedSounds();
  const found = sounds.find(matches);
  if (!found) {
    if (sounds.length > 0) silent.add(name);
    return;
  }
  Config.soundReUse.push(found);
  playMusicFormat(`wav/${name}`);
}

/** Monster sounds by the number in their file name. */
export const CRY = { stand: 1, attack: 2, struck: 4, death: 5 } as const;

const SILENT = [0, 71, 253, 260, 261];
const QUIET_WHEN = new Map<number, readonly number[]>([
  [37, [CRY.stand, CRY.attack, CRY.struck]],
  [72, [CRY.stand]],
]);

/** Plays a monster's sound; returns false for appearances that have none. */
export function cry(appearance: number, what: number) {
  if (SILENT.includes(appearance) || QUIET_WHEN.get(appearance)?.includes(what)) return false;
  soundReUseCheck(`${10 * appearance + 200}-${what}.wav`);
  return true;
}
