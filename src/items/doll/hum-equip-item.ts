import { OPEN_ITEMINFO_WIN_TYPE as From, U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { countTaps } from '../../engine/controls/count-taps';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { removeItemAni } from '../../res/animation/animation-module';
import { showItemeffectEx, showPicture } from '../cells/item-pictures';
import { showUnderMouse } from '../item-card';
import { wornPicture } from './layer-picture';
import {
  makeDraggable,
  type Owner,
  openPickerFor,
  showDurabilityWarning,
  showWornCard,
  takeOffByDoubleTap,
} from './worn-things';

const ICON = 46;

/** Whether the effect of a worn item is played. In a player's ordinary slots, only if the item's icon has one too. */
const glows = ({ s }: TClientItem, slot: number, owner: Owner) =>
  s.EffectFileIndex !== 0 || slot >= U_Type.JEWELRY1 || owner === From.HEROEQUIP;

/** The cell of one equipment slot. */
export class HumEquipItem extends Component {
  declare readonly icon: Node;
  declare readonly aniNode: Node;
  equip_data: TClientItem | null = null;
  equip_type = -1;
  private owner: Owner;

  protected override onLoad() {
    const countTap = countTaps<void>(
      (ms, run) => this.after(ms, run),
      () => this.tapOnce(),
      () => this.tapTwice(),
    );
    this.onPointer(this.node, 'touch-move', (touch) => touch.stop());
    this.onPointer(this.node, 'touch-end', ({ time }) => countTap(undefined, time));
  }

  initNewData(slot: number, item: TClientItem | null, owner: Owner) {
    this.equip_type = slot;
    this.equip_data = item;
    this.owner = owner;
    showPicture(this.icon.need(Sprite), item && wornPicture(item), () => {
      // Pictures made for the figure are larger than a cell.
      const { width, height } = this.icon;
      this.icon.scale = Math.min(1, ICON / width, ICON / height);
    });
    if (item && glows(item, slot, owner)) showItemeffectEx(this.node, item, slot);
    else removeItemAni(this.node, 'bodyeffect');
    makeDraggable(this.node, slot, owner);
  }

  private tapOnce() {
    const { equip_data: item, equip_type: slot, owner } = this;
    if (item) showWornCard(item, slot, owner);
    else openPickerFor(slot, owner);
  }

  private tapTwice() {
    const { equip_data: item, equip_type: slot, owner } = this;
    if (item) takeOffByDoubleTap(item, slot, owner, { isInCell: true });
  }

  showDuraHum() {
    showDurabilityWarning(this.aniNode, this.equip_data);
  }

  /** On the desktop, shows the card of the item while the mouse is over the cell. */
  showEquipInfo() {
    showUnderMouse(this.node, () => {
      if (this.equip_data) showWornCard(this.equip_data, this.equip_type, this.owner);
    });
  }
}

export const humEquipItem = prefab(
  'prefab/HumWin/HumEquipItem',
  {
    name: 'HumEquipItem',
    size: [56, 56],
    children: [
      { name: 'icon', image: {}, bind: 'icon' },
      { name: 'aniNode', size: [56, 56], bind: 'aniNode' },
    ],
  },
  HumEquipItem,
);
