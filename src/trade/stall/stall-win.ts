import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { arrangeBagWindows } from '../../items/arrange-windows';
import { CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { itemCells } from '../../items/cells/item-cells';
import { stackText } from '../../items/cells/item-pictures';
import { hideItemCard, showItemCard } from '../../items/item-card';
import { getCurrencyByGoldType } from '../../res/rules/currencies';
import { caption, colours, fontSizes, GameWindow, text } from '../../ui/kit/index';

/** An item on a stall, with its price. */
export interface StallItem {
  readonly item: TClientItem;
  readonly price: number | string;
  /** A `GOLD_TYPE`. */
  readonly currency: number;
}

/** X positions: the middle of the captions, and the left edge of the values. */
const CAPTION_X = -118;
export const VALUE_X = -74;

/** The text to the right of a caption. */
export const valueText = <const N extends string>(name: N, y: number) =>
  text(
    name,
    VALUE_X,
    y,
    { size: fontSizes.normal, color: colours.highlight, align: 'left', overflow: 'shrink' },
    { anchor: [0, 0.5], size: [260, 24], bind: name },
  );

/** The common parts of stall windows: twenty slots, and below them the name and the price of the chosen item. */
export const stallParts = [
  caption('摊位名称：', CAPTION_X, 156),
  itemCells('shopList', 5, 4, [0, 8], { size: 60, prefab: commonClickItem }),
  caption('物品名称：', CAPTION_X, -140),
  valueText('itemName', -140),
  caption('物品价格：', CAPTION_X, -166),
  valueText('itemPrice', -166),
] as const;
export const STALL_SIZE = [420, 476] as const;

/** The window of a stall, the player's own or another player's. */
export abstract class StallWin extends GameWindow {
  declare readonly shopList: Node;
  declare readonly itemName: Label;
  declare readonly itemPrice: Label;
  protected selectedSlot = -1;

  protected abstract stallItemAt(slot: number): StallItem | null;

  /** Shows the items on the stall, and lets the player choose one. */
  protected override onLoad() {
    for (const [slot, { node }] of this.cells.entries())
      this.onPointer(node, 'touch-end', () => this.Shop_Listselect(slot));
    this.showShopItem();
    arrangeBagWindows();
  }

  protected override onDestroy() {
    hideItemCard();
  }

  private get cells() {
    return this.shopList.findComponents(CommonClickItem);
  }

  /** Shows the items on the stall in their slots. */
  protected drawItems() {
    for (const [slot, cell] of this.cells.entries())
      cell.init(this.stallItemAt(slot)?.item ?? null, undefined, stackText);
  }

  /** Redraws the items and the details of the chosen one. */
  showShopItem() {
    this.drawItems();
    if (this.selectedSlot >= 0) this.Shop_Listselect(this.selectedSlot);
  }

  /** Called when a slot is tapped: selects it and shows the details of its item. */
  Shop_Listselect(slot: number) {
    this.selectedSlot = slot;
    for (const [index, { selectBG }] of this.cells.entries()) selectBG.active = index === slot;
    const stallItem = this.stallItemAt(slot);
    this.itemName.text = stallItem?.item.s.Name ?? '';
    this.itemPrice.text = stallItem ? `${stallItem.price} ${getCurrencyByGoldType(stallItem.currency) ?? ''}` : '';
    if (stallItem) showItemCard(stallItem.item, { source: OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN });
    else hideItemCard();
  }
}
