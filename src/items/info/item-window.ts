import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { input } from '../../engine/controls/input';
import type { GameEvents } from '../../engine/event-bus';
import type { Node } from '../../engine/tree/node';
import { getItemType } from '../rules/slots';
import { NewItemInfoWin, newItemInfoWin } from './new-item-info-win';
import { CARD_WIDTH } from './new-item-info-win.layout';

/** Names of the card of an item, and of the one that shows what is worn in its place. */
const MAIN_CARD = newItemInfoWin.name;
const WORN_CARD = 'comparison1';
/** Space between the two cards. */
const CARD_GAP = 4;
const CARD_DISTANCE = CARD_WIDTH + CARD_GAP;
const SCREEN_MARGIN = 2;
const MOUSE_DISTANCE = 5;

/** The node that contains the cards. On the desktop they lie over everything, like what is dragged. */
const cardLayer = () => (Config.g_isOnWindows ? Config.CurScene?.dragLayer : Config.CurScene?.UIBox) ?? null;
const findCard = (name: string) => cardLayer()?.child(name)?.getComponent(NewItemInfoWin) ?? null;

/**
 * Whether the desktop shows an item under the mouse.
 * @public
 */
export const isOpenItemInfo = () => Config.CurScene?.dragLayer?.child(MAIN_CARD) !== null;

/** Creates a card that shows no item yet. `name` is `MAIN_CARD` or `WORN_CARD`. */
function openCard(name: string) {
  const node = newItemInfoWin.instantiate();
  node.name = name;
  if (Config.g_isOnWindows) cardLayer()?.addChild(node);
  else Config.MainScene?.openWindow(node);
  return node.getComponent(NewItemInfoWin);
}

/** The slot of the worn item with which an item is compared; null when there is none. */
function comparedSlot(item: TClientItem): number | null {
  const slot = getItemType(item.s);
  const wornItem = Config.g_UserItemList[slot];
  return wornItem && wornItem.MakeIndex !== item.MakeIndex ? slot : null;
}

const cardHeight = ({ node, panel }: NewItemInfoWin) => panel.height * node.scale;

/** Places the cards beside the mouse, but never outside the screen. */
function placeAtMouse(area: Node, cards: readonly NewItemInfoWin[]) {
  const mouse = area.toLocal(Config.g_pcMousePoint);
  const widths = cards.map(({ node }) => CARD_WIDTH * node.scale);
  const totalWidth = widths.reduce((sum, width) => sum + width + CARD_GAP, -CARD_GAP);
  const top = Math.max(mouse.y - MOUSE_DISTANCE, area.bottom + Math.max(...cards.map(cardHeight)));
  let left = Math.max(area.left, Math.min(mouse.x + MOUSE_DISTANCE, area.right - totalWidth));
  for (const [index, { node }] of cards.entries()) {
    const width = widths[index] ?? 0;
    node.setPosition(left + width / 2, top);
    left += width + CARD_GAP;
  }
}

/** Names of the nodes that contain windows. Offers of equipment are children of the scene itself, "Canvas". */
const WINDOW_PARENTS: readonly (string | undefined)[] = ['UIBox', 'publicLayoutNode', 'Canvas'];

/** The node that was touched last, and the window in which it lies. The cards should leave both visible. */
function findTouchedNodes(): readonly Node[] {
  const { x, y } = input.lastTouch;
  const [touchedNode] = input.hitTest(x, y, ['touch-start']).filter((node) => !node.passThrough);
  let window = touchedNode;
  while (window && !WINDOW_PARENTS.includes(window.parent?.name)) window = window.parent ?? undefined;
  return touchedNode && window ? [touchedNode, window] : [];
}

/** Covering the touched item counts this many times as much as covering its window. */
const TOUCHED_ITEM_WEIGHT = 100;

/** X positions at the sides of the screen where the cards cover as little as possible of the item and its window. */
function findSidePositions(area: Node, cardCount: number, touchedNodes: readonly Node[]): readonly number[] {
  const touchedAreas = touchedNodes.map((node, index) => {
    const { x } = area.toLocal(node.toWorld());
    const left = x + node.left * node.scale;
    const right = x + node.right * node.scale;
    return { left, right, weight: index === 0 ? TOUCHED_ITEM_WEIGHT : 1 };
  });
  const leftX = area.left + SCREEN_MARGIN + CARD_WIDTH / 2;
  const rightX = area.right - SCREEN_MARGIN - CARD_WIDTH / 2;
  const choices =
    cardCount === 1
      ? [[leftX], [rightX]]
      : [
          [leftX, leftX + CARD_DISTANCE],
          [leftX, rightX],
          [rightX - CARD_DISTANCE, rightX],
        ];
  const coveredWidth = (positions: readonly number[]) => {
    let sum = 0;
    for (const x of positions)
      for (const { left, right, weight } of touchedAreas) {
        const overlap = Math.min(right, x + CARD_WIDTH / 2) - Math.max(left, x - CARD_WIDTH / 2);
        sum += weight * Math.max(0, overlap);
      }
    return sum;
  };
  return choices.reduce((best, choice) => (coveredWidth(choice) < coveredWidth(best) ? choice : best));
}

/**
 * Places the cards at the sides of the screen. A card that was open stays where the player has put it, and the other
 * one comes beside it.
 */
function placeAtSide(
  area: Node,
  cards: readonly NewItemInfoWin[],
  openBefore: ReadonlySet<NewItemInfoWin>,
  touchedNodes: readonly Node[],
) {
  const maxHeight = Math.max(...cards.map(cardHeight));
  const positions = findSidePositions(area, cards.length, touchedNodes);
  const [mainCard] = cards;
  for (const [index, card] of cards.entries()) {
    const { node } = card;
    if (!openBefore.has(card)) {
      const isBesideOpenCard = mainCard && card !== mainCard && openBefore.has(mainCard);
      if (isBesideOpenCard) {
        const { x, y } = mainCard.node;
        const hasRoomOnRight = x + CARD_DISTANCE + CARD_WIDTH / 2 <= area.right;
        node.setPosition(hasRoomOnRight ? x + CARD_DISTANCE : x - CARD_DISTANCE, y);
      } else node.setPosition(positions[index] ?? 0, maxHeight / 2);
    }
    node.y = Math.max(node.y, area.bottom + SCREEN_MARGIN + cardHeight(card));
  }
}

/** Opens the card of an item or a skill, and beside it that of the item that is worn in its place. */
export function openNewItemInfoWin([itemOrSkill, inspected, , , guild]: GameEvents['OPEN_NEW_ITEM_INFO']) {
  const area = cardLayer();
  if (!itemOrSkill || !area) return;
  // A new card could cover them.
  const touchedNodes = findTouchedNodes();
  const openBefore = new Set([findCard(MAIN_CARD), findCard(WORN_CARD)].filter((card) => card !== null));
  const mainCard = findCard(MAIN_CARD) ?? openCard(MAIN_CARD);
  if (!mainCard) return;
  // To the front: if it was open before, it may lie behind a window.
  Config.MainScene?.touchStartSetIndex(mainCard.node);
  mainCard.initData(itemOrSkill, Boolean(inspected), guild);

  let wornCard = findCard(WORN_CARD);
  const isCompared = 'boItemCompare' in Config.g_serverconfigtxt && Config.g_OpenIdx !== OPEN_ITEMINFO_WIN_TYPE.HUMWIN;
  if (isCompared) {
    const isSkill = 'Def' in itemOrSkill;
    const slot = isSkill ? null : comparedSlot(itemOrSkill);
    if (slot === null) {
      wornCard?.close();
      wornCard = null;
    } else {
      wornCard ??= openCard(WORN_CARD);
      wornCard?.showWornItem(slot);
    }
  }
  const cards = wornCard ? [mainCard, wornCard] : [mainCard];
  if (Config.g_isOnWindows) {
    placeAtMouse(area, cards);
    const { x, y } = input.mousePoint;
    // The card closes when the mouse leaves this node.
    mainCard.nodeUnderMouse = input.hitTest(x, y, ['touch-start']).find((node) => !node.passThrough) ?? null;
  } else {
    placeAtSide(area, cards, openBefore, touchedNodes);
    mainCard.itemWindow = touchedNodes[1] ?? null;
  }
}
