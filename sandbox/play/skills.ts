import type { TClientMagic } from '../../src/defs/records/magic';
import type { RecordInput } from '../../src/defs/wire/record';
import type { Packet } from '../../src/net/message';
import { ownSkills } from '../data/own-skills';
import { skills as shown } from '../data/skills';
import { tell } from '../tell';
import { type Skill, skills } from './skills.data';

/** A skill as its character has it. Plain data, as it is kept in the file. */
export interface Learned {
  id: number;
  level: number;
  train: number;
  /** 49 to 56 on the skill pad, else 0. */
  key: number;
}

const FIRST_KEY = 49;
const PAD_KEYS = 8;
const HIGHEST = 3;
/** How often a skill must be used for the next level. */
const TRAINING = [50, 150, 400];

const byId = new Map(skills.map((skill) => [skill.id, skill]));
export const skillOf = (id: number): Skill | undefined => byId.get(id);

/** Name and effect number, which also picks the icon. */
export function faceOf(id: number): { name: string; effect: number } {
  const look = [...ownSkills, ...shown].find((skill) => skill.id === id);
  if (!look) throw new Error(`nothing is shown of skill ${id}`);
  return look;
}

/** Skills that can't be put on the skill pad. */
const isPassive = ({ does, id }: Skill) => does === 'nothing' || id === 12;

/** What a job knows from the start. */
export function freshSkills(job: number): Learned[] {
  let nextKey = FIRST_KEY;
  return skills
    .filter((skill) => skill.job === job && !skill.rare)
    .map((skill) => {
      const isOnPad = !isPassive(skill) && nextKey < FIRST_KEY + PAD_KEYS;
      const key = isOnPad ? nextKey : 0;
      if (isOnPad) nextKey++;
      return { id: skill.id, level: HIGHEST, train: 0, key };
    });
}

/** Adds what a job knows from the start and an older file lacks. */
export function completeSkills(job: number, known: readonly Learned[]): Learned[] {
  const missing = freshSkills(job).filter(({ id }) => !known.some((one) => one.id === id));
  return [...known.filter(({ id }) => skillOf(id)), ...missing.map((one) => ({ ...one, key: 0 }))];
}

/** Magic points that it costs at a level. Like the client, it rounds halves to an even number. */
export function costOf({ cost }: Skill, level: number): number {
  const raw = (cost / (HIGHEST + 1)) * (level + 1);
  const rounded = Math.round(raw);
  const isHalf = Math.abs(raw % 1) === 0.5;
  const isOdd = rounded % 2 !== 0;
  return isHalf && isOdd ? rounded - 1 : rounded;
}

export function skillRecord({ id, level, train, key }: Learned): RecordInput<typeof TClientMagic> {
  const skill = skillOf(id);
  const { name, effect } = faceOf(id);
  const { cost = 0, job = 0, rest = 0 } = skill ?? {};
  return {
    Def: {
      wMagicId: id,
      sMagicName: name,
      btEffect: effect,
      btJob: job,
      wSpell: cost,
      btTrainLv: HIGHEST,
      dwDelayTime: rest,
      MaxTrain: TRAINING,
    },
    Key: key,
    Level: level,
    CurTrain: train,
  };
}

export const learnedNews = (learned: Learned): Packet => tell('ADDMAGIC', { body: skillRecord(learned) });

/** Counts one use of a skill, which may raise its level. Returns the message about it. */
export function practise(learned: Learned, news: 'MAGIC_LVEXP' | 'HEROMAGIC_LVEXP' = 'MAGIC_LVEXP'): Packet {
  if (learned.level < HIGHEST) {
    learned.train++;
    if (learned.train >= (TRAINING[learned.level] ?? 0)) {
      learned.level++;
      learned.train = 0;
    }
  }
  return tell(news, { record: learned.id, param: learned.level, tag: learned.train });
}
