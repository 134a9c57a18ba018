import { expect, test } from 'vitest';
import { canStand, cave, town } from '../../../sandbox/data/maps';
import { seeded } from '../../../sandbox/data/random';
import { itemKinds } from '../../../sandbox/items/item-kinds';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { EventMgr } from '../../../src/engine/event-bus';
import { input } from '../../../src/engine/input';
import { setSaveData } from '../../../src/res/save-data';
import { setItemlist } from '../../../src/world/ground/item-filter';
import { Mapdata } from '../../../src/world/map/map-data';
import { setMonsterList } from '../../../src/world/registry/monster-filter';
import { stage } from '../stage';
import { enter, own, pass, server, useJourney } from './travel';

useJourney();

const push = (x: number, y: number) => {
  input.down(1, 150, 200);
  input.move(1, 150 + x, 200 + y);
};
const letGo = () => input.up(1, 150, 200);

test('through the door to the other map and back', () => {
  enter('door');
  server.order({ place: { map: 'town', x: 73, y: 12 } });
  pass(1);
  expect([Mapdata.cur_id, own().grid]).toEqual(['town', { x: 73, y: 12 }]);
  push(9, 9);
  pass(2);
  letGo();
  pass(1);
  expect([Mapdata.cur_id, own().grid]).toEqual(['cave', { x: 26, y: 26 }]);
  push(0, -13);
  pass(2);
  letGo();
  pass(1);
  expect([Mapdata.cur_id, own().grid, server.cell]).toEqual(['town', { x: 73, y: 13 }, { x: 73, y: 13 }]);
});

test('ten minutes of a restless player on a bad line', { timeout: 60_000 }, () => {
  enter('restless');
  const random = seeded('hands');
  const apart: string[] = [];
  const visited = new Set<string>();
  server.answered = () => {
    const { target_pos: at } = own();
    if (at.x !== server.cell.x || at.y !== server.cell.y)
      apart.push(`${at.x}/${at.y} ${server.cell.x}/${server.cell.y}`);
    visited.add(`${at.x}/${at.y}`);
  };
  for (let time = 0; time < 600; ) {
    const seconds = 0.1 + 3 * random();
    const angle = 2 * Math.PI * random();
    const distance = 40 * random();
    if (random() < 0.6) push(distance * Math.cos(angle), distance * Math.sin(angle));
    else {
      input.down(2, 320 + 500 * random(), 200 + 350 * random());
      input.up(2, 320, 300);
    }
    pass(seconds);
    letGo();
    time += seconds;
  }
  pass(3);
  expect(apart).toEqual([]);
  expect(visited.size).toBeGreaterThan(150);
  const { x, y } = own().grid;
  expect(server.cell).toEqual({ x, y });
  expect(canStand(Mapdata.cur_id === 'cave' ? cave : town, x, y)).toBe(true);

  const { steps } = server;
  for (const [dx, dy] of [
    [13, 0],
    [0, 13],
    [-13, 0],
    [0, -13],
  ] as const) {
    push(dx, dy);
    pass(1);
    letGo();
  }
  expect(server.steps).toBeGreaterThan(steps + 3);
});

test.each([0, 1, 2])('ten minutes of hunting in the cave, job %i', { timeout: 60_000 }, (job) => {
  // What the last one did is long ago.
  stage.clock.advance(job * 3_600_000);
  enter(`hunt ${job}`, { job, peace: false });
  setSaveData('AllMonsterList', JSON.stringify([{ monsterName: '卫士', isExclude: true }]));
  const wanted = [...itemKinds.keys()].map((itemname) => ({ itemname, prompt: true }));
  setSaveData('AllItemList', JSON.stringify(wanted));
  setMonsterList();
  setItemlist();
  Object.assign(Config.GlobalCfglist, {
    autohp: true,
    hppercentagetext: 95,
    single_ds: true,
    ds_summon: true,
    auto_dodge: job > 0,
  });
  server.order({ place: { map: 'cave', x: cave.start.x, y: cave.start.y } });
  server.order({ give: { items: { 小红药: 60 } } });
  pass(2);
  const idle = { since: 0, longest: 0 };
  for (let time = 0; time < 600; time += 0.5) {
    if (!Config.autohookstate) EventMgr.raiseEvent('ONHOOK', '1');
    pass(0.5);
    if (Mapdata.cur_id === 'town') server.order({ place: { map: 'cave', x: cave.start.x, y: cave.start.y } });
    const isBusy = own().cur_state !== 1 || Config.moveing;
    idle.since = isBusy || own().is_die ? 0 : idle.since + 0.5;
    idle.longest = Math.max(idle.longest, idle.since);
  }
  expect(server.wins).toBeGreaterThan(20);
  expect([CM.EAT, CM.PICKUP].filter((ident) => !server.asked.includes(ident))).toEqual([]);
  expect(idle.longest).toBeLessThan(10);
});
