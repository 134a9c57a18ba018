import { TClientDiySkillFileData } from '../../../../src/defs/records/diy-skill';
import { packs } from '../../../data/packs';
import type { FilmName } from '../../../data/skills';
import { part } from './effects';

const FRAME_TIME = 80;
const packOf = (pack: string) => packs.indexOf(pack) + 1;
/** How the client picks a film's direction: 2 among sixteen, 1 among eight, 0 not at all. */
const directions = new Map([
  [16, 2],
  [8, 1],
]);

const layer = (name: FilmName) => {
  const { start, frame, dirs } = part(name);
  return {
    Base: {
      btFileIndex: packOf('magic'),
      dwStartIndex: start,
      btCount: frame,
      btBlendMode: 1,
      wFrameTime: FRAME_TIME,
      btDirType: directions.get(dirs) ?? 0,
    },
  };
};

const levels = [0, 1, 2, 3, 4];

/** "json/DiySkill.tdm": a ball of shadow, the one skill that this server designed itself. */
export const ownSkills = () => {
  const record = TClientDiySkillFileData.write({
    wMagicId: 900,
    boCanLockTarget: 1,
    Bases: levels.map(() => ({ btIconFileIndex: packOf('magicon'), wIconImageIndex: 0 })),
    Effect: levels.map(() => ({ Action: layer('castSpirit'), Fly: layer('darkBall'), Exp: layer('darkBurst') })),
  });
  return new Uint8Array([1, 0, 0, 0, ...record]);
};
