import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { onShowTip } from '../../ui/alert';
import { confirm } from '../../ui/kit/index';
import { delBagItems, getBagIndexItems } from '../lists/bag';
import { drugnullforidx, isDrug, refillSlot } from '../lists/drug-bar';
import { ask } from '../lists/requests-in-flight';
import { sendDropItem } from '../net/requests';
import { isCountedWhenThrown } from '../rules/stacks';

/** A typed count; 0 for anything but a whole number above 0. */
export const typedCount = (text: string) => (/^\d+$/.test(text.trim()) ? Number(text) : 0);

/** Lays `count` pieces of an item of the bag on the ground. The server gives back what it leaves of a stack. */
function throwAway(makeIndex: number, count: number) {
  const item = getBagIndexItems(makeIndex);
  if (!item || !ask(sendDropItem(item, count), item)) return false;
  Config.g_MoveItems.Items = null;
  delBagItems(makeIndex);
  drugnullforidx(item.s.Name);
  Config.g_selfdropitem.push(makeIndex);
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  return true;
}

function throwOnTheGround({ MakeIndex }: TClientItem) {
  const item = getBagIndexItems(MakeIndex);
  Config.g_MoveItems = { Items: item, Index: -1 };
  if (!item) return;
  if (!isCountedWhenThrown(item)) {
    if (throwAway(MakeIndex, 1) && isDrug(item)) refillSlot(item);
    return;
  }
  onShowTip('请输入要丢弃的数量！', 4, (typed) => {
    const count = typedCount(typed);
    if (count > 0) throwAway(MakeIndex, count);
  });
}

/** An item was dragged out of the bag to where nothing takes it. It stays there until the player has said yes. */
export function askToThrow(item: TClientItem) {
  EventMgr.raiseEvent('CLOSE_NEW_ITEM_INFO');
  confirm('你确定要丢弃物品吗？', () => throwOnTheGround(item));
}
