import { Config } from '../../../defs/config';
import { SHOW_SCREEN_TYPE } from '../../../defs/enums';
import type { TClientItem } from '../../../defs/records/item';
import { onShowTip } from '../../../ui/alert';
import { toUnloadEquip } from '../../item-moves';
import { indexOfItem } from '../../lists/item-list';
import { sendItemRequest } from '../../lists/requests-in-flight';
import { HeroTakeOffItem } from '../../net/requests';
import { showScreen } from '../../picker/screen-win';
import { getItemType } from '../../rules/slots';
import type { ActionTable } from './item-action';

function takeOffItem(item: TClientItem) {
  const slot = indexOfItem(Config.g_UserItemList, item.MakeIndex);
  if (slot >= 0) toUnloadEquip(item, slot);
}

/** Whether the hero's bag has room for another item. If not, tells the player. */
export const checkHeroBagRoom = () => {
  const hasRoom = Config.g_HeroBagNum > Config.g_HeroBagCount;
  if (!hasRoom) onShowTip('英雄背包已满！！！');
  return hasRoom;
};

function takeOffHeroItem(item: TClientItem) {
  const slot = indexOfItem(Config.g_HeroItemList, item.MakeIndex);
  if (slot < 0 || !checkHeroBagRoom()) return;
  const isSent = sendItemRequest(HeroTakeOffItem(item, slot), item, slot);
  // It takes its place in the hero's bag before the server has answered.
  if (isSent) Config.g_HeroBagCount++;
}

/** What the buttons on the card of a worn item do, by their captions. */
export const wornActions = {
  卸下: ({ item }) => takeOffItem(item),
  取消设置: ({ item }) => takeOffItem(item),
  替换: ({ item }) => showScreen(getItemType(item.s), SHOW_SCREEN_TYPE.HUM),
  英雄卸下: ({ item }) => takeOffHeroItem(item),
  英雄替换: ({ item }) => showScreen(getItemType(item.s), SHOW_SCREEN_TYPE.HERO),
} satisfies ActionTable;
