import { expect, test } from 'vitest';
import { type MonsterKind, monsters } from '../../../sandbox/data/cast';
import { BAG } from '../../../sandbox/items/belongings';
import { story } from '../../../sandbox/npc/story.data';
import { townspeople } from '../../../sandbox/npc/townspeople.data';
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
    const record = this.visit(name);
    this.ask(CM.CLICKNPC, { record });
    return (text: string) => this.ask(CM.MERCHANTDLGSELECT, { record, text });
  }

  kill(kind: MonsterKind, count: number) {
    for (let fallen = 0; fallen < count; fallen++) {
      // Far from the guards, who would take some.
      this.world.order({ place: { map: 'cave', x: 20, y: 15 }, hunt: { kind } });
      this.slay(this.near(monsters[kind].name).id);
    }
  }
}

test('who follows the tasks from the first day on reaches the tenth level, and has what was promised', () => {
  const newcomer = new Newcomer(undefined, { level: 1, job: 0 });
  newcomer.world.order({ peace: true });
  for (const [index, { giver, ender, goal, gives }] of story.entries()) {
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
        const { MakeIndex } = newcomer.bag().find(({ s }) => s.Name === name) ?? newcomer.given(name);
        newcomer.ask(CM.BOXITEM, { text: `0/${box}/${MakeIndex}/0` });
      }
      newcomer.talkTo(ender)(goal.deed === 'forge' ? '@temper' : '@deal');
    }
    expect(newcomer.row).toMatchObject({ task: index, state: DONE });
    newcomer.talkTo(ender)('@done');
    const names = newcomer.bag().map(({ s }) => s.Name);
    expect(names).toEqual(expect.arrayContaining(Object.keys(gives)));
    expect(names).not.toContain('令旗');
  }
  expect(newcomer.player.role.level).toBeGreaterThanOrEqual(10);
}, 60_000);

test('a tap on the task leads to whoever waits there, and to the door when he is elsewhere', () => {
  const newcomer = new Newcomer(undefined, { level: 1 });
  const guide = townspeople.find(({ kind }) => kind === 'guide');
  newcomer.ask(CM.NEWTASKOPERATE, { record: 1 });
  expect(newcomer.last(SM.AUTOGOTOXY)).toMatchObject({ param: guide?.x, tag: guide?.y });
  newcomer.world.order({ place: { map: 'cave' } });
  newcomer.ask(CM.NEWTASKOPERATE, { record: 1 });
  expect(newcomer.last(SM.AUTOGOTOXY)).toMatchObject({ param: 26, tag: 27 });
});

test('what is found with a full bag lies on the ground until there is room for it', () => {
  const newcomer = new Newcomer(undefined, { level: 60, job: 0 });
  newcomer.world.order({ peace: true });
  const { parts } = newcomer.player.role;
  if (!parts) throw new Error('he has nothing');
  parts.npc = { ...parts.npc, task: story.findIndex(({ goal }) => goal.kind === 'find'), begun: true };
  newcomer.fill();
  newcomer.kill('skeleton', 2);
  const banners = () => newcomer.bag().filter(({ s }) => s.Name === '令旗').length;
  expect([newcomer.row.state, banners(), newcomer.bag().length]).toEqual([DONE, 0, BAG]);
  const { param, tag } = newcomer.all(SM.ITEMSHOW).findLast(({ body }) => body.endsWith('/令旗')) ?? {};
  newcomer.ask(CM.DROPITEM, { record: newcomer.bag().find(({ s }) => s.Name === '铁剑')?.MakeIndex ?? 0, param: 1 });
  newcomer.world.order({ place: { x: param ?? 0, y: tag ?? 0 } });
  newcomer.ask(CM.PICKUP, { param: param ?? 0, tag: tag ?? 0 });
  expect(banners()).toBe(1);
});
