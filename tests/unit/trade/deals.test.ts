import { beforeAll, expect, test } from 'vitest';
import { seeded } from '../../../sandbox/data/random';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { TClientItem } from '../../../src/defs/records/item';
import { itemHost } from '../../../src/items/host';
import { askForBag } from '../../../src/items/lists/requests-in-flight';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { purseHandlers } from '../../../src/scene/net/hud-handlers';
import { CancelTrade, SubmitTrade, TradeGold } from '../../../src/trade/deal/requests';
import { asked, connection, deliver, setOwnActor, useBelongings } from '../items/belongings';
import { describeItem, enterWorld, itemsIn } from '../items/own-world';
import { Owner } from '../sandbox/owner';

useBelongings();
beforeAll(() => GameMessage.add(purseHandlers));

/** The client's player, and another player who stands opposite. */
function meet(seed: string) {
  setOwnActor({ MaxWeight: 9999 });
  const world = enterWorld(seed, 1);
  const partner = new Owner(world.world, { name: '买家', level: 1 });
  world.world.order({ place: { account: 'test', map: 'town', x: 46, y: 40, dir: 0 } });
  world.world.order({ place: { account: '买家', map: 'town', x: 46, y: 39, dir: 4 } });
  world.world.order({ give: { items: { 战斧: 1, 铁剑: 1, 木剑: 1, 青铜头盔: 1 }, gold: 1000 } });
  world.exchange();
  const cut = () => {
    world.cut();
    // At a login the gold comes with the abilities, which this test doesn't read. This order makes the server send it.
    world.world.order({ give: {} });
  };
  return { ...world, cut, partner };
}
const offered = () => itemsIn(Config.g_MyJiaoYiList);
const inBag = (name: string) => itemsIn(Config.g_BagItemsList).find((it) => it.s.Name === name) as TClientItem;

test('items and gold of a deal change hands when both agree, and return if it is cancelled', () => {
  const { exchange, partner, belongings, cut } = meet('deal');
  const axe = inBag('战斧');
  const ends = [
    () => send(CancelTrade()),
    () => partner.ask(CM.DEALCANCEL),
    () => partner.world.leave(partner.player),
    cut,
  ];
  for (const end of ends) {
    partner.world.enter(partner.player);
    partner.ask(CM.NOTICE_REPLY);
    partner.ask(CM.DEALTRY);
    exchange();
    itemHost.offerInDeal(axe);
    send(TradeGold(700));
    exchange();
    expect([offered().length, Config.g_GameCionNum.value]).toEqual([1, 1300]);
    // Meanwhile the server sends the whole bag, including the offered item.
    askForBag();
    exchange();
    expect(inBag('战斧')).toBeUndefined();
    end();
    exchange();
    expect([offered(), Config.g_GameCionNum.value, inBag('战斧')?.MakeIndex]).toEqual([[], 2000, axe.MakeIndex]);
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
  expect(offered()).toHaveLength(1);
  partner.world.pass(1000);
  send(SubmitTrade());
  exchange();
  partner.ask(CM.DEALEND);
  exchange();
  expect([partner.has(axe.MakeIndex), partner.last(SM.GOLDCHANGED).record, Config.g_GameCionNum.value]).toEqual([
    true,
    2700,
    1300,
  ]);
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('an offered item that is lost meanwhile does not come back when the deal ends', () => {
  const { exchange, partner } = meet('lost');
  partner.ask(CM.DEALTRY);
  exchange();
  const axe = inBag('战斧');
  itemHost.offerInDeal(axe);
  exchange();
  deliver(packet(SM.DELITEM, { bytes: TClientItem.write(axe) }), packet(SM.DEALCANCEL));
  expect([offered(), inBag('战斧')]).toEqual([[], undefined]);
});

test('thousands of deal actions on a slow connection neither lose nor double items or gold', () => {
  let done = 0;
  for (let seed = 0; seed < 60; seed++) {
    Config.resetConfig();
    Config.verify_through = true;
    const { faults, exchange, cut, partner, belongings, role } = meet(`${seed}`);
    const random = seeded(`${seed}`);
    const below = (count: number) => Math.floor(random() * count);
    const pick = <T>(list: readonly T[]) => list[below(list.length)];
    const everything = () => {
      const { server } = belongings();
      return [...server.bag, ...partner.bag().map(describeItem)].sort();
    };
    const before = everything();
    const all = [CM.DEALADDITEM, CM.DEALDELITEM, CM.DEALCHGGOLD, CM.DEALTRY];
    for (const ident of all) faults.refuse([ident], { every: 4 });
    const deeds = [
      () => send(packet(CM.DEALTRY)),
      () => partner.ask(CM.DEALTRY),
      ...Array(4).fill(() => {
        const it = pick(itemsIn(Config.g_BagItemsList));
        if (it) itemHost.offerInDeal(it);
      }),
      ...Array(2).fill(() => {
        const it = pick(offered());
        if (it) itemHost.takeBackFromDeal(it);
      }),
      () => partner.ask(CM.DEALADDITEM, { record: pick(partner.bag())?.MakeIndex ?? 0 }),
      () => send(TradeGold(below(1500))),
      () => partner.ask(CM.DEALCHGGOLD, { record: below(1500) }),
      () => send(SubmitTrade()),
      () => partner.ask(CM.DEALEND),
      () => below(3) || send(CancelTrade()),
      () => below(3) || partner.ask(CM.DEALCANCEL),
      () => {
        partner.world.pass(1000);
        send(SubmitTrade());
        partner.ask(CM.DEALEND);
      },
      askForBag,
    ];
    for (let round = 0; round < 60; round++) {
      pick(deeds)?.();
      exchange(below(3), below(5));
      if (below(60) === 0) cut();
    }
    for (let times = 0; times < 4; times++) exchange();
    partner.ask(CM.DEALCANCEL);
    exchange();
    const { client, server } = belongings();
    expect([seed, offered(), asked, client.bag]).toEqual([seed, [], [], server.bag]);
    expect([seed, everything()]).toEqual([seed, before]);
    const gold = [role, partner.player.role].map(({ parts }) => parts?.items.gold ?? 0);
    expect([seed, Config.g_GameCionNum.value, gold[0]]).toEqual([seed, gold[0], 4000 - (gold[1] ?? 0)]);
    done += partner.all(SM.DEALSUCCESS).length;
  }
  expect(done).toBeGreaterThan(40);
}, 120_000);
