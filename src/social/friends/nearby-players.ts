import { OBJECT_Type } from '../../defs/enums';
import { returnJobHandle } from '../../res/rules/names';
import type { ObjectRole } from '../../world/actors/object-role';
import { actorsAsTheyCame } from '../../world/registry/object-list';
import { getPureName } from '../../world/registry/targets';
import { type FriendEntry, RelationManager } from './relation-manager';

/** `wRace` of actors that have the type `PLAYER` but aren't players, such as heroes. */
const NO_PLAYERS = [1, 150];
const UNKNOWN = '- -';

const players = () => [...actorsAsTheyCame()].filter(({ type }) => type === OBJECT_Type.PLAYER);

export function getNearPlayerData(): FriendEntry[] {
  const entries: FriendEntry[] = [];
  for (const actor of players()) {
    const look = actor.humLook;
    const name = getPureName(actor);
    if (!look || !name || actor.isMe || NO_PLAYERS.includes(look.wRace) || look.boLeader) continue;
    const level = actor.getLevel();
    entries.push({
      name,
      level: level ? `${level}` : '',
      job: returnJobHandle(look.btJob),
      guild: UNKNOWN,
      offlineDate: UNKNOWN,
      online: true,
    });
  }
  return entries;
}

/** The players who can be invited: players nearby (kind 0), or friends who are not in the team yet. */
export function getTeamInviteListByType(kind: number): readonly FriendEntry[] {
  if (kind === 0) return getNearPlayerData();
  const team = new Set(RelationManager.teamGropList.map(({ name }) => name));
  return RelationManager.f_friendList.filter(({ name }) => !team.has(name));
}

/** Finds a nearby player by his full name, or else the first whose name contains the text. */
export function findPlayer(name: string): ObjectRole | undefined {
  const near = players();
  return near.find((one) => getPureName(one) === name) ?? near.find((one) => getPureName(one).includes(name));
}
