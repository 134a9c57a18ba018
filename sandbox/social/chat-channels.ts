import { guildOfMember, membersOf } from '../guild/guild';
import type { Actor } from '../world/actor';
import type { Realm } from '../world/realm';
import { teams } from './team';

/** Who receives a line to the speaker's team or guild, himself included; nobody when he has none. */
export const channelReceivers = {
  team: (_realm: Realm, speaker: Actor): readonly Actor[] => teams.get(speaker)?.members ?? [],
  guild(realm: Realm, speaker: Actor): readonly Actor[] {
    const guild = guildOfMember(realm.shared.guilds, speaker.name);
    const names = new Set(guild && membersOf(guild).map(({ name }) => name));
    return [...realm.actors.values()].filter(({ name }) => names.has(name));
  },
} as const;
