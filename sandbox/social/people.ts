import { guildOfMember, membersOf } from '../guild/guild';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { SimulatedPlayer } from '../world/simulated-players';
import type { Friend } from './acquaintance';

/** A player's character, or a simulated player. */
type PlayerActor = Character | SimulatedPlayer;

const isPlayerActor = (value: unknown): value is PlayerActor =>
  value instanceof Character || value instanceof SimulatedPlayer;

/** Finds somebody who is in the world now. */
export const findPlayerActor = (realm: Realm, name: string): PlayerActor | undefined =>
  [...realm.actors.values()].filter(isPlayerActor).find((person) => person.name === name);

const jobAndSexOf = (person: PlayerActor) => (person instanceof Character ? person.role : person.profile);

/** What the lists of friends, teams and the like tell about a player, also later when he has gone. */
export function friendRecord(actor: Actor): Friend {
  const { job, sex } = isPlayerActor(actor) ? jobAndSexOf(actor) : { job: 0, sex: 0 };
  return { name: actor.name, job, sex, level: actor.level, seen: Date.now() };
}

export const hasBlocked = (person: Actor, name: string): boolean =>
  person instanceof Character && person.savedData.social.blocked.some((blockedPlayer) => blockedPlayer.name === name);

/** Empty without a guild. */
export const guildNameOf = ({ shared }: Realm, name: string): string => guildOfMember(shared.guilds, name)?.name ?? '';

export function guildmateNames({ shared }: Realm, name: string): string[] {
  const guild = guildOfMember(shared.guilds, name);
  return guild ? membersOf(guild).map((member) => member.name) : [];
}
