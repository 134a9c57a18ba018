import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { confirm } from '../../ui/kit/index';
import { askForCount } from '../ask-for-count';
import { actOn, hideItemCard } from '../item-card';
import { askFromBag, getBagIndexItems } from '../lists/bag';
import { drugnullforidx, isDrug, refillSlot } from '../lists/drug-bar';
import { sendDropItem } from '../net/requests';
import { isCountedWhenThrown, piecesOf } from '../rules/stacks';

/** Lays `count` pieces of an item of the bag on the ground. The server gives back what it leaves of a stack. */
export function throwAway(item: TClientItem, count: number) {
  if (!askFromBag(item, sendDropItem(item, count))) return false;
  if (count >= piecesOf(item)) drugnullforidx(item.s.Name);
  Config.g_selfdropitem.push(item.MakeIndex);
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  return true;
}

/** The same for a single thing, whose place on the drug bar one like it takes. */
export function throwOne(item: TClientItem) {
  if (throwAway(item, 1) && isDrug(item)) refillSlot(item);
}

function throwOnTheGround({ MakeIndex }: TClientItem) {
  const item = getBagIndexItems(MakeIndex);
  actOn(item);
  if (!item) return;
  if (!isCountedWhenThrown(item)) return throwOne(item);
  askForCount('请输入要丢弃的数量！', (count) => throwAway(item, count));
}

/** An item was dragged out of the bag to where nothing takes it. It stays there until the player has said yes. */
export function askToThrow(item: TClientItem) {
  hideItemCard();
  confirm('你确定要丢弃物品吗？', () => throwOnTheGround(item));
}
