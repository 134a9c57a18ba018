import { Config } from '../../defs/config';
import type { TDropItem } from '../../defs/records/drop-item';
import { logFailure } from '../../items/messages';
import { ObjectRole } from '../../world/actors/object-role';
import { ITEM, itemCheck } from '../../world/ground/item-filter';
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
  if (!itemCheck(Name, Config.autohookstate ? ITEM.prompt : ITEM.ispickup)) return false;
  return !object_list.some(({ is_die, grid }) => !is_die && isSameCell(grid, item));
}

/** Whether the player can carry more. A full bag is reported in the game log each time. */
function hasRoom({ m_Abil: { Weight = 0, MaxWeight = 0 } }: ObjectRole) {
  if (Config.g_BagItemsList.includes(null)) return Weight < MaxWeight;
  logFailure('背包已满');
  return false;
}

/** The nearest item that the player can get. If several are equally near, the last of them. */
function nearest(own: ObjectRole, range: number) {
  let best: { item: TDropItem; away: number } | null = null;
  for (const item of mapItems.DropItemList) {
    const away = Math.floor(distance(item, own.grid));
    if (away < range && away <= (best?.away ?? range) && canGet(item)) best = { item, away };
  }
  return best;
}

/**
 * Walks to the nearest item on the ground. With `monsterFirst`, a monster that is as near is locked instead. Returns
 * whether the player did anything.
 */
export function getMapItem(range: number, monsterFirst: boolean) {
  const { own } = ObjectRole;
  if (own?.m_Abil.HP === undefined || Config.lockingID || !hasRoom(own)) return false;
  const found = nearest(own, range);
  if (!found) return false;
  const mayFight = monsterFirst && !Config.GlobalCfglist.pickItemsFirst;
  const nearMonster = mayFight ? findlateobject(own.grid, found.away) : null;
  Fightmodule.leavefight();
  if (!nearMonster) {
    const hasSetOut = Movemodule.start3move(own.grid, found.item);
    return hasSetOut;
  }
  addhalo(nearMonster);
  Movemodule.stopmove();
  return true;
}
