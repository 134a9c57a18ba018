import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { EditBox } from '../../engine/controls/edit-box';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { caption, colours, field, fontSizes, text, wordButton } from '../../ui/kit/index';
import { ownAbility } from '../rules/player';
import { isBoughtInStacks } from '../rules/stacks';

/** The request has 16 bits for it. */
const MOST = 65535;

/** How many of an item can be bought at once: as many as the bag has places and the player can carry. */
export function purchaseCount(wanted: number, item: TClientItem): number {
  let count = Math.max(0, wanted);
  if (!isBoughtInStacks(item)) {
    const places = Config.g_BagItemsList.filter((one) => one === null).length;
    if (places === 0) return 1;
    const { Weight = 0, MaxWeight = 0 } = ownAbility() ?? {};
    const bearable = item.s.Weight ? Math.floor((MaxWeight - Weight) / item.s.Weight) : places;
    count = Math.min(count, places, bearable);
  }
  return count < 0 ? 1 : Math.min(count, MOST);
}

/** Says how many pieces of the shop's goods are wanted, and what they cost. */
export class Purchase extends Component {
  declare readonly ShopNum: EditBox;
  declare readonly ShopPic: Label;
  private item: TClientItem | null = null;

  /** The number in the field; 0 while it is empty. */
  get shopnum() {
    return Number.parseInt(this.ShopNum.text, 10) || 0;
  }

  offer(item: TClientItem) {
    this.item = item;
    this.show(1);
  }

  private show(count: number) {
    this.ShopNum.text = `${count}`;
    this.ShopPic.text = `${count * (this.item?.s.Price ?? 0)}`;
  }

  private onShopNumChange(change: number) {
    if (this.item) this.show(purchaseCount(this.shopnum + change, this.item));
  }

  less() {
    this.onShopNumChange(-1);
  }
  more() {
    this.onShopNumChange(1);
  }

  /** The price follows each digit. */
  typed() {
    if (this.ShopNum.text) this.onShopNumChange(0);
    else this.ShopPic.text = '0';
  }

  onEditboxDidEnded() {
    if (this.ShopNum.text) this.onShopNumChange(0);
    else this.show(1);
  }
}

export const purchase = prefab(
  'prefab/newItemInfo/Purchase',
  {
    name: 'shopNode',
    size: [246, 76],
    children: [
      caption('购买数量：', -84, 19),
      wordButton('minusBtn', '-', [-22, 19], 'less', 38),
      field(
        'ShopNum',
        [42, 19],
        82,
        '',
        { digits: true, maxLength: 5, align: 'center' },
        { onChange: 'typed', onEnd: 'onEditboxDidEnded' },
      ),
      wordButton('plusBtn', '+', [98, 19], 'more', 38),
      caption('购买总价：', -84, -21),
      text('ShopPic', -40, -21, { size: fontSizes.word, color: colours.bright }, { anchor: [0, 0.5], bind: 'ShopPic' }),
    ],
  },
  Purchase,
);
