import { guildOf, membersOf } from '../guild/guild';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { Stroller } from '../world/travellers';
import type { Friend } from './acquaintance';

/** A player's character, or a simulated player. */
type Person = Character | Stroller;

const isPerson = (one: unknown): one is Person => one instanceof Character || one instanceof Stroller;

/** Finds somebody who is in the world now. */
export const personNamed = (realm: Realm, name: string): Person | undefined =>
  [...realm.actors.values()].filter(isPerson).find((person) => person.name === name);

const natureOf = (person: Person) => (person instanceof Character ? person.role : person.traveller);

export function profileOf(person: Actor): Friend {
  const { job, sex } = isPerson(person) ? natureOf(person) : { job: 0, sex: 0 };
  return { name: person.name, job, sex, level: person.level, seen: Date.now() };
}

export const hasBlocked = (person: Actor, name: string): boolean =>
  person instanceof Character && person.parts.social.blocked.some((one) => one.name === name);

/** Empty without a guild. */
export const guildName = ({ shared }: Realm, name: string): string => guildOf(shared.guilds, name)?.name ?? '';

export function guildmates({ shared }: Realm, name: string): string[] {
  const guild = guildOf(shared.guilds, name);
  return guild ? membersOf(guild).map((member) => member.name) : [];
}
