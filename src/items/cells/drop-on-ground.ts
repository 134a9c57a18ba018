import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { confirm } from '../../ui/kit/index';
import { askForCount } from '../ask-for-count';
import { chooseItem, hideItemCard } from '../item-card';
import { getBagIndexItems, sendAndTakeFromBag } from '../lists/bag';
import { drugnullforidx as clearUsedUpPotion, isDrug, refillDrugSlot } from '../lists/drug-bar';
import { sendDropItem } from '../net/requests';
import { asksCountOnDrag, stackCount } from '../rules/stacks';

/** Drops `count` pieces of an item of the bag on the ground. The server sends the rest of a stack back. */
export function dropOnGround(item: TClientItem, count: number) {
  if (!sendAndTakeFromBag(item, sendDropItem(item, count))) return false;
  if (count >= stackCount(item)) clearUsedUpPotion(item.s.Name);
  Config.g_selfdropitem.push(item.MakeIndex);
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  return true;
}

/** Drops a single item on the ground. If it was on the drug bar, a similar one takes its place there. */
export function dropSingleItem(item: TClientItem) {
  if (dropOnGround(item, 1) && isDrug(item)) refillDrugSlot(item);
}

/** Drops an item, after the player has said how many pieces of a stack. */
function dropBagItem({ MakeIndex }: TClientItem) {
  const item = getBagIndexItems(MakeIndex);
  chooseItem(item);
  if (!item) return;
  if (!asksCountOnDrag(item)) return dropSingleItem(item);
  askForCount('请输入要丢弃的数量！', (count) => dropOnGround(item, count));
}

/** Asks whether to drop an item that was dragged out of the bag. It stays in the bag until the player agrees. */
export function confirmDrop(item: TClientItem) {
  hideItemCard();
  confirm('你确定要丢弃物品吗？', () => dropBagItem(item));
}
