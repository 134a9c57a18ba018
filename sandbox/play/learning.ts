import { refuse } from '../answers';
import { kindNamed } from '../items/item';
import type { Character } from '../world/character';
import { faceOf, type Learned, learnedNews } from './skills';
import { skills } from './skills.data';

interface Reader {
  readonly job: number;
  readonly level: number;
  readonly skills: Learned[];
}

/** Adds the skill that a book is named after, or refuses when it is not for its reader. */
export function study(reader: Reader, name: string): Learned {
  const skill = skills.find(({ id }) => faceOf(id).name === name) ?? refuse();
  const isKnown = reader.skills.some(({ id }) => id === skill.id);
  if (isKnown || skill.job !== reader.job || reader.level < (kindNamed(name).DuraMax ?? 0)) refuse();
  const learned = { id: skill.id, level: 0, train: 0, key: 0 };
  reader.skills.push(learned);
  return learned;
}

export function learn(character: Character, name: string) {
  const { role, parts } = character;
  character.send(learnedNews(study({ ...role, skills: parts.play.skills }, name)));
}
