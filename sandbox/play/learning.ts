import { refuse } from '../answers';
import { JOB_NAMES } from '../items/fitting';
import { kindByName } from '../items/item';
import type { Character } from '../world/character';
import { type LearnedSkill, nameAndEffectOf, skillLearnedMessage } from './skills';
import { skills } from './skills.data';

interface BookReader {
  readonly job: number;
  readonly level: number;
  readonly skills: LearnedSkill[];
}

const skillTaughtBy = (bookName: string) => skills.find(({ id }) => nameAndEffectOf(id).name === bookName);

/** Why somebody cannot learn from a book; nothing when he can. */
export function whyCannotLearn(reader: BookReader, bookName: string): string | undefined {
  const skill = skillTaughtBy(bookName);
  if (!skill) return `${bookName}里没有能学的技能。`;
  if (skill.job !== reader.job) return `${bookName}是${JOB_NAMES[skill.job]}学的。`;
  if (reader.skills.some(({ id }) => id === skill.id)) return `${bookName}已经学会了。`;
  const { DuraMax: requiredLevel = 0 } = kindByName(bookName);
  return reader.level >= requiredLevel ? undefined : `学习${bookName}需要等级${requiredLevel}。`;
}

/** Adds the skill that a book is named after, or refuses when it is not for its reader. */
export function learnFromBook(reader: BookReader, bookName: string): LearnedSkill {
  const skill = skillTaughtBy(bookName);
  if (!skill || whyCannotLearn(reader, bookName)) return refuse();
  const learnedSkill = { id: skill.id, level: 0, train: 0, key: 0 };
  reader.skills.push(learnedSkill);
  return learnedSkill;
}

export const readerOf = ({ role, savedData }: Character): BookReader => ({ ...role, skills: savedData.play.skills });

export const learnSkill = (character: Character, bookName: string) =>
  character.send(skillLearnedMessage(learnFromBook(readerOf(character), bookName)));
