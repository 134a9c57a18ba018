import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { arrangeBagWindows } from '../../items/arrange-windows';
import { itemCells } from '../../items/cells/item-cells';
import { hideItemCard, showItemCard, showOnHover, tapItem } from '../../items/item-card';
import { emptyItemList } from '../../items/lists/item-list';
import { QueryHeroBagItems } from '../../items/net/requests';
import { getItemType } from '../../items/rules/slots';
import { send } from '../../net/send';
import { GameWindow, text, textButton, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { HeroBagItem, heroBagItem } from './hero-bag-item';

/** Number of cells that a hero's bag can have at most. */
const MAX_CELLS = 48;

const heroBagLayout = windowFrame('HeroBagWin', { title: '英雄包裹', size: [460, 436] }, [
  itemCells('ScrollView', 8, 6, [0, 8], { prefab: heroBagItem }),
  text('count', -206, -180, {}, { anchor: [0, 0.5], bind: 'count' }),
  textButton('refreshBtn', '刷新', [168, -180], 'onClickRefresh', 76),
]);

/** The bag of the hero. */
export class HeroBagWin extends GameWindow {
  declare readonly ScrollView: Node;
  declare readonly count: Label;
  private cells: HeroBagItem[] = [];

  /** Prepares the cells of the hero's bag, and keeps them up to date. */
  protected override onLoad() {
    this.listen('Show_HeroBag_Item_ico', () => this.HeroBag_Refresh());
    if (Config.g_HeroBagItemsList.length === 0) Config.g_HeroBagItemsList = emptyItemList(MAX_CELLS);
    this.cells = this.ScrollView.findComponents(HeroBagItem);
    for (const [index, { node }] of this.cells.entries()) {
      this.onPointer(node, 'touch-end', () => this.itemClick(index, tapItem));
      showOnHover(node, () => this.itemClick(index, showItemCard));
    }
    this.HeroBag_Refresh();
    // Items can be moved between this bag and other open windows, so they stand side by side.
    arrangeBagWindows();
  }

  protected override onDestroy() {
    hideItemCard();
  }

  /** Shows the items. Cells that the hero doesn't have yet look locked. */
  private HeroBag_Refresh() {
    const { g_HeroBagItemsList: items, g_HeroBagNum: cellCount } = Config;
    for (const [index, cell] of this.cells.entries()) {
      const isLocked = index >= cellCount;
      cell.show(items[index] ?? null, isLocked);
    }
    this.count.text = cellCount > 0 ? `${items.filter((item) => item !== null).length}/${cellCount}` : '';
  }

  /** Selects a cell, and shows the card of its item. */
  private itemClick(index: number, showCard: typeof tapItem | typeof showItemCard) {
    // The player no longer replaces a potion of the main screen.
    Config.g_DrugButNumber = -1;
    Config.g_nBagIdx = index;
    const item = Config.g_HeroBagItemsList[index];
    if (item) showCard(item, { source: OPEN_ITEMINFO_WIN_TYPE.HERO, targetSlot: getItemType(item.s) });
    else hideItemCard();
  }

  onClickRefresh() {
    send(QueryHeroBagItems());
  }
}

export const heroBagWin: WindowDefinition = { prefab: prefab('prefab/HeroBagWin', heroBagLayout, HeroBagWin) };
