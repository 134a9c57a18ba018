import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import { CM, SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { send } from '../../net/send';
import { _LOBYTE, _MAKELONG } from '../../net/words';
import { addItemNewBag, delBagItems, loadBagItemIcon } from '../lists/bag';
import * as hero from '../lists/hero';
import { dropRequests, settle, settleOf } from '../lists/requests-in-flight';
import { addHeroMagic, delHeroMagic, updateHeroMagicLvExp } from '../lists/skills';
import { heroAutounpack } from '../lists/unpack';
import { QueryHeroBagItems } from './requests';

/** Titles are no part of the hero's things. */
const TITLE = 1;
const FEW = 2;

/** Most of these say something only while the player has a hero. */
const ofHero =
  <Body>(handle: (message: Message<Body>) => void) =>
  (message: Message<Body>) => {
    if (Config.g_myHero) handle(message);
  };
const refused = (ident: number) => (message: Message) => hero.heroAddItem(settle(ident, message.record)?.item);
const askForBag = () => void send(QueryHeroBagItems());

function itemGone(makeIndex: number) {
  hero.delHeroItems(makeIndex);
  hero.delHeroBagItems(makeIndex);
  dropRequests(makeIndex);
}

/** What the hero carries, wears and has learned. */
export const heroHandlers: Handlers = {
  [SM.HEROBAGCOUNT]: ({ param }) => {
    Config.g_HeroBagNum = param;
  },
  [SM.HEROBAGITEMS]: ofHero(({ body: items }) => {
    hero.intHeroBagList();
    Config.g_HeroBagCount = items.length;
    for (const item of items) hero.heroAddItem(item);
    loadBagItemIcon(items, () => EventMgr.raiseEvent('SHOWDRUG_ITEMS'));
  }),
  [SM.HEROADDITEM]: ofHero((message) => {
    if (message.raw) hero.heroAddItem(message.body);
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
    for (const item of items) Config.g_HeroItemList[item.tag] = item;
  },
  [SM.HERODURACHANGE]: ofHero(({ record: Dura, param: slot, tag, series }) => {
    const item = Config.g_HeroItemList[slot];
    if (item) Object.assign(item, { Dura, DuraMax: _MAKELONG(tag, series) });
  }),

  [SM.HEROTAKEON_OK]: ofHero(({ record }) => {
    const asked = settle(CM.HEROTAKEONITEM, record);
    if (!asked || asked.index < 0 || asked.index > Config.HighTUseItems) return;
    Config.g_HeroItemList[asked.index] = Object.assign(asked.item, { tag: asked.index });
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', asked.index);
    EventMgr.raiseEvent('UPDATEHERO');
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
    Config.MainScene?.closeWindow('ScreenWin');
  }),
  [SM.HEROTAKEON_FAIL]: ({ record }) => {
    settle(CM.HEROTAKEONITEM, record);
    askForBag();
  },
  [SM.HEROTAKEOFF_OK]: ofHero(({ record }) => {
    const asked = settle(CM.HEROTAKEOFFITEM, record);
    if (!asked) return;
    Config.g_HeroItemList[asked.index] = null;
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', asked.index);
    if (asked.index === U_Type.HELMET) EventMgr.raiseEvent('SHOW_HEROITEM_ICO', U_Type.HAT);
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
  }),
  [SM.HEROTAKEOFF_FAIL]: ({ record }) => {
    settle(CM.HEROTAKEOFFITEM, record);
    hero.countHeroBag();
  },

  [SM.HEROEAT_OK]: ({ record }) => {
    const item = settle(CM.HEROEAT, record)?.item;
    if (item && !heroAutounpack(FEW, item.s.Name)) Config.g_DrugButNumber = -1;
  },
  [SM.HEROEAT_FAIL]: refused(CM.HEROEAT),
  [SM.HERODROPITEM_SUCCESS]: ({ record }) => void settleOf(CM.HERODROPITEM, record),
  [SM.HERODROPITEM_FAIL]: ({ record }) => hero.heroAddItem(settleOf(CM.HERODROPITEM, record)?.item),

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

  // Both ways the client has moved the item already.
  [SM.MASTERBAGTOHEROBAG_OK]: ({ record }) => void settle(CM.MASTERBAGTOHEROBAG, record),
  [SM.MASTERBAGTOHEROBAG_FAIL]: ({ record }) => {
    addItemNewBag(settle(CM.MASTERBAGTOHEROBAG, record)?.item);
    hero.countHeroBag();
  },
  [SM.HEROBAGTOMASTERBAG_OK]: ({ record }) => void settle(CM.HEROBAGTOMASTERBAG, record),
  [SM.HEROBAGTOMASTERBAG_FAIL]: ({ record }) => {
    delBagItems(settle(CM.HEROBAGTOMASTERBAG, record)?.item.MakeIndex ?? -1);
    askForBag();
  },

  [SM.SENDMYHEROMAGIC]: ({ body: skills }) => {
    Config.g_HeroMagicList = skills;
  },
  [SM.HEROADDMAGIC]: ofHero(({ body: skill }) => addHeroMagic(skill)),
  [SM.HERODELMAGIC]: ofHero(({ record: id }) => delHeroMagic(id)),
  [SM.HEROMAGIC_LVEXP]: ofHero(({ record: id, param, tag, series }) =>
    updateHeroMagicLvExp(id, _LOBYTE(param), _MAKELONG(tag, series)),
  ),
};
