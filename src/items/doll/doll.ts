import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From, U_Type } from '../../defs/enums';
import type { ItemSlot } from '../../defs/records/item';
import { countTaps } from '../../engine/controls/count-taps';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { removeItemAni } from '../../res/animation/animation-module';
import { getNeiGuanHairResNum } from '../../res/rules/names';
import { showItemeffectEx, showPicture } from '../cells/item-pictures';
import { showUnderMouse } from '../item-card';
import { HumEquipItem } from './hum-equip-item';
import { showOnDoll } from './layer-picture';
import {
  isInWindow,
  itemIn,
  makeDraggable,
  type Owner,
  openPickerFor,
  showDurabilityWarning,
  showWornCard,
  takeOffByDoubleTap,
} from './worn-things';

/** A figure with its visible equipment, and cells around it for the rest. */
export class Doll extends Component {
  declare readonly figure: Node;
  declare readonly hum_img: Node;
  declare readonly hairSprite: Node;
  private worn: readonly ItemSlot[] = [];
  private owner: Owner;
  private isReady = false;
  /** Shared by the whole figure: quick taps on two items count as two taps on the first one. */
  private readonly countTap = countTaps<number>(
    (ms, run) => this.after(ms, run),
    (slot) => this.tapOnce(slot),
    (slot) => this.tapTwice(slot),
  );

  protected override onLoad() {
    this.listen('REMOEV_ANI', ([window]) => isInWindow(this.node, window) && this.removeAni());
  }

  /** The slots that are drawn on the figure. `part` reacts to touches and contains the picture. */
  private get layers() {
    return this.figure.children.flatMap((part) => {
      const picture = part.children[0]?.get(Sprite);
      return picture ? [{ part, picture, slot: Number(part.name) }] : [];
    });
  }

  private get cells() {
    return this.node.child('cells')?.all(HumEquipItem) ?? [];
  }

  private get isFashion() {
    return this.figure.child(`${U_Type.FASHIONDRESS}`) !== null;
  }

  /** Shows what somebody wears. Without an owner nothing can be touched. */
  initEquipData(worn: readonly ItemSlot[], owner?: Owner) {
    this.worn = worn;
    this.owner = owner;
    if (!this.isReady) this.prepare();
    for (const { part, picture, slot } of this.layers) {
      const item = itemIn(worn, slot);
      if (item && slot !== U_Type.SHIELD) item.tag = slot;
      showOnDoll(picture, item, slot);
      if (item) showItemeffectEx(part, item, slot, { isPlacedBySlot: true });
      else {
        removeItemAni(part, 'bodyeffect');
        showDurabilityWarning(part, null);
      }
      makeDraggable(part, slot, owner);
      if (slot === U_Type.FASHIONDRESS) this.hum_img.active = !item;
    }
    for (const cell of this.cells) this.fill(cell);
    if (!this.isFashion) this.placeHelmet();
  }

  private fill(cell: HumEquipItem) {
    const slot = Number(cell.node.name);
    const item = itemIn(this.worn, slot);
    cell.initNewData(slot, item, this.owner);
    cell.node.active = item !== null || this.owner !== From.LOOKHUMWIN;
    const frame = cell.node.parent;
    if (this.isFashion && frame) frame.active = item !== null || this.owner === From.HEROEQUIP;
  }

  /** A helmet that is not to cover the hair lies in a cell. */
  private placeHelmet() {
    const isApart = Boolean(Config.ItemHeard) || this.owner === From.HEROEQUIP;
    const layer = this.figure.child(`${U_Type.HELMET}`);
    const cell = this.node.find(`cells/${U_Type.HELMET}`);
    // A figure without cells has no other place for it.
    if (layer) layer.active = !isApart || !cell;
    if (cell) cell.active = isApart;
  }

  /** `isFestive` shows the clothes that fashion is drawn over. */
  setBodySprite(gender: number, hair: number, isFestive = false) {
    const body = gender === 0 ? 6 : 7;
    const clothes = isFestive ? 2 : 1;
    this.hum_img.need(Sprite).image = `HumWin/0037${body}-${clothes}.png`;
    if (this.isFashion) return;
    const hairId = getNeiGuanHairResNum(hair, gender);
    const hairPicture = hairId === undefined ? null : { id: hairId, kind: 'prguse' };
    showPicture(this.hairSprite.need(Sprite), hairPicture);
  }

  /** Marks the items that are nearly worn out. */
  showDuraHum() {
    for (const { part, slot } of this.layers) showDurabilityWarning(part, itemIn(this.worn, slot));
    for (const cell of this.cells) cell.showDuraHum();
  }

  /** Ends the effects of the items. To be called before the doll is hidden. */
  removeAni() {
    for (const { part } of this.layers) removeItemAni(part, 'bodyeffect');
    for (const { node } of this.cells) removeItemAni(node, 'bodyeffect');
  }

  // ---- touches

  private prepare() {
    this.isReady = true;
    const { owner } = this;
    if (owner === undefined) return;
    const showsCardsUnderMouse = !this.isFashion && owner !== From.HEROEQUIP;
    for (const { part, slot } of this.layers) {
      this.onPointer(part, 'touch-move', (touch) => touch.stop());
      this.onPointer(part, 'touch-end', ({ time }) => this.onClickItems(slot, time));
      if (showsCardsUnderMouse) showUnderMouse(part, () => this.showCard(slot));
    }
    if (showsCardsUnderMouse) for (const cell of this.cells) cell.showEquipInfo();
  }

  private showCard(slot: number) {
    const item = itemIn(this.worn, slot);
    if (item) showWornCard(item, slot, this.owner);
  }

  private onClickItems(slot: number, time: number) {
    // Nothing can be taken off another player, so there is no second tap to wait for.
    if (this.owner === From.LOOKHUMWIN) this.showCard(slot);
    else this.countTap(slot, time);
  }

  private tapOnce(slot: number) {
    if (itemIn(this.worn, slot)) this.showCard(slot);
    else if (!this.worn[slot]) openPickerFor(slot, this.owner);
  }

  private tapTwice(slot: number) {
    const item = itemIn(this.worn, slot);
    if (item) takeOffByDoubleTap(item, slot, this.owner);
  }
}
