import { Config } from '../../../defs/config';
import { U_Type } from '../../../defs/enums';
import { CM, SM } from '../../../defs/ids';
import type { TClientItem } from '../../../defs/records/item';
import type { ItemRequest } from '../../../defs/state/items';
import { EventMgr } from '../../../engine/event-bus';
import { delBagItems, isInBag, loadBagItemIcon } from '../../../items/lists/bag';
import * as hero from '../../../items/lists/hero';
import { indexOfItem } from '../../../items/lists/item-list';
import {
  dropRequests,
  requestBagList,
  takeAnsweredRequest,
  takeRequestForItem,
  updateRequestedItem,
} from '../../../items/lists/requests-in-flight';
import { heroAutounpack } from '../../../items/lists/unpack';
import { QueryHeroBagItems } from '../../../items/net/requests';
import type { Handlers } from '../../../net/dispatcher';
import type { Message } from '../../../net/message';
import { send } from '../../../net/send';
import { _MAKELONG } from '../../../net/words';
import { onlyWithHero } from './only-with-hero';

/** Tag of messages about titles, which aren't among the hero's items. */
const TITLE_TAG = 1;
/** When only this many pieces of an item are left, its next pack is opened. */
const UNPACK_THRESHOLD = 2;

const requestHeroBag = () => void send(QueryHeroBagItems());

/**
 * Called when a request was refused: puts its item back into the hero's bag. When an earlier answer has settled this
 * request, only the server knows what is left.
 */
function returnToHeroBag(request: ItemRequest | null) {
  if (request) hero.heroAddItem(request.item);
  else requestHeroBag();
}
/** Creates the handler for a refused request of one kind (`ident`): the item goes back into the hero's bag. */
const onItemRequestRefused =
  (ident: number) =>
  ({ record: makeIndex }: Message) =>
    returnToHeroBag(takeAnsweredRequest(ident, makeIndex));

/** Settles a request and returns the `MakeIndex` of its item, or -1 if no request was left. */
const settleRequest = (ident: number, makeIndex: number) => takeAnsweredRequest(ident, makeIndex)?.item.MakeIndex ?? -1;

/** Requests for which an item leaves the hero's bag before the server answers. */
const REMOVING_REQUESTS: readonly number[] = [
  CM.HEROEAT,
  CM.HERODROPITEM,
  CM.HEROPACKAGEITEM,
  CM.HEROTAKEONITEM,
  CM.HEROBAGTOMASTERBAG,
];
/** Whether the item has left the hero's bag for a request that isn't answered yet. The server may still list it. */
const isLeavingHeroBag = ({ MakeIndex }: TClientItem) =>
  !hero.getHeroBagItem(MakeIndex) &&
  Config.g_itemRequests.some(({ ident, item }) => item.MakeIndex === MakeIndex && REMOVING_REQUESTS.includes(ident));

/** Called when an item of the hero is gone for good: removes it wherever it lies. */
function removeHeroItem(makeIndex: number) {
  hero.delHeroItems(makeIndex);
  hero.delHeroBagItems(makeIndex);
  dropRequests(makeIndex);
}

/** Messages about the items that the hero carries and wears. */
export const heroItemHandlers: Handlers = {
  [SM.HEROBAGCOUNT]: ({ param: cellCount }) => {
    Config.g_HeroBagNum = cellCount;
    EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  },
  [SM.HEROBAGITEMS]: onlyWithHero(({ body: receivedItems }) => {
    const items = receivedItems.filter((item) => !isLeavingHeroBag(item));
    receivedItems.forEach(updateRequestedItem);
    hero.intHeroBagList();
    Config.g_HeroBagCount = items.length;
    for (const item of items) hero.heroAddItem(item);
    if (items.length === 0) EventMgr.raiseEvent('Show_HeroBag_Item_ico');
    loadBagItemIcon(items, () => EventMgr.raiseEvent('SHOWDRUG_ITEMS'));
  }),
  [SM.HEROADDITEM]: onlyWithHero((message) => {
    if (!message.raw) return;
    const { body: item } = message;
    // An item lies in one place only: it leaves the player's bag and the hero's worn items.
    if (isInBag(item)) delBagItems(item.MakeIndex);
    if (indexOfItem(Config.g_HeroItemList, item.MakeIndex) >= 0) hero.delHeroItems(item.MakeIndex);
    hero.heroAddItem(item);
  }),
  [SM.HERODELITEM]: onlyWithHero((message) => {
    if (message.raw && message.tag !== TITLE_TAG) removeHeroItem(message.body.MakeIndex);
  }),
  [SM.HERODELITEMS]: onlyWithHero((message) => {
    if (message.tag !== TITLE_TAG) for (const makeIndex of message.body) removeHeroItem(makeIndex);
  }),
  [SM.HEROUPDATEITEM]: (message) => {
    if (message.raw) hero.updateHeroItems(message.body);
  },

  [SM.SENDHEROUSEITEMS]: ({ body: items }) => {
    Config.g_HeroItemList = [];
    for (const item of items) Config.g_HeroItemList[item.tag] = item;
    // After a lost connection his window may still show what he wore before.
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', -1);
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
  },
  [SM.HERODURACHANGE]: onlyWithHero(({ record: Dura, param: slot, tag, series }) => {
    const item = Config.g_HeroItemList[slot];
    if (item) Object.assign(item, { Dura, DuraMax: _MAKELONG(tag, series) });
  }),

  [SM.HEROTAKEON_OK]: onlyWithHero(({ record: makeIndex }) => {
    const request = takeAnsweredRequest(CM.HEROTAKEONITEM, makeIndex);
    if (!request || request.index < 0 || request.index > Config.HighTUseItems) return;
    const { item, index: slot } = request;
    hero.delHeroBagItems(item.MakeIndex);
    item.tag = slot;
    Config.g_HeroItemList[slot] = item;
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', slot);
    EventMgr.raiseEvent('UPDATEHERO');
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
    Config.MainScene?.closeWindow('ScreenWin');
  }),
  [SM.HEROTAKEON_FAIL]: ({ record: makeIndex }) => {
    takeAnsweredRequest(CM.HEROTAKEONITEM, makeIndex);
    requestHeroBag();
  },
  [SM.HEROTAKEOFF_OK]: onlyWithHero(({ record: makeIndex }) => {
    // An earlier answer may have settled this request. The slot is then the one where the item still lies.
    const slot =
      takeAnsweredRequest(CM.HEROTAKEOFFITEM, makeIndex)?.index ?? indexOfItem(Config.g_HeroItemList, makeIndex);
    if (slot < 0) return;
    Config.g_HeroItemList[slot] = null;
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', slot);
    if (slot === U_Type.HELMET) EventMgr.raiseEvent('SHOW_HEROITEM_ICO', U_Type.HAT);
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
  }),
  [SM.HEROTAKEOFF_FAIL]: ({ record: makeIndex }) => {
    takeAnsweredRequest(CM.HEROTAKEOFFITEM, makeIndex);
    hero.recountHeroBag();
  },

  [SM.HEROEAT_OK]: ({ record: makeIndex }) => {
    const item = takeAnsweredRequest(CM.HEROEAT, makeIndex)?.item;
    if (!item) return requestHeroBag();
    const isUnpacking = heroAutounpack(UNPACK_THRESHOLD, item.s.Name);
    if (!isUnpacking) Config.g_DrugButNumber = -1;
  },
  [SM.HEROEAT_FAIL]: onItemRequestRefused(CM.HEROEAT),
  [SM.HERODROPITEM_SUCCESS]: ({ record: makeIndex }) => {
    if (!takeRequestForItem(CM.HERODROPITEM, makeIndex)) requestHeroBag();
  },
  [SM.HERODROPITEM_FAIL]: ({ record: makeIndex }) => returnToHeroBag(takeRequestForItem(CM.HERODROPITEM, makeIndex)),

  [SM.HEROPACKAGEITEM_OK]: ({ record: makeIndex, body: item }) => {
    takeAnsweredRequest(CM.HEROPACKAGEITEM, makeIndex);
    hero.heroAddItem(item);
  },
  [SM.HEROPACKAGEITEM_FAIL]: onItemRequestRefused(CM.HEROPACKAGEITEM),
  [SM.HEROOVERLAPITEM_OK]: ({ record: makeIndex }) => {
    const source = takeAnsweredRequest(CM.HEROOVERLAPITEM, makeIndex)?.item;
    if (source) hero.removeEmptiedStack(source.MakeIndex);
  },
  [SM.HEROOVERLAPITEM_FAIL]: ({ record: makeIndex }) => void takeAnsweredRequest(CM.HEROOVERLAPITEM, makeIndex),

  // Both ways the client has moved the item already; a late answer to another request may have brought it back.
  [SM.MASTERBAGTOHEROBAG_OK]: ({ record: makeIndex }) => delBagItems(settleRequest(CM.MASTERBAGTOHEROBAG, makeIndex)),
  [SM.MASTERBAGTOHEROBAG_FAIL]: ({ record: makeIndex }) => {
    takeAnsweredRequest(CM.MASTERBAGTOHEROBAG, makeIndex);
    hero.recountHeroBag();
    // The item may be in either of the two bags.
    requestBagList();
    requestHeroBag();
  },
  [SM.HEROBAGTOMASTERBAG_OK]: ({ record: makeIndex }) =>
    hero.delHeroBagItems(settleRequest(CM.HEROBAGTOMASTERBAG, makeIndex)),
  [SM.HEROBAGTOMASTERBAG_FAIL]: ({ record: makeIndex }) => {
    delBagItems(settleRequest(CM.HEROBAGTOMASTERBAG, makeIndex));
    // The item may have taken the last place in the bag, which another one needed to come back.
    requestBagList();
    requestHeroBag();
  },
};
