import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From, type NEW_INFO_TYPE } from '../defs/enums';
import type { TClientItem } from '../defs/records/item';
import type { TClientMagic } from '../defs/records/magic';
import { input } from '../engine/controls/input';
import { EventMgr } from '../engine/event-bus';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';

declare module '../engine/event-bus' {
  interface GameEvents {
    /** An item was double-clicked: `info/second-click.ts` carries out the action for its context. */
    ITEM_MEANT: { readonly item: TClientItem; readonly context: CardContext };
  }
}

/** Where and why an item is shown. This decides which actions its card offers. */
export interface CardContext {
  /** If missing, the card has no buttons, except that of `guild`. */
  readonly from?: From;
  /** Where it would be worn. */
  readonly slot?: number;
  /** Where it is worn. */
  readonly index?: number;
  /** It belongs to the player who is being looked at. */
  readonly inspected?: boolean;
  /** The action that the guild's warehouse offers in place of the usual ones. */
  readonly guild?: NEW_INFO_TYPE;
  /** It is offered for a slot in the picker: a second click puts it on. */
  readonly toWear?: boolean;
}

/** Makes this the item that the next action applies to. */
export function chooseItem(item: TClientItem | null, { from, slot, index = -1 }: CardContext = {}) {
  Config.g_MoveItems = { Items: item, Index: index };
  if (from !== undefined) Config.g_OpenIdx = from;
  if (slot !== undefined) Config.g_SelectIndex = slot;
}

/** The action on the chosen item has begun: no item is chosen any more. */
export function forgetChosenItem() {
  Config.g_MoveItems.Items = null;
}

/** Shows all about an item or a skill, with the buttons that fit where it is shown from. */
export function showItemCard(shown: TClientItem | TClientMagic, context: CardContext = {}) {
  const isSkill = 'Def' in shown;
  if (isSkill) {
    chooseItem(null, { from: From.SKILL });
    Config.g_MoveSkill = shown;
  } else if (context.from !== undefined) chooseItem(shown, context);
  Config.g_pcMousePoint = input.mousePoint;
  EventMgr.raiseEvent('OPEN_NEW_ITEM_INFO', [shown, context.inspected, undefined, undefined, context.guild]);
}

export const hideItemCard = () => EventMgr.raiseEvent('CLOSE_NEW_ITEM_INFO');

/** On the desktop cards have no buttons: a second click does what `info/second-click.ts` says for the context. */
export function handleDoubleClick(item: TClientItem, context: CardContext) {
  hideItemCard();
  chooseItem(item, context);
  EventMgr.raiseEvent('ITEM_MEANT', { item, context });
}

/** Milliseconds in which another click on the same item is a second one. */
const SECOND_CLICK = 400;
let lastClick: { readonly item: TClientItem; readonly time: number } | null = null;

/** Opens the card of an item that was tapped or clicked. False when this was the second click of a double click. */
export function tapItem(item: TClientItem, context: CardContext): boolean {
  const time = input.pressedAt;
  const isDoubleClick = Config.g_isOnWindows && lastClick?.item === item && time - lastClick.time < SECOND_CLICK;
  lastClick = isDoubleClick ? null : { item, time };
  if (isDoubleClick) handleDoubleClick(item, context);
  else showItemCard(item, context);
  return !isDoubleClick;
}

/** Shows a card while the mouse is over its node, and not longer than the node is to be seen. */
class CardUnderMouse extends Component {
  show = () => {};
  private isOver = false;

  protected override onLoad() {
    this.onPointer(this.node, 'mouse-enter', () => {
      this.isOver = true;
      this.show();
    });
    this.onPointer(this.node, 'mouse-leave', () => this.leave());
  }

  protected override onDisable() {
    if (this.isOver) this.leave();
  }

  private leave() {
    this.isOver = false;
    hideItemCard();
  }
}

/** On the desktop, `show` opens the card of what lies under the mouse; it closes when the mouse leaves the node. */
export function showUnderMouse(node: Node, show: () => void) {
  if (Config.g_isOnWindows) node.add(CardUnderMouse).show = show;
}
