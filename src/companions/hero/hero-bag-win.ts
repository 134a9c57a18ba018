import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { itemCells } from '../../items/cells/item-cells';
import { hideItemCard, showItemCard, showUnderMouse, tapItem } from '../../items/item-card';
import { emptyPlaces } from '../../items/lists/item-list';
import { QueryHeroBagItems } from '../../items/net/requests';
import { getItemType } from '../../items/rules/slots';
import { placeBesideBag } from '../../items/side-by-side';
import { send } from '../../net/send';
import { GameWindow, text, window, wordButton } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { HeroBagItem, heroBagItem } from './hero-bag-item';

const PLACES = 48;

const heroBagLayout = window('HeroBagWin', { title: '英雄包裹', size: [460, 436] }, [
  itemCells('ScrollView', 8, 6, [0, 8], { prefab: heroBagItem }),
  text('count', -206, -180, {}, { anchor: [0, 0.5], bind: 'count' }),
  wordButton('refreshBtn', '刷新', [168, -180], 'onClickRefresh', 76),
]);

/** What the hero carries. */
export class HeroBagWin extends GameWindow {
  declare readonly ScrollView: Node;
  declare readonly count: Label;
  private cells: HeroBagItem[] = [];

  protected override onLoad() {
    this.listen('Show_HeroBag_Item_ico', () => this.HeroBag_Refresh());
    if (Config.g_HeroBagItemsList.length === 0) Config.g_HeroBagItemsList = emptyPlaces(PLACES);
    this.cells = this.ScrollView.all(HeroBagItem);
    for (const [index, { node }] of this.cells.entries()) {
      this.onPointer(node, 'touch-end', () => this.itemClick(index, tapItem));
      showUnderMouse(node, () => this.itemClick(index, showItemCard));
    }
    this.HeroBag_Refresh();
    placeBesideBag();
  }

  protected override onDestroy() {
    hideItemCard();
  }

  private HeroBag_Refresh() {
    const { g_HeroBagItemsList: items, g_HeroBagNum: places } = Config;
    for (const [index, cell] of this.cells.entries()) {
      const isLocked = index >= places;
      cell.show(items[index] ?? null, isLocked);
    }
    this.count.text = places > 0 ? `${items.filter((item) => item !== null).length}/${places}` : '';
  }

  private itemClick(index: number, showCard: typeof tapItem | typeof showItemCard) {
    Config.g_DrugButNumber = -1;
    Config.g_nBagIdx = index;
    const item = Config.g_HeroBagItemsList[index];
    if (item) showCard(item, { from: OPEN_ITEMINFO_WIN_TYPE.HERO, slot: getItemType(item.s) });
    else hideItemCard();
  }

  onClickRefresh() {
    send(QueryHeroBagItems());
  }
}

export const heroBagWin: WindowRow = { prefab: prefab('prefab/HeroBagWin', heroBagLayout, HeroBagWin) };
