import { guildOf, membersOf } from '../guild/guild';
import type { Actor } from '../world/actor';
import type { Character } from '../world/character';
import { playerNamed } from '../world/people';
import type { Realm } from '../world/realm';
import { teammates } from './team';

/** Who hears what somebody says to his own people, he himself among them. */
type Circle = (realm: Realm, speaker: Character) => readonly Actor[];

const guild: Circle = (realm, speaker) => {
  const own = guildOf(realm.shared.guilds, speaker.name);
  return own ? membersOf(own).flatMap(({ name }) => playerNamed(realm, name) ?? []) : [speaker];
};

export const circles = { team: (_realm, speaker) => teammates(speaker), guild } satisfies Record<string, Circle>;
