import { longInParamTag } from '../../src/net/words';
import { bonusNews } from '../character/growth-news';
import { teammatesNear } from '../social/teams';
import { tell } from '../tell';
import { Character } from '../world/character';
import type { Fighter } from '../world/fighter';
import { measureAndHeal } from '../world/person';
import { ability } from './ability';
import { expFor } from './strength';

export function gainExperience(character: Character, won: number) {
  const { parts, realm, role } = character;
  parts.play.exp += won;
  character.send(tell('WINEXP', { record: parts.play.exp, ...longInParamTag(won) }));
  if (parts.play.exp < expFor(role.level)) return;
  while (parts.play.exp >= expFor(role.level)) {
    parts.play.exp -= expFor(role.level);
    role.level++;
  }
  measureAndHeal(character);
  realm.tellAll(character, tell('LEVELUP', { record: character.id }), character.health());
  character.send(ability(character), bonusNews(character));
}

/** Share by which each further member of a team raises the experience for a kill. */
const COMPANY = 0.2;

/** Gives experience for a kill to the killer and his team. Returns the name of the player whose kill it was, if any. */
export function rewardKill(killer: Fighter | undefined, level: number): string | undefined {
  const winner = killer?.master;
  if (!(winner instanceof Character)) return undefined;
  const team = teammatesNear(winner);
  const share = Math.ceil((10 * level * (1 + COMPANY * (team.length - 1))) / team.length);
  for (const member of team) {
    gainExperience(member, share);
    member.hero?.gain(share);
  }
  return winner.name;
}
