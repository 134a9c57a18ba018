import { TClientDiySkillFileData } from '../../src/defs/records/diy-skill';
import { filmPictures } from '../art/world/magic/effects';
import { type OwnSkill, ownSkills } from '../data/own-skills';
import { packs } from '../data/packs';
import type { FilmName } from '../data/skills';

const FRAME_TIME = 80;
const CASTS = 1;
const STRIKES = 2;
const packOf = (pack: string) => packs.indexOf(pack) + 1;
/** The client's code for the directions of an animation: 1 for sixteen, 2 for eight, 0 for none. */
const directions = new Map([
  [16, 1],
  [8, 2],
]);

function layer(name: FilmName | undefined) {
  if (!name) return {};
  const { start, frame, dirs } = filmPictures(name);
  const pictures = { btFileIndex: packOf('magic'), dwStartIndex: start, btCount: frame };
  return { Base: { ...pictures, btBlendMode: 1, wFrameTime: FRAME_TIME, btDirType: directions.get(dirs) ?? 0 } };
}

/** Levels of a skill. They all look the same. */
const levels = [0, 1, 2, 3, 4];

const record = ({ id, type, effect, self, fly, hit }: OwnSkill) => ({
  wMagicId: id,
  btType: type,
  boCanLockTarget: 1,
  Bases: levels.map(() => ({
    btIconFileIndex: packOf('magicon'),
    wIconImageIndex: 2 * effect,
    btUsesActionType: type === 2 ? STRIKES : CASTS,
  })),
  Effect: levels.map(() => ({ Action: layer(self), Fly: layer(fly), Exp: layer(hit) })),
});

/** "json/DiySkill.tdm": the number of records, then the records. */
export const ownSkillFile = new Uint8Array([
  ...new Uint8Array(Uint32Array.of(ownSkills.length).buffer),
  ...TClientDiySkillFileData.writeMany(ownSkills.map(record)),
]);
