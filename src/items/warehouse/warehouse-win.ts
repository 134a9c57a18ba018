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
import type { WindowDefinition } from '../../ui/windows';
import { arrangeBagWindows } from '../arrange-windows';
import { DragItem } from '../cells/drag-item';
import { type CardContext, hideItemCard, showItemCard, showOnHover, tapItem } from '../item-card';
import { moveItemToBackpack } from '../item-moves';
import { openStoreSlot } from '../net/requests';
import { warehouseLayout } from './warehouse-win.layout';

const SLOTS_PER_PAGE = 36;
const STORED_ITEM: CardContext = { source: OPEN_ITEMINFO_WIN_TYPE.STOREWIN };

/** The player's warehouse, in pages. It closes when he leaves the NPC. */
export class WarehouseWin extends GameWindow {
  declare readonly itemContainer: Node;
  declare readonly batchStorage: Toggle;
  /** The button for the previous page. */
  declare readonly lastNode: Button;
  declare readonly nextNode: Button;
  declare readonly page: Label;
  private cells: DragItem[] = [];
  private curPage = 0;

  /** Number of all slots, including those that can still be bought. */
  private get slotCount() {
    return Config.g_StoreLimitCount > 0 ? Config.g_StoreLimitCount : Config.g_StoreMaxCount;
  }

  protected override onLoad() {
    this.listen('SHOW_STORE_ITEM_ICO', () => this.showWarehouseInfo());
    this.listen('CLOSEWAREHOUSE', () => this.close());
    this.listen('updateWareHouseItemByIndex', (index) => this.drawCell(Number(index) - this.curPage * SLOTS_PER_PAGE));
    this.cells = this.itemContainer.findComponents(DragItem);
    for (const [cellIndex, { node }] of this.cells.entries()) {
      this.onPointer(node, 'touch-end', () => this.onTap(cellIndex));
      showOnHover(node, () => this.showCard(this.itemIndex(cellIndex)));
    }
    this.showWarehouseInfo();
    arrangeBagWindows();
  }

  protected override onDestroy() {
    // Without the warehouse, a tap in the bag stores nothing.
    Config.g_fastaccess = false;
    hideItemCard();
  }

  // ---- cells

  /** Redraws the present page and its number. */
  showWarehouseInfo() {
    const pageCount = Math.max(1, Math.ceil(this.slotCount / SLOTS_PER_PAGE));
    this.curPage = Math.max(0, Math.min(this.curPage, pageCount - 1));
    for (const cellIndex of this.cells.keys()) this.drawCell(cellIndex);
    this.page.text = `${this.curPage + 1}/${pageCount}`;
    this.lastNode.interactable = this.curPage > 0;
    this.nextNode.interactable = this.curPage < pageCount - 1;
  }

  /** Index in the warehouse of the item that a cell of the shown page holds. */
  private itemIndex(cellIndex: number) {
    return this.curPage * SLOTS_PER_PAGE + cellIndex;
  }

  private drawCell(cellIndex: number) {
    const cell = this.cells[cellIndex];
    if (!cell) return;
    const index = this.itemIndex(cellIndex);
    cell.node.active = index < this.slotCount;
    const data = {
      itemsData: Config.g_StoreItemList,
      hasBgFrame: true,
      // Index of the last slot that the player can use. Those after it are locked.
      maxUnlockCount: Config.g_StoreMaxCount - 1,
      itemType: Cell.wareHouseItem,
    };
    cell.showItemUI(data, index);
  }

  private turnPages(pageCount: number) {
    this.curPage += pageCount;
    this.showWarehouseInfo();
  }
  onLastPage() {
    this.turnPages(-1);
  }
  onNextPage() {
    this.turnPages(1);
  }

  /** While this is on, a tap takes an item out of the warehouse at once, and a tap in the bag stores one. */
  onBatchStorage(isOn: boolean) {
    Config.g_fastaccess = isOn;
  }

  private showCard(index: number) {
    const item = Config.g_StoreItemList[index];
    if (item) showItemCard(item, STORED_ITEM);
  }

  private onTap(cellIndex: number) {
    const index = this.itemIndex(cellIndex);
    const item = Config.g_StoreItemList[index];
    const isTakingOutByTap = Config.g_fastaccess;
    const isSlotForSale = index >= Config.g_StoreMaxCount;
    if (item && isTakingOutByTap) moveItemToBackpack(item, onShowTip);
    else if (item) tapItem(item, STORED_ITEM);
    if (isSlotForSale) confirm('是否开启格子？', () => send(openStoreSlot()));
  }
}

export const warehouseWin: WindowDefinition = {
  prefab: prefab('prefab/warehouse/warehouseBg', warehouseLayout, WarehouseWin),
};
