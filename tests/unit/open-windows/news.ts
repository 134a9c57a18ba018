import { openCasket } from '../../../sandbox/character/growing';
import { heroBagOwner } from '../../../sandbox/companions/hero-holder';
import { itemReturnedMessage, makeItem } from '../../../sandbox/items/bag';
import { gainExperience } from '../../../sandbox/play/experience';
import { serverPacket } from '../../../sandbox/server-packet';
import type { Character } from '../../../sandbox/world/character';
import { Config } from '../../../src/defs/config';
import { GOLD_TYPE, U_Type } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import type { ItemSlot } from '../../../src/defs/records/item';
import { dropSingleItem } from '../../../src/items/cells/drop-on-ground';
import { equipmentItems, moveItemToBackpack, storeItemToWareHouse, toUnloadEquip } from '../../../src/items/item-moves';
import { delBagItemByName } from '../../../src/items/lists/bag';
import { sendAndTakeFromHeroBag } from '../../../src/items/lists/hero';
import { indexOfItem } from '../../../src/items/lists/item-list';
import { sendItemRequest } from '../../../src/items/lists/requests-in-flight';
import { heroTakeOn } from '../../../src/items/net/requests';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { _MAKEWORD, toParamAndTag } from '../../../src/net/words';
import { sendSay } from '../../../src/scene/net/requests';
import { AddBaiTanItem } from '../../../src/trade/stall/requests';
import { advanceTime, getOwnActor, server } from '../play/travel';
import { Owner } from '../sandbox/owner';

const PLAYER = '战神';
const GUEST = '焚云子';
const ACCOUNT = 'test';
const MIN_MEMBER_LEVEL = 40;
const GOLD = GOLD_TYPE.g_GameCionNum;

/** Another player, who stands near by. */
let guest: Owner;
/** The leader of another guild. */
export let rival: Owner;
/** The owner of a stall. */
export let trader: Owner;

const ownCharacter = () => server.world.realm.actors.get(getOwnActor().id) as Character;
const sendRequest = (...request: Parameters<typeof packet>) => send(packet(...request));
const giveItem = (name: string) => server.order({ give: { account: ACCOUNT, items: { [name]: 1 } } });
const latestAuctionId = () => server.world.realm.shared.auction.orders.at(-1)?.id ?? 0;

function requireItem(list: readonly ItemSlot[], name: string) {
  const item = list.find((one) => one?.s.Name === name);
  if (!item) throw new Error(`${name} is not there`);
  return item;
}
export const bagItem = (name: string) => requireItem(Config.g_BagItemsList, name);

const itemIdOf = (owner: Owner, name: string) => requireItem(owner.requestBag(), name).MakeIndex;

function giveItemToHero(name: string) {
  const item = makeItem(server.world.realm, name);
  ownCharacter().savedData.companions.bag.push(item);
  ownCharacter().send(itemReturnedMessage(item, heroBagOwner));
}

function wearAsHero(name: string, slot: U_Type) {
  const item = requireItem(Config.g_HeroBagItemsList, name);
  return sendAndTakeFromHeroBag(item, heroTakeOn(item, slot), slot);
}

/**
 * Prepares the world for all that follows: a stall, another guild, an auction in which the player bids, his hero and
 * the open warehouse.
 */
export function prepareNews() {
  guest = new Owner(server.world, { name: GUEST, job: 1, sex: 1, level: 40 });
  rival = new Owner(server.world, { name: '听雨客', job: 2, sex: 0, level: 40 });
  trader = new Owner(server.world, { name: '阿福', job: 0, sex: 0, level: 40 });
  server.order({ give: { gold: 50_000, items: { 聚义旗: 1, 玉手镯: 1 } } });
  trader.ask(CM.OPENMYBAITAN);
  trader.ask(CM.ADDPAIMAIITEM, { record: itemIdOf(trader, '玉手镯'), param: 500, series: _MAKEWORD(0, GOLD) });
  trader.ask(CM.STARTBAITAN, { raw: 'bracelets' });
  rival.ask(CM.GUILNEWCREATE, { param: MIN_MEMBER_LEVEL, text: '听雨楼\u0001公告' });
  rival.ask(CM.PUTONTHESHELF, { record: itemIdOf(rival, '玉手镯'), param: GOLD, text: '500|900' });
  sendRequest(CM.PLUSAUCTIONPRICE, { record: latestAuctionId(), text: '500' });
  sendRequest(CM.HEROLOGON);
  // Only the first page of the warehouse is in view.
  ownCharacter().items.warehouse.splice(10);
  send(sendSay('@远程仓库'));
  advanceTime(1);
}

type News = Readonly<Record<string, () => unknown>>;

const newsOfPlayer: News = {
  'the player is hurt': () => server.order({ hurt: { account: ACCOUNT, power: 100 } }),
  'the player reaches a new level': () => gainExperience(ownCharacter(), 200_000),
  'the player gets a title': () => giveItem('青溪勇士'),
  'the player forgets a skill': () => ownCharacter().send(serverPacket('DELMAGIC', { record: 7 })),
  'the jewel casket opens': () => openCasket(ownCharacter()),
  'the fashion is hidden': () => sendRequest(CM.SHOWFASHION, { tag: 1 }),
  'a sword is found': () => giveItem('赤炎刀'),
  'the sword is put on': () => equipmentItems(bagItem('赤炎刀'), U_Type.WEAPON),
  'the sword is taken off': () => toUnloadEquip(requireItem(Config.g_UserItemList, '赤炎刀'), U_Type.WEAPON),
  'the sword is stored': () => storeItemToWareHouse(bagItem('赤炎刀')),
  'the sword is fetched': () => moveItemToBackpack(requireItem(Config.g_StoreItemList, '赤炎刀')),
  'the sword is thrown away': () => dropSingleItem(bagItem('赤炎刀')),
  'a jewel is found': () => giveItem('四象玉戒'),
  'the jewel is put on': () => equipmentItems(bagItem('四象玉戒'), U_Type.JEWELRY4),
  'a costume is found': () => giveItem('紫霞时装'),
  'the costume is put on': () => equipmentItems(bagItem('紫霞时装'), U_Type.FASHIONDRESS),
  'a potion is drunk': () => delBagItemByName('小红药'),
  'the last potion of its kind is drunk': () => delBagItemByName('大红药'),
  'the bag is tidied up': () => send(sendSay('@整理包裹')),
  'the bag gets one more place': () => sendRequest(CM.EXTENDLOCKEDBAGSLOT),
  'the worn things are nearly broken': () => {
    for (const [slot, item] of Object.entries(ownCharacter().items.worn)) {
      item.dura = 900;
      ownCharacter().sendDurability(Number(slot), item);
    }
  },
  'money is found': () => server.order({ give: { account: ACCOUNT, gold: 1234, ingots: 56, ore: 7 } }),
  'somebody bids more than the player': () =>
    guest.ask(CM.PLUSAUCTIONPRICE, { record: latestAuctionId(), text: '800' }),
  'the player puts an item up for auction': () =>
    sendRequest(CM.PUTONTHESHELF, { record: bagItem('玉手镯').MakeIndex, param: GOLD, text: '500|900' }),
  'somebody buys it': () => rival.ask(CM.AUCTIONBUYOUT, { record: latestAuctionId() }),
  'the player buys at a stall': () =>
    sendRequest(CM.BUYBAITANITEM, {
      record: trader.id,
      ...toParamAndTag(itemIdOf(trader, '玉手镯')),
      text: `${GOLD}|500`,
    }),
  'an item is priced for the stall': () => {
    const item = bagItem('小蓝药');
    const place = indexOfItem(Config.g_BagItemsList, item.MakeIndex);
    sendItemRequest(AddBaiTanItem(item, 500, GOLD), item, place, { nGold: '500', nType: `${GOLD}` });
  },
  'one piece of it is drunk': () => delBagItemByName('小蓝药'),
  'the connection is lost': () => {
    server.cut();
    advanceTime(1);
  },
};

const newsOfCompanions: News = {
  'the hero is hurt': () => ownCharacter().hero?.takeDamage(50, undefined, 'poison'),
  'the hero reaches a new level': () => ownCharacter().hero?.gainExperience(200_000),
  'the hero finds a sword': () => giveItemToHero('赤炎刀'),
  'the hero puts the sword on': () => wearAsHero('赤炎刀', U_Type.WEAPON),
  'the hero finds a costume': () => giveItemToHero('碧波时装'),
  'the hero puts the costume on': () => wearAsHero('碧波时装', U_Type.FASHIONDRESS),
  'the hero forgets a skill': () => ownCharacter().send(serverPacket('HERODELMAGIC', { record: 3 })),
  'a general comes into the first line': () =>
    sendRequest(CM.HERO_BATTLE_ONOFF, { text: JSON.stringify({ aid: 1, status: 1 }) }),
};

const newsOfOthers: News = {
  'a mail comes': () => server.order({ mail: { account: ACCOUNT, title: '信', items: { 小红药: 2 } } }),
  'the mails are emptied': () => sendRequest(CM.GETALLMAIL),
  'the mails are deleted': () => sendRequest(CM.DELETEALLMAIL),
  'somebody whispers': () => guest.ask(CM.SAY, { text: `/${PLAYER} 今晚攻城` }),
  'somebody asks for friendship': () => guest.ask(CM.FRIENDS, { record: 1, text: PLAYER }),
  'a friend is won': () => sendRequest(CM.FRIENDS, { record: 1, text: GUEST }),
  'the friend leaves the game': () => server.world.leave(guest.player),
  'the friend comes back': () => {
    server.world.enter(guest.player);
    guest.ask(CM.NOTICE_REPLY);
  },
  'a team is formed': () => guest.ask(CM.CREATEGROUP, { text: PLAYER }),
  'the team ends': () => guest.ask(CM.GROUPLEAVE),
  'a red packet is given': () => guest.ask(CM.SENDREDPACKED, { record: 400, param: 1, tag: 2, series: 3, text: '来' }),
  'the player founds a guild': () =>
    sendRequest(CM.GUILNEWCREATE, { param: MIN_MEMBER_LEVEL, text: '青云阁\u0001公告' }),
  'somebody wants to join the guild': () => guest.ask(CM.NEWGUILD, { series: 1, text: '青云阁' }),
  'another guild declares war': () => rival.ask(CM.GUILDOPERATE, { record: 3, text: '青云阁' }),
};

/**
 * What happens in the world while windows are open. These lists are about different windows, so that one thing of each
 * can happen at the same time.
 */
export const news = [newsOfPlayer, newsOfCompanions, newsOfOthers];
