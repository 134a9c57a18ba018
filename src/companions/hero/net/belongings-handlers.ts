import { Config } from '../../../defs/config';
import { U_Type } from '../../../defs/enums';
import { CM, SM } from '../../../defs/ids';
import type { TClientItem } from '../../../defs/records/item';
import type { ItemRequest } from '../../../defs/state/items';
import { EventMgr } from '../../../engine/event-bus';
import { delBagItems, isInBag, loadBagItemIcon } from '../../../items/lists/bag';
import * as hero from '../../../items/lists/hero';
import { placeOf } from '../../../items/lists/item-list';
import {
  askForBag,
  dropRequests,
  renewRequested,
  takeAnsweredRequest,
  takeRequestForItem,
} from '../../../items/lists/requests-in-flight';
import { heroAutounpack } from '../../../items/lists/unpack';
import { QueryHeroBagItems } from '../../../items/net/requests';
import type { Handlers } from '../../../net/dispatcher';
import type { Message } from '../../../net/message';
import { send } from '../../../net/send';
import { _MAKELONG } from '../../../net/words';
import { onlyWithHero } from './only-with-hero';

/** Tag of messages about titles, which aren't among the hero's items. */
const TITLE = 1;
const FEW = 2;

const askForHeroBag = () => void send(QueryHeroBagItems());

/** A refusal gives it back. When an earlier answer has settled this request, only the server knows what is left. */
function giveBack(asked: ItemRequest | null) {
  if (asked) hero.heroAddItem(asked.item);
  else askForHeroBag();
}
const giveBackItemOf = (ident: number) => (message: Message) => giveBack(takeAnsweredRequest(ident, message.record));

/** Settles a request and returns the id of its item, or -1 if no request was left. */
const settleItem = (ident: number, record: number) => takeAnsweredRequest(ident, record)?.item.MakeIndex ?? -1;

/** For these an item leaves the hero's bag before the server answers. */
const TAKES_OUT: readonly number[] = [
  CM.HEROEAT,
  CM.HERODROPITEM,
  CM.HEROPACKAGEITEM,
  CM.HEROTAKEONITEM,
  CM.HEROBAGTOMASTERBAG,
];
/** Whether the client has taken the item out for a request that wasn't answered yet when the server sent the bag. */
const isTakenOut = ({ MakeIndex }: TClientItem) =>
  !hero.getHeroBagItem(MakeIndex) &&
  Config.g_itemRequests.some(({ ident, item }) => item.MakeIndex === MakeIndex && TAKES_OUT.includes(ident));

function itemGone(makeIndex: number) {
  hero.delHeroItems(makeIndex);
  hero.delHeroBagItems(makeIndex);
  dropRequests(makeIndex);
}

/** What the hero carries and wears. */
export const belongingsHandlers: Handlers = {
  [SM.HEROBAGCOUNT]: ({ param }) => {
    Config.g_HeroBagNum = param;
    EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  },
  [SM.HEROBAGITEMS]: onlyWithHero(({ body: all }) => {
    const items = all.filter((item) => !isTakenOut(item));
    all.forEach(renewRequested);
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
    if (placeOf(Config.g_HeroItemList, item.MakeIndex) >= 0) hero.delHeroItems(item.MakeIndex);
    hero.heroAddItem(item);
  }),
  [SM.HERODELITEM]: onlyWithHero((message) => {
    if (message.raw && message.tag !== TITLE) itemGone(message.body.MakeIndex);
  }),
  [SM.HERODELITEMS]: onlyWithHero((message) => {
    if (message.tag !== TITLE) for (const makeIndex of message.body) itemGone(makeIndex);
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

  [SM.HEROTAKEON_OK]: onlyWithHero(({ record }) => {
    const asked = takeAnsweredRequest(CM.HEROTAKEONITEM, record);
    if (!asked || asked.index < 0 || asked.index > Config.HighTUseItems) return;
    const { item, index: slot } = asked;
    hero.delHeroBagItems(item.MakeIndex);
    item.tag = slot;
    Config.g_HeroItemList[slot] = item;
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', slot);
    EventMgr.raiseEvent('UPDATEHERO');
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
    Config.MainScene?.closeWindow('ScreenWin');
  }),
  [SM.HEROTAKEON_FAIL]: ({ record }) => {
    takeAnsweredRequest(CM.HEROTAKEONITEM, record);
    askForHeroBag();
  },
  [SM.HEROTAKEOFF_OK]: onlyWithHero(({ record }) => {
    // An earlier answer may have settled this request. The slot is then the one where the item still lies.
    const slot = takeAnsweredRequest(CM.HEROTAKEOFFITEM, record)?.index ?? placeOf(Config.g_HeroItemList, record);
    if (slot < 0) return;
    Config.g_HeroItemList[slot] = null;
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', slot);
    if (slot === U_Type.HELMET) EventMgr.raiseEvent('SHOW_HEROITEM_ICO', U_Type.HAT);
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
  }),
  [SM.HEROTAKEOFF_FAIL]: ({ record }) => {
    takeAnsweredRequest(CM.HEROTAKEOFFITEM, record);
    hero.countHeroBag();
  },

  [SM.HEROEAT_OK]: ({ record }) => {
    const item = takeAnsweredRequest(CM.HEROEAT, record)?.item;
    if (!item) return askForHeroBag();
    const isUnpacking = heroAutounpack(FEW, item.s.Name);
    if (!isUnpacking) Config.g_DrugButNumber = -1;
  },
  [SM.HEROEAT_FAIL]: giveBackItemOf(CM.HEROEAT),
  [SM.HERODROPITEM_SUCCESS]: ({ record }) => {
    if (!takeRequestForItem(CM.HERODROPITEM, record)) askForHeroBag();
  },
  [SM.HERODROPITEM_FAIL]: ({ record }) => giveBack(takeRequestForItem(CM.HERODROPITEM, record)),

  [SM.HEROPACKAGEITEM_OK]: ({ record, body: item }) => {
    takeAnsweredRequest(CM.HEROPACKAGEITEM, record);
    hero.heroAddItem(item);
  },
  [SM.HEROPACKAGEITEM_FAIL]: giveBackItemOf(CM.HEROPACKAGEITEM),
  [SM.HEROOVERLAPITEM_OK]: ({ record }) => {
    const source = takeAnsweredRequest(CM.HEROOVERLAPITEM, record)?.item;
    if (source) hero.closeHeroBagGap(source.MakeIndex);
  },
  [SM.HEROOVERLAPITEM_FAIL]: ({ record }) => void takeAnsweredRequest(CM.HEROOVERLAPITEM, record),

  // Both ways the client has moved the item already; a late answer to another request may have brought it back.
  [SM.MASTERBAGTOHEROBAG_OK]: ({ record }) => delBagItems(settleItem(CM.MASTERBAGTOHEROBAG, record)),
  [SM.MASTERBAGTOHEROBAG_FAIL]: ({ record }) => {
    takeAnsweredRequest(CM.MASTERBAGTOHEROBAG, record);
    hero.countHeroBag();
    // The item may be in either of the two bags.
    askForBag();
    askForHeroBag();
  },
  [SM.HEROBAGTOMASTERBAG_OK]: ({ record }) => hero.delHeroBagItems(settleItem(CM.HEROBAGTOMASTERBAG, record)),
  [SM.HEROBAGTOMASTERBAG_FAIL]: ({ record }) => {
    delBagItems(settleItem(CM.HEROBAGTOMASTERBAG, record));
    // The item may have taken the last place in the bag, which another one needed to come back.
    askForBag();
    askForHeroBag();
  },
};
