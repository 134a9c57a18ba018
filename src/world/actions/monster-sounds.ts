import { Config } from '../../defs/config';
import { type NumberedSound, playMusicFormat, readNumberedSounds } from '../../res/sounds';

/** The table of the last start; empty until a monster first makes itself heard. */
let sounds: readonly NumberedSound[] = [];

/** Names that stand in no row, so that they are searched for once. */
const silent = new Set<string>();

/** Plays a file that the sound table knows. A name also goes for one that it is a part of. */
export function soundReUseCheck(name: string) {
  const holds = ({ type }: NumberedSound) => `${type}`.includes(name);
  if (Config.soundReUse.some(holds)) return playMusicFormat(`wav/${name}`);
  if (silent.has(name)) return;
  if (sounds.length === 0) sounds = readNumberedSounds();
  const found = sounds.find(holds);
  if (!found) {
    if (sounds.length > 0) silent.add(name);
    return;
  }
  Config.soundReUse.push(found);
  playMusicFormat(`wav/${name}`);
}

/** What a monster is heard for. */
export const CRY = { stand: 1, attack: 2, struck: 4, death: 5 } as const;

const SILENT = [0, 71, 253, 260, 261];
const QUIET_WHEN = new Map<number, readonly number[]>([
  [37, [CRY.stand, CRY.attack, CRY.struck]],
  [72, [CRY.stand]],
]);

/** False for those that keep quiet then. */
export function cry(appearance: number, what: number) {
  if (SILENT.includes(appearance) || QUIET_WHEN.get(appearance)?.includes(what)) return false;
  soundReUseCheck(`${10 * appearance + 200}-${what}.wav`);
  return true;
}
