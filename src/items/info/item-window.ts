import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { input } from '../../engine/controls/input';
import type { GameEvents } from '../../engine/event-bus';
import type { Node } from '../../engine/tree/node';
import { getItemType } from '../rules/slots';
import { NewItemInfoWin, newItemInfoWin } from './new-item-info-win';
import { CARD } from './new-item-info-win.layout';

const MAIN = newItemInfoWin.name;
const WORN = 'comparison1';
/** Space between the two cards. */
const GAP = 4;
const STEP = CARD + GAP;
const MARGIN = 2;
const FROM_MOUSE = 5;

/** On the desktop the cards lie over everything, like what is dragged. */
const layer = () => (Config.g_isOnWindows ? Config.CurScene?.dragLayer : Config.CurScene?.UIBox) ?? null;
const findCard = (name: string) => layer()?.child(name)?.get(NewItemInfoWin) ?? null;

/**
 * Whether the desktop shows an item under the mouse.
 * @public
 */
export const isOpenItemInfo = () => Config.CurScene?.dragLayer?.child(MAIN) !== null;

function openCard(name: string) {
  const node = newItemInfoWin.make();
  node.name = name;
  if (Config.g_isOnWindows) layer()?.addChild(node);
  else Config.MainScene?.openWindow(node);
  return node.get(NewItemInfoWin);
}

/** The slot of the worn item with which an item is compared; null when there is none. */
function wornSlot(item: TClientItem): number | null {
  const slot = getItemType(item.s);
  const worn = Config.g_UserItemList[slot];
  return worn && worn.MakeIndex !== item.MakeIndex ? slot : null;
}

const heightOf = ({ node, panel }: NewItemInfoWin) => panel.height * node.scale;

/** Places the cards beside the mouse, but never outside the screen. */
function placeAtMouse(area: Node, cards: readonly NewItemInfoWin[]) {
  const mouse = area.toLocal(Config.g_pcMousePoint);
  const widths = cards.map(({ node }) => CARD * node.scale);
  const totalWidth = widths.reduce((sum, width) => sum + width + GAP, -GAP);
  const top = Math.max(mouse.y - FROM_MOUSE, area.bottom + Math.max(...cards.map(heightOf)));
  let left = Math.max(area.left, Math.min(mouse.x + FROM_MOUSE, area.right - totalWidth));
  for (const [index, { node }] of cards.entries()) {
    const width = widths[index] ?? 0;
    node.setPosition(left + width / 2, top);
    left += width + GAP;
  }
}

/** Names of the nodes that contain windows. Offers of equipment are children of the scene itself, "Canvas". */
const PARENTS: readonly (string | undefined)[] = ['UIBox', 'publicLayoutNode', 'Canvas'];

/** What was touched, and the window in which it lies. */
function touched(): readonly Node[] {
  const place = input.lastTouch;
  const [item] = input.under(place.x, place.y, ['touch-start']).filter((node) => !node.passThrough);
  let window = item;
  while (window && !PARENTS.includes(window.parent?.name)) window = window.parent ?? undefined;
  return item && window ? [item, window] : [];
}

/** Covering the touched item counts this many times as much as covering its window. */
const ITEM_MATTERS = 100;

/** X positions at the sides of the screen where the cards cover as little as possible of the item and its window. */
function placesAtSide(area: Node, count: number): readonly number[] {
  const touchedAreas = touched().map((node, index) => {
    const { x } = area.toLocal(node.toWorld());
    const left = x + node.left * node.scale;
    const right = x + node.right * node.scale;
    return { left, right, weight: index === 0 ? ITEM_MATTERS : 1 };
  });
  const first = area.left + MARGIN + CARD / 2;
  const last = area.right - MARGIN - CARD / 2;
  const choices =
    count === 1
      ? [[first], [last]]
      : [
          [first, first + STEP],
          [first, last],
          [last - STEP, last],
        ];
  const covered = (places: readonly number[]) => {
    let sum = 0;
    for (const x of places)
      for (const { left, right, weight } of touchedAreas) {
        const overlap = Math.min(right, x + CARD / 2) - Math.max(left, x - CARD / 2);
        sum += weight * Math.max(0, overlap);
      }
    return sum;
  };
  return choices.reduce((best, one) => (covered(one) < covered(best) ? one : best));
}

/** A card that is open stays where the player has put it, and the other one comes beside it. */
function placeAtSide(area: Node, cards: readonly NewItemInfoWin[], wereOpen: ReadonlySet<NewItemInfoWin>) {
  const height = Math.max(...cards.map(heightOf));
  const places = placesAtSide(area, cards.length);
  const [main] = cards;
  for (const [index, card] of cards.entries()) {
    const { node } = card;
    if (!wereOpen.has(card)) {
      const isBesideOpenCard = main && card !== main && wereOpen.has(main);
      if (isBesideOpenCard) {
        const { x, y } = main.node;
        const hasRoomOnRight = x + STEP + CARD / 2 <= area.right;
        node.setPosition(hasRoomOnRight ? x + STEP : x - STEP, y);
      } else node.setPosition(places[index] ?? 0, height / 2);
    }
    node.y = Math.max(node.y, area.bottom + MARGIN + heightOf(card));
  }
}

/** Shows an item or a skill, and beside it what is worn in its place. */
export function openNewItemInfoWin([shown, inspected, , , guild]: GameEvents['OPEN_NEW_ITEM_INFO']) {
  const area = layer();
  if (!shown || !area) return;
  const wereOpen = new Set([findCard(MAIN), findCard(WORN)].filter((card) => card !== null));
  const main = findCard(MAIN) ?? openCard(MAIN);
  if (!main) return;
  Config.MainScene?.touchStartSetIndex(main.node);
  main.initData(shown, Boolean(inspected), guild);

  let worn = findCard(WORN);
  const isCompared = 'boItemCompare' in Config.g_serverconfigtxt && Config.g_OpenIdx !== OPEN_ITEMINFO_WIN_TYPE.HUMWIN;
  if (isCompared) {
    const slot = 'Def' in shown ? null : wornSlot(shown);
    if (slot === null) {
      worn?.close();
      worn = null;
    } else {
      worn ??= openCard(WORN);
      worn?.showWorn(slot);
    }
  }
  const cards = worn ? [main, worn] : [main];
  if (Config.g_isOnWindows) {
    placeAtMouse(area, cards);
    const { x, y } = input.mousePoint;
    main.nodeUnderMouse = input.under(x, y, ['touch-start']).find((node) => !node.passThrough) ?? null;
  } else placeAtSide(area, cards, wereOpen);
}
