import type { ItemSlot } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { showIcon, showItemeffect, stackText } from '../../items/cells/item-pictures';
import { colours, fontSizes, textOutline } from '../../ui/kit/index';

/** A cell of the hero's bag. */
export class HeroBagItem extends Component {
  declare readonly itemSprite: Node;
  declare readonly itemNum: Label;

  /** Shows an item in this cell of the hero's bag. A locked cell shows none. */
  show(item: ItemSlot, isLocked: boolean) {
    const shownItem = isLocked ? null : item;
    this.node.ensureComponent(Sprite).image = `BagWin/${isLocked ? 'lock_img' : 'img_bag_bg'}.png`;
    this.itemNum.text = '';
    showItemeffect(this.itemSprite, shownItem);
    showIcon(this.itemSprite.ensureComponent(Sprite), shownItem, () => {
      this.itemNum.text = shownItem ? stackText(shownItem) : '';
    });
  }
}

export const heroBagItem = prefab(
  'prefab/HeroBagItem',
  {
    name: 'HeroBagItem',
    size: [48, 48],
    image: { fixedSize: true },
    children: [
      {
        name: 'itemSprite',
        image: { fixedSize: true },
        edge: { left: 3, right: 3, top: 3, bottom: 3 },
        bind: 'itemSprite',
      },
      {
        name: 'itemNum',
        anchor: [1, 0],
        edge: { right: 3, bottom: 0 },
        label: { size: fontSizes.small, color: colours.white, outline: textOutline },
        bind: 'itemNum',
      },
    ],
  },
  HeroBagItem,
);
