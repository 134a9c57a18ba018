import { Config } from '../../defs/config';
import type { TDropItem } from '../../defs/records/drop-item';
import { EventMgr } from '../../engine/event-bus';

/** In place of an item's id in `DELETE_MAP_ITEMS`: removes all items. Messages about a single item 0 are ignored. */
export const ALL_ITEMS_ID = 0;

/** Items on the current map in order of appearance. */
class MapItems {
  /** Items by id. */
  private readonly DropItemMap = new Map<number, TDropItem>();
  /** Null after a change, until the list is needed again. */
  private cachedList: readonly TDropItem[] | null = [];

  get DropItemList(): readonly TDropItem[] {
    this.cachedList ??= [...this.DropItemMap.values()];
    return this.cachedList;
  }

  /** Adds an item; returns false when it is known. */
  AddItemToMap(item: TDropItem): boolean {
    if (this.DropItemMap.has(item.id)) return false;
    this.DropItemMap.set(item.id, item);
    this.cachedList = null;
    EventMgr.raiseEvent('update_pick_item', item);
    return true;
  }

  /** Removes one item, or all without an id. */
  DelItemFromMap(id?: number) {
    if (id === undefined) this.DropItemMap.clear();
    else {
      this.DropItemMap.delete(id);
      Config.g_cannotPick.delete(id);
    }
    this.cachedList = null;
    EventMgr.raiseEvent('del_pick_item', id ?? null);
  }

  /** Removes all items when the player leaves the world. */
  ClearItem() {
    this.DelItemFromMap();
  }

  HasDropItemById(id: number): boolean {
    return this.DropItemMap.has(id);
  }
}

export const mapItems = new MapItems();
