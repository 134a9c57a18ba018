import { Config } from '../../defs/config';
import type { TDropItem } from '../../defs/records/drop-item';
import { logFailure } from '../../items/messages';
import { ObjectRole } from '../../world/actors/object-role';
import { FILTER_COLUMN, itemCheck } from '../../world/ground/item-filter';
import { mapItems } from '../../world/ground/map-items';
import { isWalkable } from '../../world/map/cells';
import { distance, isSameCell } from '../../world/map/directions';
import { object_list } from '../../world/registry/object-list';
import { findlateobject } from '../../world/registry/targets';
import { addhalo } from '../fight/target-lock';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';

/** Whether the player wants an item and can stand on its cell. */
function canGet(item: TDropItem) {
  const { id, x, y, Name } = item;
  if (Config.g_cannotPick.has(id) || x === 0 || y === 0 || !isWalkable(item)) return false;
  // The player chooses separately what automatic hunting picks up: the column for it is called `prompt`.
  if (!itemCheck(Name, Config.autohookstate ? FILTER_COLUMN.prompt : FILTER_COLUMN.ispickup)) return false;
  return !object_list.some(({ is_die, grid }) => !is_die && isSameCell(grid, item));
}

/** Whether the player can carry more. A full bag is reported in the game log each time. */
function checkBagRoom({ m_Abil: { Weight = 0, MaxWeight = 0 } }: ObjectRole) {
  if (Config.g_BagItemsList.includes(null)) return Weight < MaxWeight;
  logFailure('背包已满');
  return false;
}

/** Finds the nearest item that the player can get. If several are equally near, the last of them. */
function findNearestItem(own: ObjectRole, range: number) {
  let nearest: { item: TDropItem; itemDistance: number } | null = null;
  for (const item of mapItems.DropItemList) {
    const itemDistance = Math.floor(distance(item, own.grid));
    if (itemDistance < range && itemDistance <= (nearest?.itemDistance ?? range) && canGet(item))
      nearest = { item, itemDistance };
  }
  return nearest;
}

/**
 * Walks to the nearest item on the ground. With `prefersMonster`, a monster that is as near is locked instead. Returns
 * whether the player did anything.
 */
export function getMapItem(range: number, prefersMonster: boolean) {
  const { own } = ObjectRole;
  if (own?.m_Abil.HP === undefined || Config.lockingID || !checkBagRoom(own)) return false;
  const found = findNearestItem(own, range);
  if (!found) return false;
  const mayFight = prefersMonster && !Config.GlobalCfglist.pickItemsFirst;
  const nearMonster = mayFight ? findlateobject(own.grid, found.itemDistance) : null;
  Fightmodule.leavefight();
  if (!nearMonster) {
    const hasStarted = Movemodule.start3move(own.grid, found.item);
    return hasStarted;
  }
  addhalo(nearMonster);
  Movemodule.stopmove();
  return true;
}
