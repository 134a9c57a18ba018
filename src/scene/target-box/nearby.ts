import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import { ObjectRole } from '../../world/actors/object-role';
import { mapItems } from '../../world/ground/map-items';
import { type Cell, distance } from '../../world/map/directions';
import { actorsAsTheyCame } from '../../world/registry/object-list';
import { getPureName } from '../../world/registry/targets';

/** Cells around the player that the lists reach. */
const ACTORS_REACH = 7;
const ITEMS_REACH = 3;

/** Pictures for warrior, wizard and Taoist, in the folder `GameScene`. */
export const JOB_PICTURES = ['target_zs', 'target_fs', 'target_ds'];

export interface NearbyActor {
  /** Name. */
  readonly key: string;
  /** Id. */
  readonly value: number;
  /** Of players only. */
  readonly job?: number | null;
  /** Health in percent; 1 while nothing is known of it. */
  readonly hpRate: number;
}

export interface NearbyItem {
  readonly key: string;
  readonly value: Cell;
  readonly color: string;
}

function entryOf(actor: ObjectRole): NearbyActor {
  const { HP = 0, MaxHP } = actor.m_Abil;
  const entry = { key: getPureName(actor), value: actor.id, hpRate: MaxHP ? Math.ceil((100 * HP) / MaxHP) : 1 };
  return actor.type === OBJECT_Type.PLAYER ? { ...entry, job: actor.getJob() } : entry;
}

/** The living actors around the player; null while there is no own actor. */
export function nearbyActors() {
  const { own } = ObjectRole;
  if (!own) return null;
  const near = [...actorsAsTheyCame()].filter(
    (actor) =>
      actor.id !== Config.playerID &&
      !actor.is_die &&
      Boolean(actor.labels?.text) &&
      distance(actor.grid, own.grid) <= ACTORS_REACH,
  );
  const ofType = (type: OBJECT_Type) => near.filter((actor) => actor.type === type).map(entryOf);
  return { players: ofType(OBJECT_Type.PLAYER), monsters: ofType(OBJECT_Type.MONSTER) };
}

/** The items on the ground around the player; null while there is no own actor. */
export function nearbyItems(): NearbyItem[] | null {
  const { own } = ObjectRole;
  if (!own) return null;
  return mapItems.DropItemList.filter((item) => item.Name && distance(item, own.grid) < ITEMS_REACH).map(
    ({ Name, x, y, Color }) => ({ key: Name, value: { x, y }, color: rgbCode.Get2RGB(Color) }),
  );
}
