import { OBJECT_Type } from '../../defs/enums';
import { returnJobHandle } from '../../res/rules/names';
import type { ObjectRole } from '../../world/actors/object-role';
import { actorsInArrivalOrder } from '../../world/registry/object-list';
import { getPureName } from '../../world/registry/targets';
import { type FriendEntry, RelationManager } from './relation-manager';

/** `wRace` of actors that have the type `PLAYER` but aren't players, such as heroes. */
const NON_PLAYER_RACES = [1, 150];
const UNKNOWN_TEXT = '- -';

const playerActors = () => [...actorsInArrivalOrder()].filter(({ type }) => type === OBJECT_Type.PLAYER);

/** Lists the players nearby, without the player himself. */
export function getNearPlayerData(): FriendEntry[] {
  const entries: FriendEntry[] = [];
  for (const actor of playerActors()) {
    const look = actor.playerLook;
    const name = getPureName(actor);
    // `boLeader` marks players who aren't listed.
    if (!look || !name || actor.isMe || NON_PLAYER_RACES.includes(look.wRace) || look.boLeader) continue;
    const level = actor.getLevel();
    entries.push({
      name,
      level: level ? `${level}` : '',
      job: returnJobHandle(look.btJob),
      guild: UNKNOWN_TEXT,
      offlineDate: UNKNOWN_TEXT,
      online: true,
    });
  }
  return entries;
}

const NEARBY_PLAYERS = 0;

/** Lists the players who can be invited: players nearby, or friends who are not in the team yet. */
export function getTeamInviteListByType(kind: number): readonly FriendEntry[] {
  if (kind === NEARBY_PLAYERS) return getNearPlayerData();
  const team = new Set(RelationManager.teamGropList.map(({ name }) => name));
  return RelationManager.f_friendList.filter(({ name }) => !team.has(name));
}

/** Finds a nearby player by his full name, or else the first whose name contains the text. */
export function findNearbyPlayer(name: string): ObjectRole | undefined {
  const nearbyPlayers = playerActors();
  return (
    nearbyPlayers.find((player) => getPureName(player) === name) ??
    nearbyPlayers.find((player) => getPureName(player).includes(name))
  );
}
