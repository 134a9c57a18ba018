import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { itemCells } from '../../items/cells/item-cells';
import { hideItemCard, showItemCard } from '../../items/item-card';
import { placeBesideBag } from '../../items/side-by-side';
import { getCurrencyByGoldType } from '../../res/rules/currencies';
import { caption, colours, fontSizes, GameWindow, text } from '../../ui/kit/index';

export interface Good {
  readonly item: TClientItem;
  readonly price: number | string;
  /** A `GOLD_TYPE`. */
  readonly type: number;
}

/** X positions: the middle of the captions, and the left edge of the values. */
const NAMES = -118;
export const VALUES = -74;

export const valueText = <const N extends string>(name: N, y: number) =>
  text(
    name,
    VALUES,
    y,
    { size: fontSizes.text, color: colours.bright, align: 'left', overflow: 'shrink' },
    { anchor: [0, 0.5], size: [260, 24], bind: name },
  );

/** The common parts of stall windows: twenty slots, and below them the name and the price of the chosen item. */
export const stallParts = [
  caption('摊位名称：', NAMES, 156),
  itemCells('shopList', 5, 4, [0, 8], { size: 60, prefab: commonClickItem }),
  caption('物品名称：', NAMES, -140),
  valueText('itemName', -140),
  caption('物品价格：', NAMES, -166),
  valueText('itemPrice', -166),
] as const;
export const STALL_SIZE = [420, 476] as const;

/** The window of a stall, the player's own or another player's. */
export abstract class StallWin extends GameWindow {
  declare readonly shopList: Node;
  declare readonly itemName: Label;
  declare readonly itemPrice: Label;
  protected selected = -1;

  protected abstract goodAt(slot: number): Good | null;

  protected override onLoad() {
    for (const [slot, { node }] of this.cells.entries())
      this.onPointer(node, 'touch-end', () => this.Shop_Listselect(slot));
    this.showShopItem();
    placeBesideBag();
  }

  protected override onDestroy() {
    hideItemCard();
  }

  private get cells() {
    return this.shopList.all(CommonClickItem);
  }

  protected drawGoods() {
    for (const [slot, cell] of this.cells.entries()) cell.init(this.goodAt(slot)?.item ?? null);
  }

  /** Redraws the goods and the details of the chosen one. */
  showShopItem() {
    this.drawGoods();
    if (this.selected >= 0) this.Shop_Listselect(this.selected);
  }

  Shop_Listselect(slot: number) {
    this.selected = slot;
    for (const [place, { selectBG }] of this.cells.entries()) selectBG.active = place === slot;
    const good = this.goodAt(slot);
    this.itemName.text = good?.item.s.Name ?? '';
    this.itemPrice.text = good ? `${good.price} ${getCurrencyByGoldType(good.type) ?? ''}` : '';
    if (good) showItemCard(good.item, { from: OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN });
    else hideItemCard();
  }
}
