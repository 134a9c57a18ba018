import { Config } from '../../defs/config';
import { e_DragItem_Type as Cell, OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { Button } from '../../engine/controls/button';
import type { Toggle } from '../../engine/controls/toggle';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { confirm, GameWindow } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { DragItem } from '../cells/drag-item';
import { hideItemCard, showItemCard, showUnderMouse, tapItem } from '../item-card';
import { moveItemToBackpack } from '../item-moves';
import { openStoreSlot } from '../net/requests';
import { placeBesideBag } from '../side-by-side';
import { warehouseLayout } from './warehouse-win.layout';

const PAGE_SIZE = 36;
const STORED = { from: OPEN_ITEMINFO_WIN_TYPE.STOREWIN } as const;

/** The player's warehouse, in pages. It closes when he leaves the NPC. */
export class WarehouseWin extends GameWindow {
  declare readonly itemContainer: Node;
  declare readonly batchStorage: Toggle;
  declare readonly lastNode: Button;
  declare readonly nextNode: Button;
  declare readonly page: Label;
  private cells: DragItem[] = [];
  private curPage = 0;

  /** All places, those that can still be bought among them. */
  private get itemNums() {
    return Config.g_StoreLimitCount > 0 ? Config.g_StoreLimitCount : Config.g_StoreMaxCount;
  }

  protected override onLoad() {
    this.listen('SHOW_STORE_ITEM_ICO', () => this.showWarehouseInfo());
    this.listen('CLOSEWAREHOUSE', () => this.close());
    this.listen('updateWareHouseItemByIndex', (index) => this.draw(Number(index) - this.curPage * PAGE_SIZE));
    this.cells = this.itemContainer.all(DragItem);
    for (const [place, { node }] of this.cells.entries()) {
      this.onPointer(node, 'touch-end', () => this.onTap(place));
      showUnderMouse(node, () => this.showCard(this.indexOf(place)));
    }
    this.showWarehouseInfo();
    placeBesideBag();
  }

  protected override onDestroy() {
    Config.g_fastaccess = false;
    hideItemCard();
  }

  // ---- cells

  showWarehouseInfo() {
    const pages = Math.max(1, Math.ceil(this.itemNums / PAGE_SIZE));
    this.curPage = Math.max(0, Math.min(this.curPage, pages - 1));
    for (const place of this.cells.keys()) this.draw(place);
    this.page.text = `${this.curPage + 1}/${pages}`;
    this.lastNode.interactable = this.curPage > 0;
    this.nextNode.interactable = this.curPage < pages - 1;
  }

  private indexOf(place: number) {
    return this.curPage * PAGE_SIZE + place;
  }

  private draw(place: number) {
    const cell = this.cells[place];
    if (!cell) return;
    const index = this.indexOf(place);
    cell.node.active = index < this.itemNums;
    const data = {
      itemsData: Config.g_StoreItemList,
      hasBgFrame: true,
      maxUnlockCount: Config.g_StoreMaxCount - 1,
      itemType: Cell.wareHouseItem,
    };
    cell.showItemUI(data, index);
  }

  private turn(pages: number) {
    this.curPage += pages;
    this.showWarehouseInfo();
  }
  onLastPage() {
    this.turn(-1);
  }
  onNextPage() {
    this.turn(1);
  }

  /** While this is on, a tap takes an item out of the warehouse at once, and a tap in the bag stores one. */
  onBatchStorage(isOn: boolean) {
    Config.g_fastaccess = isOn;
  }

  private showCard(index: number) {
    const item = Config.g_StoreItemList[index];
    if (item) showItemCard(item, STORED);
  }

  private onTap(place: number) {
    const index = this.indexOf(place);
    const item = Config.g_StoreItemList[index];
    if (item && Config.g_fastaccess) moveItemToBackpack(item, onShowTip);
    else if (item) tapItem(item, STORED);
    if (index >= Config.g_StoreMaxCount) confirm('是否开启格子？', () => send(openStoreSlot()));
  }
}

export const warehouseWin: WindowRow = {
  prefab: prefab('prefab/warehouse/warehouseBg', warehouseLayout, WarehouseWin),
};
