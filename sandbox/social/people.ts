import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { Stroller } from '../world/travellers';
import type { Friend } from './acquaintance';

/** Whoever players take for one of them. */
type Person = Character | Stroller;

const isPerson = (one: unknown): one is Person => one instanceof Character || one instanceof Stroller;

export const playersIn = (realm: Realm): Character[] =>
  [...realm.watchers].filter((watcher): watcher is Character => watcher instanceof Character);

/** Somebody who is in the world. */
export const personNamed = (realm: Realm, name: string): Person | undefined =>
  [...realm.actors.values()].filter(isPerson).find((person) => person.name === name);

const natureOf = (person: Person) => (person instanceof Character ? person.role : person.traveller);

export function describe(person: Actor): Friend {
  const { job, sex } = isPerson(person) ? natureOf(person) : { job: 0, sex: 0 };
  return { name: person.name, job, sex, level: person.level, seen: Date.now() };
}

export const hasBlocked = (person: Actor, name: string): boolean =>
  person instanceof Character && person.parts.social.blocked.some((one) => one.name === name);

const guildOf = (realm: Realm, name: string) =>
  realm.shared.guilds.find(({ titles }) => titles.some(({ members }) => members.some((one) => one.name === name)));

/** Empty without a guild. */
export const guildName = (realm: Realm, name: string): string => guildOf(realm, name)?.name ?? '';

export const guildmates = (realm: Realm, name: string): string[] =>
  guildOf(realm, name)?.titles.flatMap(({ members }) => members.map((one) => one.name)) ?? [];
