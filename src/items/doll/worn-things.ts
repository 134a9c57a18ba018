import { Config } from '../../defs/config';
import { e_DragItem_Type as Cell, OPEN_ITEMINFO_WIN_TYPE as From, SHOW_SCREEN_TYPE, U_Type } from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { Node } from '../../engine/tree/node';
import { Animationmodule, removeItemAni } from '../../res/animation/animation-module';
import { DragItem } from '../cells/drag-item';
import { type CardContext, handleDoubleClick, showItemCard } from '../item-card';
import { toUnloadEquip } from '../item-moves';
import { sendItemRequest } from '../lists/requests-in-flight';
import { HeroTakeOffItem } from '../net/requests';
import { showScreen } from '../picker/screen-win';
import { getItemScore } from '../rules/score';

/** Whose equipment is shown, as the context of its cards. Without an owner the items don't react to touches. */
export type Owner = From | undefined;

/** The item in a slot. Records without a `MakeIndex` count as empty. */
export const itemIn = (worn: readonly ItemSlot[], slot: number): TClientItem | null => {
  const item = worn[slot];
  return item && item.MakeIndex > 0 ? item : null;
};

const isBetween = (slot: number, first: U_Type, last: U_Type) => slot >= first && slot <= last;
const isFashion = (slot: number) => isBetween(slot, U_Type.FASHIONDRESS, U_Type.FASHIONCHARM);
const isJewellery = (slot: number) => isBetween(slot, U_Type.JEWELRY1, U_Type.JEWELRY10);
const isBlessed = (slot: number) => isBetween(slot, U_Type.GODBLESS1, U_Type.GODBLESS12);

function contextOf(slot: number, owner: Owner): From | undefined {
  if (owner !== From.HUMWIN) return owner;
  if (isJewellery(slot)) return From.SHOUSHIWIN;
  return isBlessed(slot) ? From.SHOUSWIN : owner;
}

function pickerFor(slot: number, owner: Owner): SHOW_SCREEN_TYPE | null {
  if (owner === From.HEROEQUIP) return SHOW_SCREEN_TYPE.HERO;
  if (owner !== From.HUMWIN) return null;
  if (isJewellery(slot)) return SHOW_SCREEN_TYPE.JEWELRY;
  return isBlessed(slot) ? SHOW_SCREEN_TYPE.SHENS : SHOW_SCREEN_TYPE.HUM;
}

const cardContext = (slot: number, owner: Owner): CardContext => {
  const from = contextOf(slot, owner);
  return { ...(from !== undefined && { from }), slot, index: slot, inspected: owner === From.LOOKHUMWIN };
};

export function showWornCard(item: TClientItem, slot: number, owner: Owner) {
  if (owner !== undefined) showItemCard(item, cardContext(slot, owner));
}

/** Opens the picker with what could be worn in an empty slot. */
export function openPickerFor(slot: number, owner: Owner) {
  const mode = pickerFor(slot, owner);
  if (mode === null) return;
  Config.g_SelectIndex = slot;
  showScreen(slot, mode);
}

/** Two taps take an item off. On a phone, the hero's items in the cells around his figure stay on. */
export function takeOffByDoubleTap(item: TClientItem, slot: number, owner: Owner, { isInCell = false } = {}) {
  if (Config.g_isOnWindows) handleDoubleClick(item, cardContext(slot, owner));
  else if (owner === From.HUMWIN) toUnloadEquip(item, slot);
  else if (owner === From.HEROEQUIP && !isInCell) sendItemRequest(HeroTakeOffItem(item, slot), item, slot);
}

const dragKind = (slot: number) => {
  if (isFashion(slot)) return Cell.fashion;
  if (isJewellery(slot)) return Cell.Shoushi;
  return isBlessed(slot) ? Cell.shenyou : Cell.HumanItem;
};

/** Lets the player drag his worn item off the node of its slot, and another one onto it. */
export function makeDraggable(node: Node, slot: number, owner: Owner) {
  if (owner !== From.HUMWIN) return;
  node.need(DragItem).setData({ itemsData: Config.g_UserItemList, itemType: dragKind(slot) }, slot);
}

/** Whether a node belongs to the window of that name. */
export function isInWindow(node: Node, window: string): boolean {
  for (let at: Node | null = node; at; at = at.parent) if (at.name === window) return true;
  return false;
}

const POINT = 1000;
const FEW = 3;

/** Warns of an item that wears out or is broken, in the lower right corner of its node. */
export function showDurabilityWarning(node: Node, item: TClientItem | null) {
  const points = item ? item.Dura / POINT : FEW;
  if (points >= FEW) return removeItemAni(node, 'equip');
  const name = `equip${node.id}`;
  if (Animationmodule.hasAni(node, name)) return;
  const frames = points > 0 ? { start: 1, end: 8 } : { start: 11, end: 18 };
  const ani = Animationmodule.playframe({
    root: node,
    path: 'Animation/equip/',
    ...frames,
    time: 100,
    position: { x: node.right - 5, y: node.bottom + 5 },
  });
  if (ani) ani.name = name;
}

export const equipScore = (worn: readonly ItemSlot[]) =>
  `装备评分：${worn.reduce((sum, item) => sum + getItemScore(item), 0n)}`;
