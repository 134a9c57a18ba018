import { OPEN_ITEMINFO_WIN_TYPE as CardSource, U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { createTapDetector } from '../../engine/controls/tap-detector';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { removeItemAni } from '../../res/animation/animation-module';
import { showItemeffectEx, showPicture } from '../cells/item-pictures';
import { showOnHover } from '../item-card';
import { wornPicture } from './layer-picture';
import {
  type DollOwner,
  makeDraggable,
  openPickerFor,
  showDurabilityWarning,
  showWornCard,
  takeOffByDoubleTap,
} from './worn-items';

const MAX_ICON_SIZE = 46;

/** Whether the effect of a worn item is played. In a player's ordinary slots, only if the item's icon has one too. */
const hasVisibleEffect = ({ s }: TClientItem, slot: number, owner: DollOwner) =>
  s.EffectFileIndex !== 0 || slot >= U_Type.JEWELRY1 || owner === CardSource.HEROEQUIP;

/** The cell of one equipment slot. */
export class HumEquipItem extends Component {
  declare readonly icon: Node;
  declare readonly aniNode: Node;
  /** The worn item. */
  equip_data: TClientItem | null = null;
  /** The slot in which it is worn. */
  equip_type = -1;
  private owner: DollOwner;

  protected override onLoad() {
    const countTap = createTapDetector<void>(
      (delayMs, callback) => this.after(delayMs, callback),
      () => this.onSingleTap(),
      () => this.onDoubleTap(),
    );
    // A drag that begins here must not move the window.
    this.onPointer(this.node, 'touch-move', (touch) => touch.stopPropagation());
    this.onPointer(this.node, 'touch-end', ({ time }) => countTap(undefined, time));
  }

  /** Shows the item that somebody wears in a slot. */
  initNewData(slot: number, item: TClientItem | null, owner: DollOwner) {
    this.equip_type = slot;
    this.equip_data = item;
    this.owner = owner;
    showPicture(this.icon.ensureComponent(Sprite), item && wornPicture(item), () => {
      // Pictures made for the figure are larger than a cell.
      const { width, height } = this.icon;
      this.icon.scale = Math.min(1, MAX_ICON_SIZE / width, MAX_ICON_SIZE / height);
    });
    if (item && hasVisibleEffect(item, slot, owner)) showItemeffectEx(this.node, item, slot);
    else removeItemAni(this.node, 'bodyeffect');
    makeDraggable(this.node, slot, owner);
  }

  private onSingleTap() {
    const { equip_data: item, equip_type: slot, owner } = this;
    if (item) showWornCard(item, slot, owner);
    else openPickerFor(slot, owner);
  }

  private onDoubleTap() {
    const { equip_data: item, equip_type: slot, owner } = this;
    if (item) takeOffByDoubleTap(item, slot, owner, { isInCell: true });
  }

  /** Marks the item if it is nearly worn out. */
  showDuraHum() {
    showDurabilityWarning(this.aniNode, this.equip_data);
  }

  /** On the desktop, shows the card of the item while the mouse is over the cell. */
  showEquipInfo() {
    showOnHover(this.node, () => {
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
