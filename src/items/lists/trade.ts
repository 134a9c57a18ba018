import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { stackCount } from '../rules/stacks';
import { addItemNewBag } from './bag';
import { placeOf, putInFirstEmpty } from './item-list';

/** Lays an item on the own side; true when there is no room. */
export function addJiaoYiItems(item: TClientItem): boolean {
  if (putInFirstEmpty(Config.g_MyJiaoYiList, item) < 0) return true;
  EventMgr.raiseEvent('item_hint', [item, -stackCount(item)]);
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
  return false;
}

export function delJiaoYiItems(makeIndex: number) {
  const place = placeOf(Config.g_MyJiaoYiList, makeIndex);
  const item = Config.g_MyJiaoYiList[place];
  if (!item) return;
  EventMgr.raiseEvent('item_hint', [item, stackCount(item)]);
  Config.g_MyJiaoYiList[place] = null;
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
}

/** There is no trade: the own items come back. */
export function closeJiaoYi() {
  for (const [place, item] of Config.g_MyJiaoYiList.entries()) {
    if (!item) continue;
    EventMgr.raiseEvent('item_hint', [item, stackCount(item)]);
    addItemNewBag(item);
    Config.g_MyJiaoYiList[place] = null;
  }
}

export function addHumJiaoYiItems(item: TClientItem) {
  putInFirstEmpty(Config.g_HumJiaoYiList, item);
  EventMgr.raiseEvent('UPDATE_HUM_LIST_REFRESH');
}

export function delHumJiaoYiItems(makeIndex: number) {
  if (makeIndex === -1) return;
  const place = placeOf(Config.g_HumJiaoYiList, makeIndex);
  if (place >= 0) Config.g_HumJiaoYiList[place] = null;
  EventMgr.raiseEvent('UPDATE_HUM_LIST_REFRESH');
}

/** Nothing lies on either side any more, and nothing comes back. */
export function emptyJiaoYi() {
  Config.g_MyJiaoYiList.fill(null);
  Config.g_HumJiaoYiList.fill(null);
}

const WINDOW = 'MakeDeal';
const BAG_X = -200;

/** Opens the trade window beside the bag, or closes it. */
export function ShowJiaoYi(open: boolean) {
  const windows = Config.MainScene;
  if (!open) {
    console.log('被通知取消交易');
    windows?.closeWindow(WINDOW);
  } else if (!windows?.instanceOfMem(WINDOW)) {
    windows?.instanceOfMem('BagWin')?.setPosition(BAG_X, 0);
    windows?.open(WINDOW);
  }
}
