import { refuse } from '../answers';
import { leaderName } from '../guild/guild';
import { disbandGuild, ownGuild } from '../guild/membership';
import type { WorldRequest } from '../world/request';
import { speechPage } from './pages';
import type { DialogNpc } from './townspeople';

const CONFIRMATION = '当真';

/** Ends a guild when its leader has confirmed it. */
export function askToDisband({ realm, character }: WorldRequest, talker: DialogNpc, confirmation: string) {
  const guild = ownGuild(realm, character);
  if (!guild || leaderName(guild) !== character.name)
    return character.send(speechPage(talker, '只有会长，才能来我这里撤下行会的旗号。'));
  if (!confirmation)
    return character.send(
      speechPage(talker, `撤了${guild.name}的旗，人便散了。你可想好了？`, [[CONFIRMATION, `@disband ${CONFIRMATION}`]]),
    );
  if (confirmation !== CONFIRMATION) refuse();
  disbandGuild(realm, guild);
  character.send(speechPage(talker, '旗我收下了。山水有相逢，大家好聚好散。'));
}
