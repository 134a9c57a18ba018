import { expect, test } from 'vitest';
import { seededRandom } from '../../../sandbox/data/random';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import type { ItemSlot, TClientItem } from '../../../src/defs/records/item';
import { itemActions as allDeeds } from '../../../src/items/info/actions/index';
import { sendAndTakeFromHeroBag } from '../../../src/items/lists/hero';
import { blessbottleH, HeroDropItems, QueryHeroBagItems } from '../../../src/items/net/requests';
import { getItemType } from '../../../src/items/rules/slots';
import { isMaterialKind } from '../../../src/items/rules/stacks';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { deliver, sentRequests, setOwnActor, simulateOpenWindows, useBelongings } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { Visitor } from '../sandbox/visitor';

useBelongings();

const runAction = (actionName: string) => (item: TClientItem) =>
  allDeeds[actionName]?.({ item, slot: getItemType(item.s), count: 0 });

test('after random moves on a bad connection, client and server agree on the items of the hero', () => {
  for (let seed = 0; seed < 150; seed++) {
    Config.resetConfig();
    Config.verify_through = true;
    setOwnActor({ MaxWeight: 9999 });
    simulateOpenWindows('HeroBagWin');
    const { world, faults, exchange, cut, ask, belongings } = enterWorld(`${seed}`, 40);
    const random = seededRandom(`${seed}`);
    const randomBelow = (count: number) => Math.floor(random() * count);
    const pickRandom = <T>(list: readonly T[]) => list[randomBelow(list.length)];
    ask(CM.HEROLOGON);
    world.carryOutOrders({
      give: { items: { 铁剑: 1, 木剑: 1, 铜戒指: 1, 翡翠戒指: 1, 狼牙: 6, 小红药: 8, 小红药包: 1 } },
    });
    exchange();
    const { HEROEAT, HERODROPITEM, HEROTAKEONITEM, HEROTAKEOFFITEM, MASTERBAGTOHEROBAG, HEROBAGTOMASTERBAG } = CM;
    faults.refuseRequests([HEROEAT, HERODROPITEM, CM.HEROPACKAGEITEM, CM.HEROOVERLAPITEM], { every: 3 });
    faults.refuseRequests([HEROTAKEONITEM, HEROTAKEOFFITEM, MASTERBAGTOHEROBAG, HEROBAGTOMASTERBAG], { every: 3 });

    const actions: readonly [list: () => readonly ItemSlot[], act: (item: TClientItem) => unknown][] = [
      [() => Config.g_BagItemsList, runAction('转给英雄')],
      [() => Config.g_BagItemsList, runAction('转给英雄')],
      [() => Config.g_HeroBagItemsList, runAction('转回主人')],
      [() => Config.g_HeroBagItemsList, runAction('英雄装备')],
      [() => Config.g_HeroBagItemsList, runAction('英雄使用')],
      [() => Config.g_HeroBagItemsList, runAction('英雄叠加')],
      [() => Config.g_HeroBagItemsList, (item) => sendAndTakeFromHeroBag(item, HeroDropItems(item, 1))],
      [
        () => Config.g_HeroBagItemsList,
        (item) => isMaterialKind(item) && sendAndTakeFromHeroBag(item, blessbottleH(item, 1)),
      ],
      [() => Config.g_HeroBagItemsList, () => send(QueryHeroBagItems())],
      [() => Config.g_HeroItemList, runAction('英雄卸下')],
    ];
    for (let round = 0; round < 30; round++) {
      const [getList, action] = pickRandom(actions) ?? [() => [], () => {}];
      const item = pickRandom(itemsIn(getList()));
      if (item) action(item);
      exchange(randomBelow(3), randomBelow(5));
      if (randomBelow(40) === 0) cut();
    }
    for (let times = 0; times < 4; times++) exchange();
    const { client, server } = belongings();
    expect(client, `seed ${seed}`).toEqual(server);
    expect(Config.g_HeroBagCount, `seed ${seed}`).toBe(server.hero.length);
  }
}, 120_000);

test('items in the bag of the hero are neither lost nor doubled by refused or quick requests', () => {
  setOwnActor({ MaxWeight: 9999 });
  simulateOpenWindows('HeroBagWin');
  const { world, faults, exchange, ask, belongings } = enterWorld('stays', 40);
  const findItems = (list: readonly ItemSlot[], name: string) => itemsIn(list).filter(({ s }) => s.Name === name);
  ask(CM.HEROLOGON);
  world.carryOutOrders({ give: { items: { 行军锦囊: 1, 狼牙: 2 } } });
  world.carryOutOrders({ give: { items: { 狼牙: 3 } } });
  exchange();
  for (const name of ['行军锦囊', '狼牙'])
    for (const item of findItems(Config.g_BagItemsList, name)) runAction('转给英雄')(item);
  exchange();

  // The hero can't use this item.
  for (const item of findItems(Config.g_HeroBagItemsList, '行军锦囊')) runAction('英雄使用')(item);
  exchange();

  // A refused merge leaves both stacks free for the next wish.
  const [stack] = findItems(Config.g_HeroBagItemsList, '狼牙');
  faults.refuseRequests([CM.HEROOVERLAPITEM]);
  for (const actionName of ['英雄叠加', '转回主人']) {
    if (stack) runAction(actionName)(stack);
    exchange();
  }
  expect(findItems(Config.g_BagItemsList, '狼牙')).toEqual([stack]);

  // The server refuses the way back without a word about where the stack is.
  if (stack) runAction('转给英雄')(stack);
  sentRequests.length = 0;
  deliver(packet(SM.MASTERBAGTOHEROBAG_FAIL, { record: stack?.MakeIndex ?? 0 }));
  exchange();
  expect(belongings().client).toEqual(belongings().server);
  for (const item of findItems(Config.g_BagItemsList, '狼牙')) runAction('转给英雄')(item);
  exchange();

  const [, target] = findItems(Config.g_HeroBagItemsList, '狼牙');
  for (const item of findItems(Config.g_HeroBagItemsList, '狼牙'))
    (item === target ? runAction('英雄使用') : runAction('英雄叠加'))(item);
  exchange();
  expect(belongings().client).toEqual(belongings().server);
});

test('an item given to an absent hero comes back with an explanation', () => {
  const visitor = new Visitor();
  const [item] = visitor.last(SM.BAGITEMS).body;
  const previousCount = visitor.received.length;
  visitor.ask(CM.MASTERBAGTOHEROBAG, { record: item?.MakeIndex ?? 0 });
  const newMessages = visitor.received.slice(previousCount).map(({ ident }) => ident);
  expect(newMessages.sort()).toEqual([SM.SYSMESSAGE, SM.ADDITEM, SM.MASTERBAGTOHEROBAG_FAIL].sort());
});
