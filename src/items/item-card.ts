import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, type NEW_INFO_TYPE } from '../defs/enums';
import type { TClientItem } from '../defs/records/item';
import type { TClientMagic } from '../defs/records/magic';
import { input } from '../engine/controls/input';
import { EventMgr } from '../engine/event-bus';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';

declare module '../engine/event-bus' {
  interface GameEvents {
    /** `info/second-click.ts` carries out the action for its context. */
    ITEM_DOUBLE_CLICKED: { readonly item: TClientItem; readonly context: CardContext };
  }
}

/** Where and why an item is shown. This decides which actions its card offers. */
export interface CardContext {
  /** The window that shows the item. If missing, the card has no buttons, except that of the guild's warehouse. */
  readonly source?: CardSource;
  /** The slot in which it would be worn. */
  readonly targetSlot?: number;
  /** The slot in which it is worn. */
  readonly wornSlot?: number;
  /** It belongs to the player who is being looked at. */
  readonly isInspected?: boolean;
  /** The action that the guild's warehouse offers in place of the usual ones. */
  readonly guildAction?: NEW_INFO_TYPE;
  /** It is offered for a slot in the picker: a second click puts it on. */
  readonly isForSlot?: boolean;
}

/** Makes this the item that the next action applies to. */
export function chooseItem(item: TClientItem | null, { source, targetSlot, wornSlot = -1 }: CardContext = {}) {
  Config.g_MoveItems = { Items: item, Index: wornSlot };
  if (source !== undefined) Config.g_OpenIdx = source;
  if (targetSlot !== undefined) Config.g_SelectIndex = targetSlot;
}

/** Called when the action on the chosen item has begun: no item is chosen any more. */
export function clearChosenItem() {
  Config.g_MoveItems.Items = null;
}

/** Shows all about an item or a skill, with the buttons that fit where it is shown from. */
export function showItemCard(itemOrSkill: TClientItem | TClientMagic, context: CardContext = {}) {
  const isSkill = 'Def' in itemOrSkill;
  if (isSkill) {
    chooseItem(null, { source: CardSource.SKILL });
    Config.g_MoveSkill = itemOrSkill;
  } else if (context.source !== undefined) chooseItem(itemOrSkill, context);
  Config.g_pcMousePoint = input.mousePoint;
  // The values in the middle have no effect.
  EventMgr.raiseEvent('OPEN_NEW_ITEM_INFO', [
    itemOrSkill,
    context.isInspected,
    undefined,
    undefined,
    context.guildAction,
  ]);
}

export const hideItemCard = () => EventMgr.raiseEvent('CLOSE_NEW_ITEM_INFO');

/** On the desktop cards have no buttons: a second click does what `info/second-click.ts` says for the context. */
export function handleDoubleClick(item: TClientItem, context: CardContext) {
  hideItemCard();
  chooseItem(item, context);
  EventMgr.raiseEvent('ITEM_DOUBLE_CLICKED', { item, context });
}

/** Longest time between the two clicks of a double click. */
const DOUBLE_CLICK_MS = 400;
let lastClick: { readonly item: TClientItem; readonly time: number } | null = null;

/** Opens the card of an item that was tapped or clicked. False when this was the second click of a double click. */
export function tapItem(item: TClientItem, context: CardContext): boolean {
  const time = input.pressedAt;
  const isDoubleClick = Config.g_isOnWindows && lastClick?.item === item && time - lastClick.time < DOUBLE_CLICK_MS;
  lastClick = isDoubleClick ? null : { item, time };
  if (isDoubleClick) handleDoubleClick(item, context);
  else showItemCard(item, context);
  return !isDoubleClick;
}

/** Shows a card while the mouse is over its node, and not longer than the node is to be seen. */
class HoverCard extends Component {
  showCard = () => {};
  private isMouseOver = false;

  protected override onLoad() {
    this.onPointer(this.node, 'mouse-enter', () => {
      this.isMouseOver = true;
      this.showCard();
    });
    this.onPointer(this.node, 'mouse-leave', () => this.onMouseLeave());
  }

  protected override onDisable() {
    if (this.isMouseOver) this.onMouseLeave();
  }

  private onMouseLeave() {
    this.isMouseOver = false;
    hideItemCard();
  }
}

/** On the desktop, calls `showCard` when the mouse comes over a node. The card closes when the mouse leaves it. */
export function showOnHover(node: Node, showCard: () => void) {
  if (Config.g_isOnWindows) node.addComponent(HoverCard).showCard = showCard;
}
