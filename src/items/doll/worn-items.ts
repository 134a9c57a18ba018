import { Config } from '../../defs/config';
import {
  OPEN_ITEMINFO_WIN_TYPE as CardSource,
  e_DragItem_Type as CellType,
  SHOW_SCREEN_TYPE as PickerMode,
  U_Type,
} from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { Node } from '../../engine/tree/node';
import { Animationmodule, removeItemAni } from '../../res/animation/animation-module';
import { DragItem } from '../cells/drag-item';
import { type CardContext, handleDoubleClick, showItemCard } from '../item-card';
import { toUnloadEquip } from '../item-moves';
import { sendItemRequest } from '../lists/requests-in-flight';
import { HeroTakeOffItem } from '../net/requests';
import { showScreen } from '../picker/screen-win';
import { DURA_PER_POINT } from '../rules/durability';
import { getItemScore } from '../rules/score';

/** Whose equipment is shown, as the context of its cards. Without an owner the items don't react to touches. */
export type DollOwner = CardSource | undefined;

/** The item in a slot. Records without a `MakeIndex` count as empty. */
export const findWornItem = (wornItems: readonly ItemSlot[], slot: number): TClientItem | null => {
  const item = wornItems[slot];
  return item && item.MakeIndex > 0 ? item : null;
};

const isBetween = (slot: number, first: U_Type, last: U_Type) => slot >= first && slot <= last;
const isFashion = (slot: number) => isBetween(slot, U_Type.FASHIONDRESS, U_Type.FASHIONCHARM);
const isInJewelleryBox = (slot: number) => isBetween(slot, U_Type.JEWELRY1, U_Type.JEWELRY10);
const isInGodBlessBag = (slot: number) => isBetween(slot, U_Type.GODBLESS1, U_Type.GODBLESS12);

/** The source for the card of a worn item. The jewellery box and the god-bless bag have their own. */
function findCardSource(slot: number, owner: DollOwner): CardSource | undefined {
  if (owner !== CardSource.HUMWIN) return owner;
  if (isInJewelleryBox(slot)) return CardSource.SHOUSHIWIN;
  return isInGodBlessBag(slot) ? CardSource.SHOUSWIN : owner;
}

/** What the picker offers for an empty slot. Null if the slot is that of another player. */
function findPickerMode(slot: number, owner: DollOwner): PickerMode | null {
  if (owner === CardSource.HEROEQUIP) return PickerMode.HERO;
  if (owner !== CardSource.HUMWIN) return null;
  if (isInJewelleryBox(slot)) return PickerMode.JEWELRY;
  return isInGodBlessBag(slot) ? PickerMode.SHENS : PickerMode.HUM;
}

/** What decides which buttons the card of a worn item has. */
const cardContext = (slot: number, owner: DollOwner): CardContext => {
  const cardSource = findCardSource(slot, owner);
  return {
    ...(cardSource !== undefined && { source: cardSource }),
    targetSlot: slot,
    wornSlot: slot,
    isInspected: owner === CardSource.LOOKHUMWIN,
  };
};

export function showWornCard(item: TClientItem, slot: number, owner: DollOwner) {
  if (owner !== undefined) showItemCard(item, cardContext(slot, owner));
}

/** Opens the picker with what could be worn in an empty slot. */
export function openPickerFor(slot: number, owner: DollOwner) {
  const mode = findPickerMode(slot, owner);
  if (mode === null) return;
  Config.g_SelectIndex = slot;
  showScreen(slot, mode);
}

/** Takes an item off after a double tap. On a phone, the hero's items in the cells around his figure stay on. */
export function takeOffByDoubleTap(item: TClientItem, slot: number, owner: DollOwner, { isInCell = false } = {}) {
  if (Config.g_isOnWindows) handleDoubleClick(item, cardContext(slot, owner));
  else if (owner === CardSource.HUMWIN) toUnloadEquip(item, slot);
  else if (owner === CardSource.HEROEQUIP && !isInCell) sendItemRequest(HeroTakeOffItem(item, slot), item, slot);
}

/** The type of a slot for drag and drop. */
const cellTypeOf = (slot: number) => {
  if (isFashion(slot)) return CellType.fashion;
  if (isInJewelleryBox(slot)) return CellType.Shoushi;
  return isInGodBlessBag(slot) ? CellType.shenyou : CellType.HumanItem;
};

/** Lets the player drag his worn item off the node of its slot, and another one onto it. */
export function makeDraggable(node: Node, slot: number, owner: DollOwner) {
  if (owner !== CardSource.HUMWIN) return;
  node.ensureComponent(DragItem).setData({ itemsData: Config.g_UserItemList, itemType: cellTypeOf(slot) }, slot);
}

/** Whether a node belongs to the window of that name. */
export function isInWindow(node: Node, windowName: string): boolean {
  for (let ancestor: Node | null = node; ancestor; ancestor = ancestor.parent)
    if (ancestor.name === windowName) return true;
  return false;
}

/** An item with fewer points of durability is marked. */
const WARNING_POINTS = 3;

/** Warns of an item that wears out or is broken, in the lower right corner of its node. */
export function showDurabilityWarning(node: Node, item: TClientItem | null) {
  const points = item ? item.Dura / DURA_PER_POINT : WARNING_POINTS;
  if (points >= WARNING_POINTS) return removeItemAni(node, 'equip');
  const animationName = `equip${node.id}`;
  if (Animationmodule.hasAni(node, animationName)) return;
  const isUsable = points > 0;
  const frames = isUsable ? { start: 1, end: 8 } : { start: 11, end: 18 };
  const animation = Animationmodule.playframe({
    root: node,
    path: 'Animation/equip/',
    ...frames,
    time: 100,
    position: { x: node.right - 5, y: node.bottom + 5 },
  });
  if (animation) animation.name = animationName;
}

/** The text with the total score of all worn items. */
export const equipScore = (wornItems: readonly ItemSlot[]) =>
  `装备评分：${wornItems.reduce((sum, item) => sum + getItemScore(item), 0n)}`;
