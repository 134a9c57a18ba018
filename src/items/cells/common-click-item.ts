import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Button } from '../../engine/controls/button';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, textOutline } from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { type CardContext, showItemCard, showOnHover } from '../item-card';
import { countText, showIcon, showItemeffect } from './item-pictures';

const DISPLAY_ONLY: CardContext = { source: OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN };

/**
 * A cell with an item that is only shown: a reward, goods, something of somebody else. A tap, or the mouse over it,
 * tells all about the item.
 */
export class CommonClickItem extends Component {
  declare readonly icon: Node;
  declare readonly itemNum: Label;
  declare readonly selectBG: Node;
  private item: TClientItem | null = null;
  private context: CardContext | null = null;

  protected override onLoad() {
    showOnHover(this.node, () => this.showCard());
    if (!Config.g_isOnWindows) this.node.ensureComponent(Button).onClick = () => this.showCard();
  }

  /**
   * With `null` as context the cell opens no card: its window handles the taps. `toCountText` is for windows that show
   * no count for a single piece of material.
   */
  init(
    item: TClientItem | null,
    context: CardContext | null = DISPLAY_ONLY,
    toCountText = (shownItem: TClientItem) => countText(shownItem, true),
  ) {
    this.item = item;
    this.context = context;
    showIcon(this.icon.ensureComponent(Sprite), item);
    showItemeffect(this.icon, item);
    this.itemNum.text = item ? toCountText(item) : '';
  }

  private showCard() {
    if (this.item && this.context) showItemCard(this.item, this.context);
  }
}

export const commonClickItem = prefab(
  'prefab/newItemInfo/CommonClickItem',
  {
    name: 'CommonClickItem',
    size: [56, 56],
    image: { image: pictures.slot, fixedSize: true },
    children: [
      { name: 'icon', image: { fixedSize: true }, edge: { left: 5, right: 5, top: 5, bottom: 5 }, bind: 'icon' },
      {
        name: 'itemNum',
        anchor: [1, 0],
        edge: { right: 5, bottom: 3 },
        label: { size: fontSizes.small, color: colours.white, outline: textOutline },
        bind: 'itemNum',
      },
      {
        name: 'selectBG',
        image: backgrounds.selectedRow,
        edge: { left: 0, right: 0, top: 0, bottom: 0 },
        hidden: true,
        bind: 'selectBG',
      },
    ],
  },
  CommonClickItem,
);
