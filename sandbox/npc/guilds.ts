import { refuse } from '../answers';
import { leaderOf } from '../guild/guild';
import { disband, ownGuild } from '../guild/membership';
import type { Ask } from '../world/ask';
import { answer } from './pages';
import type { Talker } from './townspeople';

const SURE = '当真';

/** Ends a guild when its leader says so twice. */
export function endGuild({ realm, character }: Ask, talker: Talker, word: string) {
  const guild = ownGuild(realm, character);
  if (!guild || leaderOf(guild) !== character.name)
    return character.send(answer(talker, '只有会长，才能来我这里撤下行会的旗号。'));
  if (!word)
    return character.send(
      answer(talker, `撤了${guild.name}的旗，人便散了。你可想好了？`, [[SURE, `@disband ${SURE}`]]),
    );
  if (word !== SURE) refuse();
  disband(realm, guild);
  character.send(answer(talker, '旗我收下了。山水有相逢，大家好聚好散。'));
}
