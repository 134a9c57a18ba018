import type { TClientMagic } from '../../src/defs/records/magic';
import type { RecordInput } from '../../src/defs/wire/record';
import type { Packet } from '../../src/net/message';
import { ownSkills } from '../data/own-skills';
import { skillAnimations } from '../data/skills';
import { serverPacket } from '../server-packet';
import { SKILL } from './skill-ids';
import { type Skill, skills } from './skills.data';

/** A skill as its character has it. Plain data, as it is kept in the file. */
export interface LearnedSkill {
  id: number;
  level: number;
  train: number;
  /** 49 to 56 on the skill pad, else 0. */
  key: number;
}

const FIRST_PAD_KEY = 49;
const PAD_KEY_COUNT = 8;
const MAX_SKILL_LEVEL = 3;
/** How often a skill must be used for the next level. */
const USES_PER_LEVEL = [50, 150, 400];

const skillById = new Map(skills.map((skill) => [skill.id, skill]));
export const skillOf = (id: number): Skill | undefined => skillById.get(id);

/** A skill's name, and the number of its effect: by it the client finds the animation and the icon. */
export function nameAndEffectOf(id: number): { name: string; effect: number } {
  const skill = [...ownSkills, ...skillAnimations].find((candidate) => candidate.id === id);
  if (!skill) throw new Error(`nothing is shown of skill ${id}`);
  return skill;
}

/** Skills that can't be put on the skill pad. */
const isPassive = ({ effectType, id }: Skill) => effectType === 'nothing' || id === SKILL.thrust;

/** The skills that a character of this job has from the start, fully trained. The first ones lie on the skill pad. */
export function freshSkills(job: number): LearnedSkill[] {
  let nextKey = FIRST_PAD_KEY;
  return skills
    .filter((skill) => skill.job === job && !skill.needsBook)
    .map((skill) => {
      const isOnPad = !isPassive(skill) && nextKey < FIRST_PAD_KEY + PAD_KEY_COUNT;
      const key = isOnPad ? nextKey : 0;
      if (isOnPad) nextKey++;
      return { id: skill.id, level: MAX_SKILL_LEVEL, train: 0, key };
    });
}

/** Adds skills that a job has from the start but an older file lacks, and drops those that no longer exist. */
export function addMissingSkills(job: number, learnedSkills: readonly LearnedSkill[]): LearnedSkill[] {
  const missing = freshSkills(job).filter(({ id }) => !learnedSkills.some((skill) => skill.id === id));
  // They aren't put on the skill pad, where their keys may be taken.
  return [...learnedSkills.filter(({ id }) => skillOf(id)), ...missing.map((skill) => ({ ...skill, key: 0 }))];
}

/** Magic points that it costs at a level. Like the client, it rounds halves to an even number. */
export function mpCostOf({ cost }: Skill, level: number): number {
  const exactCost = (cost / (MAX_SKILL_LEVEL + 1)) * (level + 1);
  const rounded = Math.round(exactCost);
  const isHalf = Math.abs(exactCost % 1) === 0.5;
  const isOdd = rounded % 2 !== 0;
  return isHalf && isOdd ? rounded - 1 : rounded;
}

/** A skill in the client's list of what a player, his hero or his general has learned. */
export function skillRecord({ id, level, train, key }: LearnedSkill): RecordInput<typeof TClientMagic> {
  const skill = skillOf(id);
  const { name, effect } = nameAndEffectOf(id);
  const { cost = 0, job = 0, cooldownMs = 0 } = skill ?? {};
  return {
    Def: {
      wMagicId: id,
      sMagicName: name,
      btEffect: effect,
      btJob: job,
      wSpell: cost,
      btTrainLv: MAX_SKILL_LEVEL,
      dwDelayTime: cooldownMs,
      MaxTrain: USES_PER_LEVEL,
    },
    Key: key,
    Level: level,
    CurTrain: train,
  };
}

export const skillLearnedMessage = (learnedSkill: LearnedSkill): Packet =>
  serverPacket('ADDMAGIC', { body: skillRecord(learnedSkill) });

/** Counts one use of a skill, which may raise its level. Returns the message about it. */
export function trainSkill(
  learnedSkill: LearnedSkill,
  messageName: 'MAGIC_LVEXP' | 'HEROMAGIC_LVEXP' = 'MAGIC_LVEXP',
): Packet {
  if (learnedSkill.level < MAX_SKILL_LEVEL) {
    learnedSkill.train++;
    if (learnedSkill.train >= (USES_PER_LEVEL[learnedSkill.level] ?? 0)) {
      learnedSkill.level++;
      learnedSkill.train = 0;
    }
  }
  return serverPacket(messageName, { record: learnedSkill.id, param: learnedSkill.level, tag: learnedSkill.train });
}
