import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, U_Type } from '../../defs/enums';
import type { ItemSlot } from '../../defs/records/item';
import { createTapDetector } from '../../engine/controls/tap-detector';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { removeItemAni } from '../../res/animation/animation-module';
import { getNeiGuanHairResNum } from '../../res/rules/names';
import { showItemeffectEx, showPicture } from '../cells/item-pictures';
import { showOnHover } from '../item-card';
import { MALE } from '../rules/player';
import { HumEquipItem } from './hum-equip-item';
import { showWornPicture } from './layer-picture';
import {
  type DollOwner,
  findWornItem,
  isInWindow,
  makeDraggable,
  openPickerFor,
  showDurabilityWarning,
  showWornCard,
  takeOffByDoubleTap,
} from './worn-items';

/** A figure with its visible equipment, and cells around it for the rest. */
export class Doll extends Component {
  declare readonly figure: Node;
  declare readonly hum_img: Node;
  declare readonly hairSprite: Node;
  private wornItems: readonly ItemSlot[] = [];
  private owner: DollOwner;
  /** Whether touch handlers were added. Without an owner the doll needs none. */
  private hasTouchHandlers = false;
  /** Shared by the whole figure: quick taps on two items count as two taps on the first one. */
  private readonly countTap = createTapDetector<number>(
    (delayMs, callback) => this.after(delayMs, callback),
    (slot) => this.onSingleTap(slot),
    (slot) => this.onDoubleTap(slot),
  );

  protected override onLoad() {
    this.listen('REMOEV_ANI', ([window]) => isInWindow(this.node, window) && this.removeAni());
  }

  /** The slots that are drawn on the figure. `part` reacts to touches and contains the picture. */
  private get layers() {
    return this.figure.children.flatMap((part) => {
      const picture = part.children[0]?.getComponent(Sprite);
      return picture ? [{ part, picture, slot: Number(part.name) }] : [];
    });
  }

  private get cells() {
    return this.node.child('cells')?.findComponents(HumEquipItem) ?? [];
  }

  /** Whether the figure shows the fashion clothes, not the ordinary equipment. */
  private get isFashion() {
    return this.figure.child(`${U_Type.FASHIONDRESS}`) !== null;
  }

  /** Shows what somebody wears. Without an owner nothing can be touched. */
  initEquipData(wornItems: readonly ItemSlot[], owner?: DollOwner) {
    this.wornItems = wornItems;
    this.owner = owner;
    if (!this.hasTouchHandlers) this.addTouchHandlers();
    for (const { part, picture, slot } of this.layers) {
      const item = findWornItem(wornItems, slot);
      // Drag and drop reads the slot from `tag`. Without one, as for a shield, it takes the slot of the cell.
      if (item && slot !== U_Type.SHIELD) item.tag = slot;
      showWornPicture(picture, item, slot);
      if (item) showItemeffectEx(part, item, slot, { isPlacedBySlot: true });
      else {
        removeItemAni(part, 'bodyeffect');
        showDurabilityWarning(part, null);
      }
      makeDraggable(part, slot, owner);
      // The picture of a fashion dress shows the whole person.
      if (slot === U_Type.FASHIONDRESS) this.hum_img.active = !item;
    }
    for (const cell of this.cells) this.fillCell(cell);
    if (!this.isFashion) this.placeHelmet();
  }

  private fillCell(cell: HumEquipItem) {
    const slot = Number(cell.node.name);
    const item = findWornItem(this.wornItems, slot);
    cell.initNewData(slot, item, this.owner);
    // Empty cells of another player are hidden, and so are empty cells for fashion, except those of the hero.
    cell.node.active = item !== null || this.owner !== CardSource.LOOKHUMWIN;
    const frame = cell.node.parent;
    if (this.isFashion && frame) frame.active = item !== null || this.owner === CardSource.HEROEQUIP;
  }

  /** Shows the helmet on the figure or, if the server's setting `ItemHeard` is on, in a cell beside it. */
  private placeHelmet() {
    const isShownInCell = Boolean(Config.ItemHeard) || this.owner === CardSource.HEROEQUIP;
    const layer = this.figure.child(`${U_Type.HELMET}`);
    const cell = this.node.find(`cells/${U_Type.HELMET}`);
    // A figure without cells has no other place for it.
    if (layer) layer.active = !isShownInCell || !cell;
    if (cell) cell.active = isShownInCell;
  }

  /** Shows the body and the hair. `isUnderFashion` chooses the clothes over which fashion items are drawn. */
  setBodySprite(gender: number, hair: number, isUnderFashion = false) {
    const body = gender === MALE ? '00376' : '00377';
    const clothesNumber = isUnderFashion ? 2 : 1;
    this.hum_img.ensureComponent(Sprite).image = `HumWin/${body}-${clothesNumber}.png`;
    // The figure for fashion has no hair of its own.
    if (this.isFashion) return;
    const hairId = getNeiGuanHairResNum(hair, gender);
    const hairPicture = hairId === undefined ? null : { id: hairId, kind: 'prguse' };
    showPicture(this.hairSprite.ensureComponent(Sprite), hairPicture);
  }

  /** Marks the items that are nearly worn out. */
  showDuraHum() {
    for (const { part, slot } of this.layers) showDurabilityWarning(part, findWornItem(this.wornItems, slot));
    for (const cell of this.cells) cell.showDuraHum();
  }

  /** Ends the effects of the items. To be called before the doll is hidden. */
  removeAni() {
    for (const { part } of this.layers) removeItemAni(part, 'bodyeffect');
    for (const { node } of this.cells) removeItemAni(node, 'bodyeffect');
  }

  // ---- touches

  private addTouchHandlers() {
    this.hasTouchHandlers = true;
    const { owner } = this;
    if (owner === undefined) return;
    // On the hero's figures and those with fashion clothes, only taps open cards.
    const showsCardsUnderMouse = !this.isFashion && owner !== CardSource.HEROEQUIP;
    for (const { part, slot } of this.layers) {
      // A drag that begins here must not move the window.
      this.onPointer(part, 'touch-move', (touch) => touch.stopPropagation());
      this.onPointer(part, 'touch-end', ({ time }) => this.onClickItems(slot, time));
      if (showsCardsUnderMouse) showOnHover(part, () => this.showCard(slot));
    }
    if (showsCardsUnderMouse) for (const cell of this.cells) cell.showEquipInfo();
  }

  private showCard(slot: number) {
    const item = findWornItem(this.wornItems, slot);
    if (item) showWornCard(item, slot, this.owner);
  }

  private onClickItems(slot: number, time: number) {
    // Nothing can be taken off another player, so there is no second tap to wait for.
    if (this.owner === CardSource.LOOKHUMWIN) this.showCard(slot);
    else this.countTap(slot, time);
  }

  private onSingleTap(slot: number) {
    // A record without a valid item fills its slot, but has no card: the tap does nothing.
    const isSlotFree = !this.wornItems[slot];
    if (findWornItem(this.wornItems, slot)) this.showCard(slot);
    else if (isSlotFree) openPickerFor(slot, this.owner);
  }

  private onDoubleTap(slot: number) {
    const item = findWornItem(this.wornItems, slot);
    if (item) takeOffByDoubleTap(item, slot, this.owner);
  }
}
