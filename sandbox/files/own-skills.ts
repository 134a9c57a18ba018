import { TClientDiySkillFileData } from '../../src/defs/records/diy-skill';
import { getEffectFrames } from '../art/world/magic/effects';
import { type OwnSkill, ownSkills } from '../data/own-skills';
import { packs } from '../data/packs';
import type { AnimationName } from '../data/skills';

const FRAME_MS = 80;
/** `type` of skills whose animation surrounds the fighter. */
const AROUND_FIGHTER = 2;
const CAST_ACTION = 1;
const STRIKE_ACTION = 2;
const packNumber = (pack: string) => packs.indexOf(pack) + 1;
/** The client's code for the directions of an animation: 1 for sixteen, 2 for eight, 0 for none. */
const directionCodes = new Map([
  [16, 1],
  [8, 2],
]);

/** The pictures of one part of a skill's animation, as the client's file of skills lists them; empty for no pictures. */
function animationLayer(name: AnimationName | undefined) {
  if (!name) return {};
  const { firstFrame, frameCount, directionCount } = getEffectFrames(name);
  const pictures = { btFileIndex: packNumber('magic'), dwStartIndex: firstFrame, btCount: frameCount };
  return {
    Base: { ...pictures, btBlendMode: 1, wFrameTime: FRAME_MS, btDirType: directionCodes.get(directionCount) ?? 0 },
  };
}

/** Levels of a skill. They all look the same. */
const SKILL_LEVELS = [0, 1, 2, 3, 4];

/** How the client shows a skill that this server designed itself. */
const ownSkillRecord = ({ id, type, effect, self, fly, hit }: OwnSkill) => ({
  wMagicId: id,
  btType: type,
  boCanLockTarget: 1,
  Bases: SKILL_LEVELS.map(() => ({
    btIconFileIndex: packNumber('magicon'),
    // As with all skills, the number of the icon is twice that of the effect.
    wIconImageIndex: 2 * effect,
    btUsesActionType: type === AROUND_FIGHTER ? STRIKE_ACTION : CAST_ACTION,
  })),
  Effect: SKILL_LEVELS.map(() => ({
    Action: animationLayer(self),
    Fly: animationLayer(fly),
    Exp: animationLayer(hit),
  })),
});

/** "json/DiySkill.tdm": the number of records, then the records. */
export const ownSkillFile = new Uint8Array([
  ...new Uint8Array(Uint32Array.of(ownSkills.length).buffer),
  ...TClientDiySkillFileData.writeMany(ownSkills.map(ownSkillRecord)),
]);
