import { expect, test } from 'vitest';
import { ALREADY_EXPLAINED } from '../../../sandbox/answers';
import { createWorld } from '../../../sandbox/world/index';
import { CM, SM } from '../../../src/defs/ids';
import { toParamAndTag } from '../../../src/net/words';
import { Owner } from './owner';
import { faults } from './visitor';

/** A dead player who has items, a mail and a hero. He lies beside a smith and an open stall. */
function fallen() {
  const world = createWorld({ seed: 'fallen', faults });
  const [me, keeper] = ['甲', '乙'].map((name) => new Owner(world, { name, level: 40 }));
  if (!me || !keeper) throw new Error('nobody came');
  world.carryOutOrders({ peace: true, place: { map: 'town', x: 46, y: 40 }, give: { gold: 100_000, ingots: 100_000 } });
  const [sword, pills, heros] = [me.addItem('铁剑'), me.addItem('小红药', 5), me.addItem('小蓝药')].map(
    (it) => it.MakeIndex,
  );
  me.ask(CM.HEROLOGON);
  me.ask(CM.MASTERBAGTOHEROBAG, { record: heros });
  world.carryOutOrders({ mail: { account: '甲', title: '谢礼', items: { 战斧: 1 } } });
  const { MakeIndex: axe } = keeper.addItem('战斧');
  keeper.ask(CM.OPENMYBAITAN);
  keeper.ask(CM.ADDPAIMAIITEM, { record: axe, ...toParamAndTag(5), series: 256 });
  keeper.ask(CM.STARTBAITAN, { raw: 'axes' });
  me.ask(CM.QUERYSELECTSHOPINFO, { record: keeper.id });
  world.carryOutOrders({ hurt: { account: '甲', power: 99_999 } });
  return {
    me,
    keeper,
    axe,
    sword,
    pills,
    heros,
    smith: me.findActor('铁匠').id,
    mail: me.last(SM.ADDNEWMAIL).body.nMailIdx,
  };
}
type Scene = ReturnType<typeof fallen>;
type Wish = readonly [ident: number, fields?: Parameters<Owner['ask']>[1]];

test.each<[string, (scene: Scene) => Wish, refusal?: number]>([
  [
    'buys at a stall',
    ({ keeper, axe }) => [CM.BUYBAITANITEM, { record: keeper.id, ...toParamAndTag(axe), text: '1|5' }],
  ],
  ['buys in the shop', () => [CM.BUYSHOPITEM, { param: 1, text: '小红药包' }], SM.BUYSHOPITEM_FAIL],
  ['takes an item from a mail', ({ mail }) => [CM.GETMAILITEM, { record: mail }], SM.MAIL_FAIL],
  ['looks for treasure', () => [CM.HERO_TREASURE_FIND_EXCHANGE, { record: 1 }], SM.HERO_TREASURE_FIND_EXCHANGE],
  [
    'puts an item up for auction',
    ({ sword }) => [CM.PUTONTHESHELF, { record: sword, param: 1, text: '5|9' }],
    SM.AUCTIONPUTONTHESHELF,
  ],
  [
    'travels to a map for material',
    () => [CM.ARMY_MATERIAL_MOVE, { text: '{"name":"","mapId":"cave"}' }],
    SM.ARMY_MATERIAL_MOVE,
  ],
  ['drinks a potion', ({ pills }) => [CM.EAT, { record: pills }]],
  ['gives a potion to the hero', ({ heros }) => [CM.HEROEAT, { record: heros }]],
  ['orders the hero to guard a place', () => [CM.HEROPROTECT, { param: 46, tag: 41 }]],
  ['starts a deal', () => [CM.DEALTRY]],
  [
    'sells an item to the smith',
    ({ smith, sword }) => [CM.USERSELLITEM, { record: smith, ...toParamAndTag(sword ?? 0) }],
  ],
  [
    'chooses an option in an NPC window that is still open',
    ({ smith }) => [CM.MERCHANTDLGSELECT, { record: smith, text: '@buy 木剑' }],
  ],
  ['presses a button of the main screen', () => [CM.GUI, { record: -3, text: '会员' }]],
  ['asks for the way to an NPC', () => [CM.SAY, { text: '@去 smith' }]],
])('a dead player who %s is only told to revive first', (_case, wish, refusal) => {
  const scene = fallen();
  const { me } = scene;
  const before = me.requestBag().length;
  me.received.length = 0;
  const [ident, fields] = wish(scene);
  me.ask(ident, fields);
  expect(me.all(SM.SYSMESSAGE).map(({ body }) => body)).toEqual(['你已经倒下了，先站起来再说。']);
  // For other codes, clients show a text of their own, or remove a sold item from the stall.
  if (refusal) expect(me.received.find((one) => one.ident === refusal)?.record).toBe(ALREADY_EXPLAINED);
  expect([me.all(SM.BUYBAITANITEM), me.all(SM.MERCHANTSAY), me.all(SM.MERCHANTDLGCLOSE)]).toEqual([[], [], []]);
  expect(me.requestBag()).toHaveLength(before);
});

test('a dead player who taps an NPC is asked again how to revive', () => {
  const { me, smith } = fallen();
  me.received.length = 0;
  me.ask(CM.CLICKNPC, { record: smith });
  expect(me.all(SM.MERCHANTSAY).map(({ body }) => body.includes('@原地复活'))).toEqual([true]);
});
