import { Config } from '../../../defs/config';
import { SHOW_SCREEN_TYPE } from '../../../defs/enums';
import type { TClientItem } from '../../../defs/records/item';
import { onShowTip } from '../../../ui/alert';
import { toUnloadEquip } from '../../item-moves';
import { placeOf } from '../../lists/item-list';
import { sendItemRequest } from '../../lists/requests-in-flight';
import { HeroTakeOffItem } from '../../net/requests';
import { showScreen } from '../../picker/screen-win';
import { getItemType } from '../../rules/slots';
import type { Deeds } from './deed';

function takeOff(item: TClientItem) {
  const slot = placeOf(Config.g_UserItemList, item.MakeIndex);
  if (slot >= 0) toUnloadEquip(item, slot);
}

export const requireHeroRoom = () => {
  const hasRoom = Config.g_HeroBagNum > Config.g_HeroBagCount;
  if (!hasRoom) onShowTip('英雄背包已满！！！');
  return hasRoom;
};

function takeOffHero(item: TClientItem) {
  const slot = placeOf(Config.g_HeroItemList, item.MakeIndex);
  if (slot < 0 || !requireHeroRoom()) return;
  const isSent = sendItemRequest(HeroTakeOffItem(item, slot), item, slot);
  if (isSent) Config.g_HeroBagCount++;
}

/** Actions for worn items. */
export const wornDeeds = {
  卸下: ({ item }) => takeOff(item),
  取消设置: ({ item }) => takeOff(item),
  替换: ({ item }) => showScreen(getItemType(item.s), SHOW_SCREEN_TYPE.HUM),
  英雄卸下: ({ item }) => takeOffHero(item),
  英雄替换: ({ item }) => showScreen(getItemType(item.s), SHOW_SCREEN_TYPE.HERO),
} satisfies Deeds;
