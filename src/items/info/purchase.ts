import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { EditBox } from '../../engine/controls/edit-box';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { caption, colours, fontSizes, text, textButton, textField } from '../../ui/kit/index';
import { ownAbility } from '../rules/player';
import { isBoughtInStacks } from '../rules/stacks';

/** The request has 16 bits for the number of pieces. */
const MAX_COUNT = 65535;

/** Limits the number of pieces to buy: no more than the bag has empty cells, and no more than the player can carry. */
export function limitPurchaseCount(wantedCount: number, item: TClientItem): number {
  let count = Math.max(0, wantedCount);
  if (!isBoughtInStacks(item)) {
    const emptyCells = Config.g_BagItemsList.filter((bagItem) => bagItem === null).length;
    // Whatever the count, the purchase will be refused with the reason.
    if (emptyCells === 0) return 1;
    const { Weight = 0, MaxWeight = 0 } = ownAbility() ?? {};
    const carriableCount = item.s.Weight ? Math.floor((MaxWeight - Weight) / item.s.Weight) : emptyCells;
    count = Math.min(count, emptyCells, carriableCount);
  }
  const carriesTooMuch = count < 0;
  return carriesTooMuch ? 1 : Math.min(count, MAX_COUNT);
}

/** Says how many pieces of the shop's goods are wanted, and what they cost. */
export class Purchase extends Component {
  /** The field for the number of pieces. */
  declare readonly ShopNum: EditBox;
  /** The total price. */
  declare readonly ShopPic: Label;
  private item: TClientItem | null = null;

  /** The number in the field; 0 while it is empty. */
  get shopnum() {
    return Number.parseInt(this.ShopNum.text, 10) || 0;
  }

  /** Shows the price of an item of the shop. */
  showItem(item: TClientItem) {
    this.item = item;
    this.showCount(1);
  }

  private showCount(count: number) {
    const totalPrice = count * (this.item?.s.Price ?? 0);
    this.ShopNum.text = `${count}`;
    this.ShopPic.text = `${totalPrice}`;
  }

  /** Raises the number of pieces to buy by `change`, within the limits. */
  private onShopNumChange(change: number) {
    if (this.item) this.showCount(limitPurchaseCount(this.shopnum + change, this.item));
  }

  less() {
    this.onShopNumChange(-1);
  }
  more() {
    this.onShopNumChange(1);
  }

  /** Called for each typed digit: keeps the number within the limits, and updates the price. */
  typed() {
    if (this.ShopNum.text) this.onShopNumChange(0);
    else this.ShopPic.text = '0';
  }

  /** Called when the player leaves the field. An empty one shows 1 again. */
  onEditboxDidEnded() {
    if (this.ShopNum.text) this.onShopNumChange(0);
    else this.showCount(1);
  }
}

export const purchase = prefab(
  'prefab/newItemInfo/Purchase',
  {
    name: 'shopNode',
    size: [246, 76],
    children: [
      caption('购买数量：', -84, 19),
      textButton('minusBtn', '-', [-22, 19], 'less', 38),
      textField(
        'ShopNum',
        [42, 19],
        82,
        '',
        { digits: true, maxLength: 5, align: 'center' },
        { onChange: 'typed', onEnd: 'onEditboxDidEnded' },
      ),
      textButton('plusBtn', '+', [98, 19], 'more', 38),
      caption('购买总价：', -84, -21),
      text(
        'ShopPic',
        -40,
        -21,
        { size: fontSizes.large, color: colours.highlight },
        { anchor: [0, 0.5], bind: 'ShopPic' },
      ),
    ],
  },
  Purchase,
);
