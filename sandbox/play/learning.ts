import { refuse } from '../answers';
import { JOBS } from '../items/fitting';
import { kindNamed } from '../items/item';
import type { Character } from '../world/character';
import { faceOf, type Learned, learnedNews } from './skills';
import { skills } from './skills.data';

interface Reader {
  readonly job: number;
  readonly level: number;
  readonly skills: Learned[];
}

const taughtBy = (name: string) => skills.find(({ id }) => faceOf(id).name === name);

/** Why somebody cannot learn from a book; nothing when he can. */
export function whyUnread(reader: Reader, name: string): string | undefined {
  const skill = taughtBy(name);
  if (!skill) return `${name}里没有能学的技能。`;
  if (skill.job !== reader.job) return `${name}是${JOBS[skill.job]}学的。`;
  if (reader.skills.some(({ id }) => id === skill.id)) return `${name}已经学会了。`;
  const { DuraMax: least = 0 } = kindNamed(name);
  return reader.level >= least ? undefined : `学习${name}需要等级${least}。`;
}

/** Adds the skill that a book is named after, or refuses when it is not for its reader. */
export function study(reader: Reader, name: string): Learned {
  const skill = taughtBy(name);
  if (!skill || whyUnread(reader, name)) return refuse();
  const learned = { id: skill.id, level: 0, train: 0, key: 0 };
  reader.skills.push(learned);
  return learned;
}

export const readerOf = ({ role, parts }: Character): Reader => ({ ...role, skills: parts.play.skills });

export const learn = (character: Character, name: string) =>
  character.send(learnedNews(study(readerOf(character), name)));
