import { beforeAll, expect, test } from 'vitest';
import { seededRandom } from '../../../sandbox/data/random';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { TClientItem } from '../../../src/defs/records/item';
import { itemHost } from '../../../src/items/host';
import { requestBagList } from '../../../src/items/lists/requests-in-flight';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { currencyHandlers } from '../../../src/scene/net/hud-handlers';
import { CancelTrade, SubmitTrade, TradeGold } from '../../../src/trade/deal/requests';
import { connection, deliver, sentRequests, setOwnActor, useBelongings } from '../items/belongings';
import { describeItem, enterWorld, itemsIn } from '../items/own-world';
import { Owner } from '../sandbox/owner';

useBelongings();
beforeAll(() => GameMessage.add(currencyHandlers));

/** The client's player, and another player who stands opposite. */
function meetPartner(seed: string) {
  setOwnActor({ MaxWeight: 9999 });
  const world = enterWorld(seed, 1);
  const partner = new Owner(world.world, { name: '买家', level: 1 });
  world.world.carryOutOrders({ place: { account: 'test', map: 'town', x: 46, y: 40, dir: 0 } });
  world.world.carryOutOrders({ place: { account: '买家', map: 'town', x: 46, y: 39, dir: 4 } });
  world.world.carryOutOrders({ give: { items: { 战斧: 1, 铁剑: 1, 木剑: 1, 青铜头盔: 1 }, gold: 1000 } });
  world.exchange();
  const cut = () => {
    world.cut();
    // At a login the gold comes with the abilities, which this test doesn't read. This order makes the server send it.
    world.world.carryOutOrders({ give: {} });
  };
  return { ...world, cut, partner };
}
const offeredItems = () => itemsIn(Config.g_MyJiaoYiList);
const findInBag = (name: string) => itemsIn(Config.g_BagItemsList).find((item) => item.s.Name === name) as TClientItem;

test('items and gold of a deal change hands when both agree, and return if it is cancelled', () => {
  const { exchange, partner, belongings, cut } = meetPartner('deal');
  const axe = findInBag('战斧');
  const waysToEnd = [
    () => send(CancelTrade()),
    () => partner.ask(CM.DEALCANCEL),
    () => partner.world.leave(partner.player),
    cut,
  ];
  for (const endDeal of waysToEnd) {
    partner.world.enter(partner.player);
    partner.ask(CM.NOTICE_REPLY);
    partner.ask(CM.DEALTRY);
    exchange();
    itemHost.offerInDeal(axe);
    send(TradeGold(700));
    exchange();
    expect([offeredItems().length, Config.g_GameCionNum.value]).toEqual([1, 1300]);
    // Meanwhile the server sends the whole bag, including the offered item.
    requestBagList();
    exchange();
    expect(findInBag('战斧')).toBeUndefined();
    endDeal();
    exchange();
    expect([offeredItems(), Config.g_GameCionNum.value, findInBag('战斧')?.MakeIndex]).toEqual([
      [],
      2000,
      axe.MakeIndex,
    ]);
  }
  partner.ask(CM.DEALTRY);
  exchange();
  expect(Config.g_GameCionNum.value).toBe(2000);
  itemHost.offerInDeal(axe);
  send(TradeGold(700));
  exchange();
  // Without a connection nothing can be taken back.
  connection.isOpen = false;
  itemHost.takeBackFromDeal(axe);
  connection.isOpen = true;
  expect(offeredItems()).toHaveLength(1);
  partner.world.advanceClock(1000);
  send(SubmitTrade());
  exchange();
  partner.ask(CM.DEALEND);
  exchange();
  expect([partner.hasItem(axe.MakeIndex), partner.last(SM.GOLDCHANGED).record, Config.g_GameCionNum.value]).toEqual([
    true,
    2700,
    1300,
  ]);
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('an offered item that is lost meanwhile does not come back when the deal ends', () => {
  const { exchange, partner } = meetPartner('lost');
  partner.ask(CM.DEALTRY);
  exchange();
  const axe = findInBag('战斧');
  itemHost.offerInDeal(axe);
  exchange();
  deliver(packet(SM.DELITEM, { bytes: TClientItem.write(axe) }), packet(SM.DEALCANCEL));
  expect([offeredItems(), findInBag('战斧')]).toEqual([[], undefined]);
});

test('thousands of deal actions on a slow connection neither lose nor double items or gold', () => {
  let dealCount = 0;
  for (let seed = 0; seed < 60; seed++) {
    Config.resetConfig();
    Config.verify_through = true;
    const { faults, exchange, cut, partner, belongings, role } = meetPartner(`${seed}`);
    const random = seededRandom(`${seed}`);
    const randomBelow = (count: number) => Math.floor(random() * count);
    const pickRandom = <T>(list: readonly T[]) => list[randomBelow(list.length)];
    const listAllItems = () => {
      const { server } = belongings();
      return [...server.bag, ...partner.requestBag().map(describeItem)].sort();
    };
    const initialItems = listAllItems();
    const requestIds = [CM.DEALADDITEM, CM.DEALDELITEM, CM.DEALCHGGOLD, CM.DEALTRY];
    for (const ident of requestIds) faults.refuseRequests([ident], { every: 4 });
    const actions = [
      () => send(packet(CM.DEALTRY)),
      () => partner.ask(CM.DEALTRY),
      ...Array(4).fill(() => {
        const item = pickRandom(itemsIn(Config.g_BagItemsList));
        if (item) itemHost.offerInDeal(item);
      }),
      ...Array(2).fill(() => {
        const item = pickRandom(offeredItems());
        if (item) itemHost.takeBackFromDeal(item);
      }),
      () => partner.ask(CM.DEALADDITEM, { record: pickRandom(partner.requestBag())?.MakeIndex ?? 0 }),
      () => send(TradeGold(randomBelow(1500))),
      () => partner.ask(CM.DEALCHGGOLD, { record: randomBelow(1500) }),
      () => send(SubmitTrade()),
      () => partner.ask(CM.DEALEND),
      () => randomBelow(3) || send(CancelTrade()),
      () => randomBelow(3) || partner.ask(CM.DEALCANCEL),
      () => {
        partner.world.advanceClock(1000);
        send(SubmitTrade());
        partner.ask(CM.DEALEND);
      },
      requestBagList,
    ];
    for (let round = 0; round < 60; round++) {
      pickRandom(actions)?.();
      exchange(randomBelow(3), randomBelow(5));
      if (randomBelow(60) === 0) cut();
    }
    for (let times = 0; times < 4; times++) exchange();
    partner.ask(CM.DEALCANCEL);
    exchange();
    const { client, server } = belongings();
    expect([seed, offeredItems(), sentRequests, client.bag]).toEqual([seed, [], [], server.bag]);
    expect([seed, listAllItems()]).toEqual([seed, initialItems]);
    const serverGold = [role, partner.player.role].map(({ parts }) => parts?.items.gold ?? 0);
    expect([seed, Config.g_GameCionNum.value, serverGold[0]]).toEqual([
      seed,
      serverGold[0],
      4000 - (serverGold[1] ?? 0),
    ]);
    dealCount += partner.all(SM.DEALSUCCESS).length;
  }
  expect(dealCount).toBeGreaterThan(40);
}, 120_000);
