import { longInParamTag } from '../../src/net/words';
import { bonusNews } from '../character/growth-news';
import { tell } from '../tell';
import { Character } from '../world/character';
import type { Fighter } from '../world/fighter';
import { ability } from './ability';
import { expFor } from './strength';

export function gainExperience(character: Character, won: number) {
  const { parts, role } = character;
  parts.play.exp += won;
  character.send(tell('WINEXP', { record: parts.play.exp, ...longInParamTag(won) }));
  if (parts.play.exp < expFor(role.level)) return;
  while (parts.play.exp >= expFor(role.level)) {
    parts.play.exp -= expFor(role.level);
    role.level++;
  }
  character.grow();
  character.send(
    tell('LEVELUP', { record: character.id }),
    ability(character),
    character.health(),
    bonusNews(character),
  );
}

/** Whoever kills learns from it. The name of the player who did, if it was one. */
export function rewardKill(killer: Fighter | undefined, level: number): string | undefined {
  const winner = killer?.master;
  if (!(winner instanceof Character)) return undefined;
  gainExperience(winner, 10 * level);
  return winner.name;
}
