import { refuse } from '../answers';
import { kindNamed } from '../items/item';
import type { Character } from '../world/character';
import { faceOf, learnedNews } from './skills';
import { skills } from './skills.data';

/** Learns the skill that a book is named after. */
export function learn(character: Character, name: string) {
  const { role, parts } = character;
  const skill = skills.find(({ id }) => faceOf(id).name === name) ?? refuse();
  const isKnown = parts.play.skills.some(({ id }) => id === skill.id);
  if (isKnown || skill.job !== role.job || role.level < (kindNamed(name).DuraMax ?? 0)) refuse();
  const learned = { id: skill.id, level: 0, train: 0, key: 0 };
  parts.play.skills.push(learned);
  character.send(learnedNews(learned));
}
