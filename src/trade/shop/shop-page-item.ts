import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { showIcon, showItemeffect } from '../../items/cells/item-pictures';
import { showItemCard, showOnHover, tapItem } from '../../items/item-card';
import { colours, fontSizes, text, textOutline } from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import type { GoodsData } from './goods';

const CARD_OPTIONS = { source: OPEN_ITEMINFO_WIN_TYPE.SHOP } as const;

/** An item for sale, with its price. */
export class ShopPageItem extends Component {
  declare readonly selectNode: Node;
  declare readonly goodsName: Label;
  declare readonly price: Label;
  declare readonly icon: Node;
  /** Highlights these goods in their window. */
  private onItemClick = () => {};
  private goods: GoodsData | null = null;

  protected override onLoad() {
    showOnHover(this.icon, () => this.goods && showItemCard(this.goods.data, CARD_OPTIONS));
  }

  /** Shows goods. `onChoose` is called when the player taps them. */
  initData(goods: GoodsData, isChosen: boolean, onChoose: () => void) {
    this.selectNode.active = isChosen;
    this.onItemClick = onChoose;
    if (goods === this.goods) return;
    this.goods = goods;
    this.goodsName.text = goods.name;
    this.price.text = `${goods.price}${goods.type}`;
    showIcon(this.icon.ensureComponent(Sprite), goods.data);
    showItemeffect(this.icon, goods.data);
  }

  /** Called when the player taps these goods: highlights them, and opens their card, on which he can buy them. */
  onButtonClick() {
    this.onItemClick();
    if (this.goods) tapItem(this.goods.data, CARD_OPTIONS);
  }
}

/** The layout of a cell with goods: the icon, and the name and the price beside it. */
const goodsCell = <const N extends string, const W extends number>(name: N, width: W, priceCaption = '') => {
  const leftX = -width / 2;
  const priceX = leftX + 74 + priceCaption.length * fontSizes.small;
  return {
    name,
    size: [width, 66],
    image: backgrounds.row,
    onClick: 'onButtonClick',
    children: [
      { name: 'selectNode', size: [width, 66], image: backgrounds.selectedRow, hidden: true, bind: 'selectNode' },
      { name: 'goodsBG', at: [leftX + 38, 0], size: [52, 52], image: pictures.slot },
      { name: 'icon', at: [leftX + 38, 0], size: [42, 42], image: { image: '', fixedSize: true }, bind: 'icon' },
      {
        name: 'goodsName',
        at: [leftX + 74, 12],
        anchor: [0, 0.5],
        size: [width - 84, 22],
        label: { size: fontSizes.normal, color: colours.text, outline: textOutline, align: 'left', overflow: 'shrink' },
        bind: 'goodsName',
      },
      text('beforePrice', leftX + 74, -13, { text: priceCaption }, { anchor: [0, 0.5] }),
      text('price', priceX, -13, { color: colours.highlight }, { anchor: [0, 0.5], bind: 'price' }),
    ],
  } as const;
};

export const shopPageItem = prefab('prefab/Shop/ShopPageItem', goodsCell('ShopPageItem', 300), ShopPageItem);
export const newShopPageItem = prefab(
  'prefab/Shop/NewShopPageItem',
  goodsCell('NewShopPageItem', 300, '现价：'),
  ShopPageItem,
);
/** A narrower cell, for the column of curious goods. */
export const curiousItem = prefab('prefab/Shop/CuriousItem', goodsCell('CuriousItem', 190), ShopPageItem);
