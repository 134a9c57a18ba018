import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import { ObjectRole } from '../../world/actors/object-role';
import { mapItems } from '../../world/ground/map-items';
import { type Cell, distance } from '../../world/map/directions';
import { actorsInArrivalOrder } from '../../world/registry/object-list';
import { getPureName } from '../../world/registry/targets';

/** Actors are listed up to this distance from the player, items only if they are nearer than theirs. */
const ACTOR_RANGE_CELLS = 7;
const ITEM_RANGE_CELLS = 3;

/** Pictures for warrior, wizard and Taoist, in the folder `GameScene`. */
export const JOB_PICTURES = ['target_zs', 'target_fs', 'target_ds'];
/** Stands for the job of a player whose look hasn't arrived yet. No list has an entry for it. */
export const UNKNOWN_JOB = -1;
const UNKNOWN_HEALTH = 1;

export interface NearbyActor {
  /** Name. */
  readonly key: string;
  /** Id. */
  readonly value: number;
  /** Of players only. */
  readonly job?: number | null;
  /** Health in percent, or `UNKNOWN_HEALTH`. */
  readonly hpRate: number;
}

export interface NearbyItem {
  readonly key: string;
  readonly value: Cell;
  readonly color: string;
}

/** What the lists show of an actor. Only players have a job. */
function actorEntry(actor: ObjectRole): NearbyActor {
  const { HP = 0, MaxHP } = actor.m_Abil;
  const entry = {
    key: getPureName(actor),
    value: actor.id,
    hpRate: MaxHP ? Math.ceil((100 * HP) / MaxHP) : UNKNOWN_HEALTH,
  };
  return actor.type === OBJECT_Type.PLAYER ? { ...entry, job: actor.getJob() } : entry;
}

/** The living actors around the player; null while there is no own actor. */
export function nearbyActors() {
  const { own } = ObjectRole;
  if (!own) return null;
  const actors = [...actorsInArrivalOrder()].filter(
    (actor) =>
      actor.id !== Config.playerID &&
      !actor.is_die &&
      // The lists show the name.
      Boolean(actor.labels?.text) &&
      distance(actor.grid, own.grid) <= ACTOR_RANGE_CELLS,
  );
  const ofType = (type: OBJECT_Type) => actors.filter((actor) => actor.type === type).map(actorEntry);
  return { players: ofType(OBJECT_Type.PLAYER), monsters: ofType(OBJECT_Type.MONSTER) };
}

/** The items on the ground around the player; null while there is no own actor. */
export function nearbyItems(): NearbyItem[] | null {
  const { own } = ObjectRole;
  if (!own) return null;
  return mapItems.DropItemList.filter((item) => item.Name && distance(item, own.grid) < ITEM_RANGE_CELLS).map(
    ({ Name, x, y, Color }) => ({ key: Name, value: { x, y }, color: rgbCode.Get2RGB(Color) }),
  );
}
