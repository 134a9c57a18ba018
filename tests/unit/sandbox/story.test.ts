import { expect, test } from 'vitest';
import { type MonsterKind, monsters } from '../../../sandbox/data/cast';
import { BASE_BAG_SLOTS } from '../../../sandbox/items/inventory';
import { itemKinds } from '../../../sandbox/items/item-kinds';
import { storyTasks } from '../../../sandbox/npc/story.data';
import { townspeople } from '../../../sandbox/npc/townspeople.data';
import { merchantWares } from '../../../sandbox/trade/merchants.data';
import { goodsByTab } from '../../../sandbox/trade/shop.data';
import { monsterStats } from '../../../sandbox/world/monsters.data';
import { CM, SM } from '../../../src/defs/ids';
import { Owner } from './owner';

const [SHOWN, UNDER_WAY, DONE, GONE] = [1, 2, 3, 4];

/** A newcomer who does as his task panel says. */
class Newcomer extends Owner {
  /** What the panel shows: the task, its state and its counters. */
  get row() {
    const { param, record, body } = this.all(SM.NEWTASKOPERATE).findLast(({ record }) => record < GONE) ?? {};
    return { task: (param ?? 0) - 1, state: record, counters: body };
  }

  talkTo(kind: string) {
    const { name = '' } = townspeople.find((one) => one.kind === kind) ?? {};
    const record = this.goToNpc(name);
    this.ask(CM.CLICKNPC, { record });
    return (text: string) => this.ask(CM.MERCHANTDLGSELECT, { record, text });
  }

  kill(kind: MonsterKind, count: number) {
    for (let fallen = 0; fallen < count; fallen++) {
      // Far from the guards, who would kill some of the monsters.
      this.world.carryOutOrders({ place: { map: 'cave', x: 20, y: 15 }, hunt: { kind } });
      this.slay(this.findActor(monsters[kind].name).id);
    }
  }
}

test('a new player who follows all tasks reaches level 10 and gets every reward', () => {
  const newcomer = new Newcomer(undefined, { level: 1, job: 0 });
  newcomer.world.carryOutOrders({ peace: true });
  for (const [index, { giver, ender, goal, rewardItems }] of storyTasks.entries()) {
    expect(newcomer.row).toMatchObject({ task: index, state: SHOWN });
    const choose = newcomer.talkTo(giver);
    expect(newcomer.last(SM.MERCHANTSAY).body).toContain('@task');
    choose('@task');
    choose('@accept');
    if ('prey' in goal) {
      expect(newcomer.row).toMatchObject({ state: UNDER_WAY, counters: `0|${goal.count}` });
      newcomer.kill(goal.prey, goal.count);
    } else if (goal.kind === 'deed') {
      const things = goal.deed === 'forge' ? ['木剑', '赤铜锭'] : ['狼牙', '兽筋', '药引'];
      for (const [box, name] of things.entries()) {
        const { MakeIndex } = newcomer.requestBag().find(({ s }) => s.Name === name) ?? newcomer.addItem(name);
        newcomer.ask(CM.BOXITEM, { text: `0/${box}/${MakeIndex}/0` });
      }
      newcomer.talkTo(ender)(goal.deed === 'forge' ? '@temper' : '@deal');
    }
    expect(newcomer.row).toMatchObject({ task: index, state: DONE });
    newcomer.talkTo(ender)('@done');
    const names = newcomer.requestBag().map(({ s }) => s.Name);
    expect(names).toEqual(expect.arrayContaining(Object.keys(rewardItems)));
    expect(names).not.toContain('令旗');
  }
  expect(newcomer.player.role.level).toBeGreaterThanOrEqual(10);
}, 60_000);

test('a finished task leaves the task panel at the next login if the client missed its end', () => {
  const newcomer = new Newcomer(undefined, { level: 1 });
  newcomer.talkTo('guide')('@accept');
  newcomer.talkTo('captain')('@done');
  newcomer.received.length = 0;
  newcomer.world.leave(newcomer.player);
  newcomer.world.enter(newcomer.player);
  newcomer.ask(CM.NOTICE_REPLY);
  const told = newcomer.all(SM.NEWTASKOPERATE).map(({ record, param }) => [record, param]);
  expect(told.slice(0, 2)).toEqual([
    [GONE, 1],
    [SHOWN, 2],
  ]);
});

test('a tap on a task leads the player to its NPC, or to the door if the NPC is on another map', () => {
  const newcomer = new Newcomer(undefined, { level: 1 });
  const guide = townspeople.find(({ kind }) => kind === 'guide');
  newcomer.ask(CM.NEWTASKOPERATE, { record: 1 });
  expect(newcomer.last(SM.AUTOGOTOXY)).toMatchObject({ param: guide?.x, tag: guide?.y });
  newcomer.world.carryOutOrders({ place: { map: 'cave' } });
  newcomer.ask(CM.NEWTASKOPERATE, { record: 1 });
  expect(newcomer.last(SM.AUTOGOTOXY)).toMatchObject({ param: 26, tag: 27 });
});

test('a task item found with a full bag lies on the ground and can be picked up later', () => {
  const newcomer = new Newcomer(undefined, { level: 60, job: 0 });
  newcomer.world.carryOutOrders({ peace: true });
  const { parts } = newcomer.player.role;
  if (!parts) throw new Error('he has nothing');
  parts.npc = { ...parts.npc, task: storyTasks.findIndex(({ goal }) => goal.kind === 'find'), begun: true };
  newcomer.fillBag();
  newcomer.kill('skeleton', 2);
  const banners = () => newcomer.requestBag().filter(({ s }) => s.Name === '令旗').length;
  expect([newcomer.row.state, banners(), newcomer.requestBag().length]).toEqual([DONE, 0, BASE_BAG_SLOTS]);
  const { param, tag } = newcomer.all(SM.ITEMSHOW).findLast(({ body }) => body.endsWith('/令旗')) ?? {};
  newcomer.ask(CM.DROPITEM, {
    record: newcomer.requestBag().find(({ s }) => s.Name === '铁剑')?.MakeIndex ?? 0,
    param: 1,
  });
  newcomer.world.carryOutOrders({ place: { x: param ?? 0, y: tag ?? 0 } });
  newcomer.ask(CM.PICKUP, { param: param ?? 0, tag: tag ?? 0 });
  expect(banners()).toBe(1);
});

/** A player who can finish his task now, but whose bag is full. */
function laden(kind: (typeof storyTasks)[number]['goal']['kind'], things: readonly string[] = []) {
  const newcomer = new Newcomer(undefined, { level: 20, job: 0 });
  const { parts } = newcomer.player.role;
  if (!parts) throw new Error('he has nothing');
  const task = storyTasks.findIndex(({ goal }) => goal.kind === kind);
  parts.npc = { ...parts.npc, task, begun: true, count: 100, hunted: 1000 };
  newcomer.emptyBags();
  for (const name of things) newcomer.addItem(name);
  newcomer.fillBag();
  return newcomer;
}

test('a player whose bag is full can take a reward later, when there is room for it', () => {
  const newcomer = laden('hunt');
  const names = () => newcomer.requestBag().map(({ s }) => s.Name);
  const makeRoom = () => newcomer.player.role.parts?.items.bag.pop();
  for (const [kind, command, reward] of [
    ['captain', '@done', '布鞋'],
    ['herald', '@fetch 0', '小红药'],
    ['smith', '@accept', '赤铜锭'],
  ] as const) {
    if (kind === 'smith') Object.assign(newcomer.player.role.parts?.npc ?? {}, { task: 3, begun: false });
    const choose = newcomer.talkTo(kind);
    newcomer.fillBag();
    choose(command);
    expect(newcomer.last(SM.MERCHANTSAY).body).toContain('你的包裹满了');
    expect(names()).not.toContain(reward);
    makeRoom();
    choose(command);
    expect(names()).toContain(reward);
  }
});

test('a reward can take the slots of the items that are handed in for it', () => {
  const finder = laden('find', ['令旗']);
  // One free slot less than the reward needs.
  finder.player.role.parts?.items.bag.splice(-3);
  finder.talkTo('elder')('@done');
  expect(finder.requestBag().map(({ s }) => s.Name)).toEqual(expect.arrayContaining(['青铜头盔', '大红药']));
  expect(finder.requestBag()).toHaveLength(BASE_BAG_SLOTS);

  const trader = laden('deed', ['狼牙', '兽筋', '野味']);
  const choose = trader.talkTo('trader');
  for (const [box, { MakeIndex }] of trader.requestBag().slice(0, 3).entries())
    trader.ask(CM.BOXITEM, { text: `0/${box}/${MakeIndex}/0` });
  choose('@deal');
  expect(trader.requestBag()).toHaveLength(BASE_BAG_SLOTS - 2);
});

test.each([
  ['trader', '@barter', 5],
  ['smith', '@forge', 1],
] as const)('every item that the %s asks for can be found or bought', (kind, command, least) => {
  const hunted = Object.values(monsterStats).flatMap(({ drops, meat = '' }) => [...drops.map(([name]) => name), meat]);
  const sold = [...merchantWares, ...goodsByTab.flat()].map(({ name }) => name);
  const had = new Set([...hunted, ...sold, ...townspeople.flatMap(({ soldItems = [] }) => soldItems)]);
  const newcomer = new Newcomer();
  newcomer.talkTo(kind)(command);
  // The page breaks its lines behind punctuation, so no item name is cut.
  const { body } = newcomer.last(SM.MERCHANTSAY);
  const asked = [...itemKinds.keys()].filter((name) => body.includes(name));
  expect(asked.length).toBeGreaterThanOrEqual(least);
  expect(asked.filter((name) => !had.has(name))).toEqual([]);
});

test.each([
  ['smith', '@repair', '木剑', '先脱下来', SM.SENDUSERREPAIR],
  ['smith', '@sell', '木剑', '没有我收的东西', SM.SENDUSERSELL],
  ['smith', '@melt', '木剑', '没有能熔炼的', SM.OPENITEMBOXEX],
  ['trader', '@fill', '狼牙', '没有别的山货', SM.BOXITEM],
] as const)('the %s explains why %s is impossible without a suitable item', (kind, command, thing, why, window) => {
  const newcomer = new Newcomer(undefined, { level: 1, job: 0 });
  newcomer.emptyBags();
  const { worn = {} } = newcomer.player.role.parts?.items ?? {};
  for (const item of Object.values(worn)) item.dura -= 100;
  const choose = newcomer.talkTo(kind);
  choose(command);
  expect([newcomer.last(SM.MERCHANTSAY).body.includes(why), newcomer.all(window).length]).toEqual([true, 0]);
  newcomer.addItem(thing);
  for (const item of newcomer.player.role.parts?.items.bag ?? []) item.dura -= 100;
  choose(command);
  expect(newcomer.all(window)).toHaveLength(1);
});
