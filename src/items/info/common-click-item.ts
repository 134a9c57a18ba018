import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Component } from '../../engine/component';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import { Sprite } from '../../engine/sprite';
import { colours, letters, outline } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { countText, showIcon, showItemeffect } from '../cells/item-pictures';

/** A small cell with an item that can only be looked at, such as a reward. */
export class CommonClickItem extends Component {
  declare readonly icon: Node;
  declare readonly itemNum: Label;
  private item: TClientItem | null = null;

  init(item: TClientItem | null) {
    this.item = item;
    showIcon(this.icon.need(Sprite), item);
    showItemeffect(this.icon, item);
    this.itemNum.text = item ? countText(item, true) : '';
  }

  onClickItem() {
    if (!this.item) return;
    Config.g_MoveItems = { Items: this.item, Index: -1 };
    Config.g_OpenIdx = OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN;
    EventMgr.raiseEvent('OPEN_NEW_ITEM_INFO', [this.item]);
  }
}

export const commonClickItem = prefab(
  'prefab/newItemInfo/CommonClickItem',
  {
    name: 'CommonClickItem',
    size: [56, 56],
    image: pictures.slot,
    onClick: 'onClickItem',
    children: [
      { name: 'icon', size: [46, 46], image: { fixed: true }, bind: 'icon' },
      {
        name: 'itemNum',
        at: [23, -25],
        anchor: [1, 0],
        label: { size: letters.small, color: colours.white, outline },
        bind: 'itemNum',
      },
    ],
  },
  CommonClickItem,
);
