import { Config } from '../../../defs/config';
import { U_Type } from '../../../defs/enums';
import { CM, SM } from '../../../defs/ids';
import type { TClientItem } from '../../../defs/records/item';
import type { ItemRequest } from '../../../defs/state/items';
import { EventMgr } from '../../../engine/event-bus';
import { delBagItems, isInBag, loadBagItemIcon } from '../../../items/lists/bag';
import * as hero from '../../../items/lists/hero';
import { placeOf } from '../../../items/lists/item-list';
import { askForBag, dropRequests, renewRequested, settle, settleOf } from '../../../items/lists/requests-in-flight';
import { heroAutounpack } from '../../../items/lists/unpack';
import { QueryHeroBagItems } from '../../../items/net/requests';
import type { Handlers } from '../../../net/dispatcher';
import type { Message } from '../../../net/message';
import { send } from '../../../net/send';
import { _MAKELONG } from '../../../net/words';
import { ofHero } from './of-hero';

/** Tag of messages about titles, which aren't among the hero's items. */
const TITLE = 1;
const FEW = 2;

const askForHeroBag = () => void send(QueryHeroBagItems());

/** A refusal gives it back. When an earlier answer has settled this request, only the server knows what is left. */
function giveBack(asked: ItemRequest | null) {
  if (asked) hero.heroAddItem(asked.item);
  else askForHeroBag();
}
const refused = (ident: number) => (message: Message) => giveBack(settle(ident, message.record));

/** For these an item leaves the hero's bag before the server answers. */
const TAKES_OUT: readonly number[] = [
  ...[CM.HEROEAT, CM.HERODROPITEM, CM.HEROPACKAGEITEM, CM.HEROTAKEONITEM, CM.HEROBAGTOMASTERBAG],
];
/** Whether the client has taken the item out for a request that wasn't answered yet when the server sent the bag. */
const hasLeft = ({ MakeIndex }: TClientItem) =>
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
  },
  [SM.HEROBAGITEMS]: ofHero(({ body: all }) => {
    const items = all.filter((item) => !hasLeft(item));
    all.forEach(renewRequested);
    hero.intHeroBagList();
    Config.g_HeroBagCount = items.length;
    for (const item of items) hero.heroAddItem(item);
    if (items.length === 0) EventMgr.raiseEvent('Show_HeroBag_Item_ico');
    loadBagItemIcon(items, () => EventMgr.raiseEvent('SHOWDRUG_ITEMS'));
  }),
  [SM.HEROADDITEM]: ofHero((message) => {
    if (!message.raw) return;
    const { body: item } = message;
    // An item lies in one place only: it leaves the player's bag and the hero's worn items.
    if (isInBag(item)) delBagItems(item.MakeIndex);
    if (placeOf(Config.g_HeroItemList, item.MakeIndex) >= 0) hero.delHeroItems(item.MakeIndex);
    hero.heroAddItem(item);
  }),
  [SM.HERODELITEM]: ofHero((message) => {
    if (message.raw && message.tag !== TITLE) itemGone(message.body.MakeIndex);
  }),
  [SM.HERODELITEMS]: ofHero((message) => {
    if (message.tag !== TITLE) for (const makeIndex of message.body) itemGone(makeIndex);
  }),
  [SM.HEROUPDATEITEM]: (message) => {
    if (message.raw) hero.updateHeroItems(message.body);
  },

  [SM.SENDHEROUSEITEMS]: ({ body: items }) => {
    Config.g_HeroItemList = [];
    for (const item of items) Config.g_HeroItemList[item.tag] = item;
  },
  [SM.HERODURACHANGE]: ofHero(({ record: Dura, param: slot, tag, series }) => {
    const item = Config.g_HeroItemList[slot];
    if (item) Object.assign(item, { Dura, DuraMax: _MAKELONG(tag, series) });
  }),

  [SM.HEROTAKEON_OK]: ofHero(({ record }) => {
    const asked = settle(CM.HEROTAKEONITEM, record);
    if (!asked || asked.index < 0 || asked.index > Config.HighTUseItems) return;
    hero.delHeroBagItems(asked.item.MakeIndex);
    Config.g_HeroItemList[asked.index] = Object.assign(asked.item, { tag: asked.index });
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', asked.index);
    EventMgr.raiseEvent('UPDATEHERO');
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
    Config.MainScene?.closeWindow('ScreenWin');
  }),
  [SM.HEROTAKEON_FAIL]: ({ record }) => {
    settle(CM.HEROTAKEONITEM, record);
    askForHeroBag();
  },
  [SM.HEROTAKEOFF_OK]: ofHero(({ record }) => {
    // The answer to an earlier request may have settled this one.
    const slot = settle(CM.HEROTAKEOFFITEM, record)?.index ?? placeOf(Config.g_HeroItemList, record);
    if (slot < 0) return;
    Config.g_HeroItemList[slot] = null;
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', slot);
    if (slot === U_Type.HELMET) EventMgr.raiseEvent('SHOW_HEROITEM_ICO', U_Type.HAT);
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
  }),
  [SM.HEROTAKEOFF_FAIL]: ({ record }) => {
    settle(CM.HEROTAKEOFFITEM, record);
    hero.countHeroBag();
  },

  [SM.HEROEAT_OK]: ({ record }) => {
    const item = settle(CM.HEROEAT, record)?.item;
    if (!item) askForHeroBag();
    else if (!heroAutounpack(FEW, item.s.Name)) Config.g_DrugButNumber = -1;
  },
  [SM.HEROEAT_FAIL]: refused(CM.HEROEAT),
  [SM.HERODROPITEM_SUCCESS]: ({ record }) => {
    if (!settleOf(CM.HERODROPITEM, record)) askForHeroBag();
  },
  [SM.HERODROPITEM_FAIL]: ({ record }) => giveBack(settleOf(CM.HERODROPITEM, record)),

  [SM.HEROPACKAGEITEM_OK]: ({ record, body: item }) => {
    settle(CM.HEROPACKAGEITEM, record);
    hero.heroAddItem(item);
  },
  [SM.HEROPACKAGEITEM_FAIL]: refused(CM.HEROPACKAGEITEM),
  [SM.HEROOVERLAPITEM_OK]: ({ record }) => {
    const source = settle(CM.HEROOVERLAPITEM, record)?.item;
    if (source) hero.closeHeroBagGap(source.MakeIndex);
  },
  [SM.HEROOVERLAPITEM_FAIL]: ({ record }) => void settle(CM.HEROOVERLAPITEM, record),

  // Both ways the client has moved the item already; a late answer to another request may have brought it back.
  [SM.MASTERBAGTOHEROBAG_OK]: ({ record }) => delBagItems(settle(CM.MASTERBAGTOHEROBAG, record)?.item.MakeIndex ?? -1),
  [SM.MASTERBAGTOHEROBAG_FAIL]: ({ record }) => {
    settle(CM.MASTERBAGTOHEROBAG, record);
    hero.countHeroBag();
    // The item may be in either of the two bags.
    askForBag();
    askForHeroBag();
  },
  [SM.HEROBAGTOMASTERBAG_OK]: ({ record }) =>
    hero.delHeroBagItems(settle(CM.HEROBAGTOMASTERBAG, record)?.item.MakeIndex ?? -1),
  [SM.HEROBAGTOMASTERBAG_FAIL]: ({ record }) => {
    delBagItems(settle(CM.HEROBAGTOMASTERBAG, record)?.item.MakeIndex ?? -1);
    // The item may have taken the last place in the bag, which another one needed to come back.
    askForBag();
    askForHeroBag();
  },
};
