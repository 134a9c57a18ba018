import { toParamAndTag } from '../../src/net/words';
import { bonusPointsMessage } from '../character/growth-messages';
import { serverPacket } from '../server-packet';
import { nearbyTeammates } from '../social/teams';
import { Character } from '../world/character';
import { applyStatsAndHeal } from '../world/equipped-fighter';
import type { Fighter } from '../world/fighter';
import { abilityMessage } from './ability';
import { expForLevel } from './stats';

export function gainExperience(character: Character, amount: number) {
  const { savedData, realm, role } = character;
  savedData.play.exp += amount;
  character.send(serverPacket('WINEXP', { record: savedData.play.exp, ...toParamAndTag(amount) }));
  if (savedData.play.exp < expForLevel(role.level)) return;
  while (savedData.play.exp >= expForLevel(role.level)) {
    savedData.play.exp -= expForLevel(role.level);
    role.level++;
  }
  applyStatsAndHeal(character);
  realm.broadcast(character, serverPacket('LEVELUP', { record: character.id }), character.healthMessage());
  character.send(abilityMessage(character), bonusPointsMessage(character));
}

const EXP_PER_MONSTER_LEVEL = 10;
/** Share by which each further member of a team raises the experience for a kill. */
const TEAMMATE_BONUS = 0.2;

/** Gives experience for a kill to the killer and his team. Returns the name of the player whose kill it was, if any. */
export function shareExperience(killer: Fighter | undefined, level: number): string | undefined {
  const player = killer?.master;
  if (!(player instanceof Character)) return undefined;
  const team = nearbyTeammates(player);
  const share = Math.ceil((EXP_PER_MONSTER_LEVEL * level * (1 + TEAMMATE_BONUS * (team.length - 1))) / team.length);
  for (const member of team) {
    gainExperience(member, share);
    member.hero?.gainExperience(share);
  }
  return player.name;
}
