import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { showIcon, showItemeffect } from '../../items/cells/item-pictures';
import { showItemCard, showUnderMouse, tapItem } from '../../items/item-card';
import { colours, fontSizes, outline, text } from '../../ui/kit/index';
import { ground, pictures } from '../../ui/kit/pictures';
import type { GoodsData } from './goods';

const FOR_SALE = { from: OPEN_ITEMINFO_WIN_TYPE.SHOP } as const;

/** An item for sale, with its price. */
export class ShopPageItem extends Component {
  declare readonly selectNode: Node;
  declare readonly goodsName: Label;
  declare readonly price: Label;
  declare readonly icon: Node;
  /** Chooses the goods. */
  private onItemClick = () => {};
  private goods: GoodsData | null = null;

  protected override onLoad() {
    showUnderMouse(this.icon, () => this.goods && showItemCard(this.goods.data, FOR_SALE));
  }

  initData(goods: GoodsData, isChosen: boolean, choose: () => void) {
    this.selectNode.active = isChosen;
    this.onItemClick = choose;
    if (goods === this.goods) return;
    this.goods = goods;
    this.goodsName.text = goods.name;
    this.price.text = `${goods.price}${goods.type}`;
    showIcon(this.icon.need(Sprite), goods.data);
    showItemeffect(this.icon, goods.data);
  }

  onButtonClick() {
    this.onItemClick();
    if (this.goods) tapItem(this.goods.data, FOR_SALE);
  }
}

const cellLayout = <const N extends string, const W extends number>(name: N, width: W, beforePrice = '') => {
  const left = -width / 2;
  const priceAt = left + 74 + beforePrice.length * fontSizes.small;
  return {
    name,
    size: [width, 66],
    image: ground.row,
    onClick: 'onButtonClick',
    children: [
      { name: 'selectNode', size: [width, 66], image: ground.rowOn, hidden: true, bind: 'selectNode' },
      { name: 'goodsBG', at: [left + 38, 0], size: [52, 52], image: pictures.slot },
      { name: 'icon', at: [left + 38, 0], size: [42, 42], image: { image: '', fixed: true }, bind: 'icon' },
      {
        name: 'goodsName',
        at: [left + 74, 12],
        anchor: [0, 0.5],
        size: [width - 84, 22],
        label: { size: fontSizes.text, color: colours.text, outline, align: 'left', overflow: 'shrink' },
        bind: 'goodsName',
      },
      text('beforePrice', left + 74, -13, { text: beforePrice }, { anchor: [0, 0.5] }),
      text('price', priceAt, -13, { color: colours.bright }, { anchor: [0, 0.5], bind: 'price' }),
    ],
  } as const;
};

export const shopPageItem = prefab('prefab/Shop/ShopPageItem', cellLayout('ShopPageItem', 300), ShopPageItem);
export const newShopPageItem = prefab(
  'prefab/Shop/NewShopPageItem',
  cellLayout('NewShopPageItem', 300, '现价：'),
  ShopPageItem,
);
/** A narrower cell, for the column of curious goods. */
export const curiousItem = prefab('prefab/Shop/CuriousItem', cellLayout('CuriousItem', 190), ShopPageItem);
