import { expect, test } from 'vitest';
import { seededRandom } from '../../../sandbox/data/random';
import { isRepairable } from '../../../sandbox/items/fitting';
import { buyDraws } from '../../../src/companions/treasure/draws';
import { sendHeroTreasureWarehouseGet } from '../../../src/companions/treasure/requests';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as CellType, GOLD_TYPE } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import type { ItemSlot, TClientItem } from '../../../src/defs/records/item';
import { EventMgr } from '../../../src/engine/event-bus';
import { dropOnCell } from '../../../src/items/drop-rules';
import { itemActions } from '../../../src/items/info/actions/index';
import { equipmentItems, moveItemToBackpack, repairItem, storeItemToWareHouse } from '../../../src/items/item-moves';
import { delBagItemByName, sendAndTakeFromBag } from '../../../src/items/lists/bag';
import { sendAndTakeFromHeroBag } from '../../../src/items/lists/hero';
import { putInNpcBox, returnBoxItem } from '../../../src/items/lists/npc-boxes';
import { requestBagList } from '../../../src/items/lists/requests-in-flight';
import {
  blessbottle,
  HeroDropItems,
  QueryHeroBagItems,
  sendDropItem,
  sendQueryRepairCost,
  sendSellItem,
} from '../../../src/items/net/requests';
import { getItemType } from '../../../src/items/rules/slots';
import { checkItemCanBreakUp, splittableCount } from '../../../src/items/rules/stacks';
import { GameMessage } from '../../../src/net/dispatcher';
import { send } from '../../../src/net/send';
import { SendNpcCMD } from '../../../src/npc/net/requests';
import { closeDialog } from '../../../src/npc/talk/closing';
import { SendHeroCall } from '../../../src/play/net/requests';
import { handlers as socialHandlers } from '../../../src/social/index';
import { createMailListRequest, sendGetMailItem } from '../../../src/social/mail/requests';
import { sendOffSaleAuction, sendRequestAuctionList, sendSaleAuction } from '../../../src/trade/auction/requests';
import { stage } from '../stage';
import { setOwnActor, simulateOpenWindows, useBelongings } from './belongings';
import { enterWorld, itemsIn } from './own-world';

useBelongings();

const GIFTS = {
  铁剑: 1,
  木剑: 1,
  铜戒指: 1,
  翡翠戒指: 1,
  狼牙: 6,
  小红药: 8,
  小红药包: 1,
  开天斩: 1,
  天火术: 1,
  赤铜锭: 1,
  铜矿: 1,
  兽筋: 4,
  药引: 4,
  寻宝券: 3,
};
/** All requests of an owner that the server can refuse. */
const REFUSED = [
  CM.EAT,
  CM.DROPITEM,
  CM.PACKAGEITEM,
  CM.OVERLAPITEM,
  CM.OVERLAPDRUG,
  CM.TAKEONITEM,
  CM.TAKEOFFITEM,
  CM.STORAGEVIEW,
  CM.USERSELLITEM,
  CM.USERREPAIRITEM,
  CM.PUTONTHESHELF,
  CM.OFFTHESHELF,
  CM.GETMAILITEM,
  CM.BOXITEM,
  CM.HEROEAT,
  CM.HERODROPITEM,
  CM.HEROTAKEONITEM,
  CM.HEROTAKEOFFITEM,
  CM.HEROOVERLAPITEM,
  CM.MASTERBAGTOHEROBAG,
  CM.HEROBAGTOMASTERBAG,
];
const action = (name: string) => (item: TClientItem) =>
  itemActions[name]?.({ item, slot: getItemType(item.s), count: 0 });

test('after late answers, refusals and lost connections, client and server hold the same stacks', () => {
  for (let seed = 0; seed < 300; seed++) {
    Config.resetConfig();
    Config.verify_through = true;
    setOwnActor({ MaxWeight: 9999 });
    const { world, faults, exchange, cut, belongings } = enterWorld(`${seed}`, 1);
    const random = seededRandom(`${seed}`);
    const below = (count: number) => Math.floor(random() * count);
    const pick = <T>(list: readonly T[]) => list[below(list.length)];
    const some = (it: TClientItem) => 1 + below(splittableCount(it) - 1);
    for (const items of [{ 小红药: 3 }, { 小红药: 12 }, { 小红药: 5 }, { 小红药: 20 }])
      world.carryOutOrders({ give: { items } });
    exchange();
    faults.refuseRequests([CM.EAT, CM.DROPITEM, CM.PACKAGEITEM, CM.OVERLAPDRUG, CM.OVERLAPITEM], { every: 3 });

    const actions = [
      (it: TClientItem) => delBagItemByName(it.s.Name),
      action('叠加'),
      (it: TClientItem) => {
        const target = pick(itemsIn(Config.g_BagItemsList));
        const index = Config.g_BagItemsList.indexOf(target ?? null);
        const source = { dragItemType: CellType.bagItem, itemData: it, indexInList: Config.g_BagItemsList.indexOf(it) };
        if (target) dropOnCell(source, { type: CellType.bagItem, index, item: target });
      },
      (it: TClientItem) => splittableCount(it) > 1 && sendAndTakeFromBag(it, blessbottle(it, some(it))),
      (it: TClientItem) => sendAndTakeFromBag(it, sendDropItem(it, some(it))),
      requestBagList,
    ];
    for (let round = 0; round < 25; round++) {
      const it = pick(itemsIn(Config.g_BagItemsList).filter((one) => checkItemCanBreakUp(one)));
      if (it) pick(actions)?.(it);
      exchange(below(3), below(5));
      if (below(40) === 0) cut();
      if (below(40) === 0) stage.clock.advance(4000);
    }
    for (let times = 0; times < 4; times++) exchange();
    const { client, server } = belongings();
    expect(client.bag, `seed ${seed}`).toEqual(server.bag);
  }
}, 120_000);

test('after many random actions on a slow connection, client and server hold the same items', () => {
  GameMessage.add(...socialHandlers);
  for (let seed = 0; seed < 100; seed++) {
    Config.resetConfig();
    Config.verify_through = true;
    setOwnActor({ MaxWeight: 9999 });
    simulateOpenWindows('HeroBagWin');
    const own = enterWorld(`${seed}`, 40);
    const random = seededRandom(`${seed}`);
    const below = (count: number) => Math.floor(random() * count);
    const pick = <T>(list: readonly T[]) => list[below(list.length)];
    const openStore = () => own.npc('仓库').choose('@storage');
    /** Sends the requests that open windows repeat. */
    const look = () => {
      send(sendRequestAuctionList());
      send(createMailListRequest());
    };
    own.ask(CM.HEROLOGON);
    // The player has few items, so that several requests concern the same one.
    own.role.parts?.items.bag.splice(0);
    own.world.carryOutOrders({ give: { gold: 5000, items: GIFTS } });
    for (const title of ['一', '二', '三']) own.world.carryOutOrders({ mail: { title, items: { 小红药: 2 } } });
    for (const item of own.role.parts?.items.bag ?? []) if (isRepairable(item)) item.dura -= 3000;
    openStore();
    look();
    own.exchange();
    requestBagList();
    own.exchange();
    own.faults.refuseRequests(REFUSED, { every: 3 });

    /** The item whose repair price was requested. It is repaired when the price arrives. */
    let inQuestion: TClientItem | null = null;
    const askPrice = (item: TClientItem) => {
      if (!inQuestion && send(sendQueryRepairCost(item))) inQuestion = item;
    };
    const priced = () => {
      if (inQuestion && Number(Config.G_Show_Item_Price) >= 0) repairItem(inQuestion);
      inQuestion = null;
    };
    EventMgr.addEventListener('ITEM_PRICED', priced);
    const bag = () => Config.g_BagItemsList;
    const hero = () => Config.g_HeroBagItemsList;
    const actions: readonly [list: () => readonly ItemSlot[], act: (item: TClientItem) => unknown][] = [
      [bag, action('使用')],
      [bag, action('叠加')],
      [bag, (it) => getItemType(it.s) >= 0 && equipmentItems(it, getItemType(it.s))],
      [bag, (it) => splittableCount(it) > 1 && checkItemCanBreakUp(it) && sendAndTakeFromBag(it, blessbottle(it, 1))],
      [bag, (it) => sendAndTakeFromBag(it, sendDropItem(it, 1))],
      [bag, (it) => sendAndTakeFromBag(it, sendSellItem(it))],
      [bag, (it) => askPrice(it)],
      [bag, requestBagList],
      [bag, (it) => storeItemToWareHouse(it)],
      [() => Config.g_StoreItemList, (it) => moveItemToBackpack(it)],
      [() => Config.g_UserItemList, action('卸下')],
      [bag, action('转给英雄')],
      [hero, action('转回主人')],
      [hero, action('英雄装备')],
      [hero, action('英雄使用')],
      [hero, action('英雄叠加')],
      [hero, (it) => sendAndTakeFromHeroBag(it, HeroDropItems(it, 1))],
      [hero, () => send(QueryHeroBagItems())],
      [() => Config.g_HeroItemList, action('英雄卸下')],
      [bag, (it) => send(sendSaleAuction(it.MakeIndex, GOLD_TYPE.g_GameCionNum, '5', '10'))],
      [bag, () => send(sendOffSaleAuction(pick(Config.g_auctionList)?.nRecog ?? 0))],
      [bag, () => send(sendGetMailItem(pick(Config.g_mailList)?.nMailIdx ?? 0))],
      [bag, () => buyDraws(1)],
      [bag, () => below(3) === 0 && send(SendHeroCall())],
      [bag, () => send(sendHeroTreasureWarehouseGet())],
    ];
    const say = (command: string) => send(SendNpcCMD(command));
    const put = (box: number, kinds: readonly number[]) => {
      const item = itemsIn(bag()).find(({ s }) => kinds.includes(s.StdMode));
      if (item) putInNpcBox(item, box);
    };
    /** Actions in the dialogs of the town's NPCs. */
    const talks: readonly ((item: TClientItem) => unknown)[] = [
      (it) => putInNpcBox(it, below(3)),
      () => returnBoxItem(below(3)),
      closeDialog,
      closeDialog,
      () => say('@storage'),
      () => say('@back'),
      () => say('@deal'),
      () => say('@fill') && say('@deal'),
      () => {
        put(0, [5, 6]);
        put(1, [43]);
        say('@temper');
      },
    ];
    const trades = ['仓库', '兵器铺', '行商'];
    for (let round = 0; round < 60; round++) {
      if (below(8) === 0) own.npc(pick(trades) ?? '');
      const [list, act] = below(3) ? (pick(actions) ?? [() => [], () => {}]) : [bag, pick(talks) ?? (() => {})];
      // Uses the same few items again and again, so that several requests concern the same one.
      const item = pick(itemsIn(list()).slice(0, 15));
      if (item) act(item);
      own.exchange(below(3), below(5));
      if (below(40) === 0) stage.clock.advance(9000);
      if (below(60) === 0) {
        own.cut(below(3) === 0);
        inQuestion = null;
        if (below(2)) openStore();
        look();
      }
    }
    for (let times = 0; times < 5; times++) own.exchange();
    // The server sends the hero's items only when he is called.
    if (!Config.g_myHero) own.ask(CM.HEROLOGON);
    EventMgr.removeEventListener('ITEM_PRICED', priced);
    const { client, server } = own.belongings();
    expect(client, `seed ${seed}`).toEqual(server);
  }
}, 120_000);
