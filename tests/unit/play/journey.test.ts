import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { skillTable } from '../../../sandbox/art/world/magic/effects';
import { canStand, cave, gridFile, maps, town } from '../../../sandbox/data/maps';
import { seeded } from '../../../sandbox/data/random';
import { itemKinds } from '../../../sandbox/items/item-kinds';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { director } from '../../../src/engine/director';
import { EventMgr } from '../../../src/engine/event-bus';
import { input } from '../../../src/engine/input';
import { installFeatures } from '../../../src/install';
import * as items from '../../../src/items/index';
import { useSockets } from '../../../src/net/gate';
import * as play from '../../../src/play/index';
import { Skillmodule } from '../../../src/play/skills/skill-module';
import * as res from '../../../src/res/index';
import { setSaveData } from '../../../src/res/save-data';
import * as scene from '../../../src/scene/index';
import * as ui from '../../../src/ui/index';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { setItemlist } from '../../../src/world/ground/item-filter';
import * as world from '../../../src/world/index';
import { Mapdata } from '../../../src/world/map/map-data';
import { setMonsterList } from '../../../src/world/registry/monster-filter';
import { FakeSocket } from '../net/fake-socket';
import { files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { SandboxServer } from './sandbox-server';

useStage();
useFakeFiles();

const TICK = 1 / 59;
const run = (start: number, frame = 6) => ({ start, frame, skip: 0, ftime: 100 });
const actions = {
  ...{ ActStand: run(0, 4), ActWalk: run(32), ActRun: run(80), ActWarMode: run(128, 1), ActHit: run(200) },
  ...{ ActAttack: run(80), ActStruck: run(330, 3), ActDie: run(136, 3), ActDeath: run(140, 5) },
};

let server: SandboxServer;

beforeAll(() => {
  installFeatures([res, ui, world, items, play, scene]);
});

beforeEach(() => {
  useSockets(FakeSocket.make);
  Config.resetConfig();
  Config.mapType = true;
  Config.verify_through = true;
  Config.MsgFromLogin = ['', '', 'CODE1'];
  Config.obj_config = { HA: actions, MA19: actions };
  for (const map of maps) files.all.set(`map/${map.file}.bin`, gridFile(map));
  files.all.set('resources/Rocker/rocke_bj.png', true);
});

afterEach(() => useSockets());

function pass(seconds: number) {
  for (let ticks = Math.round(seconds / TICK); ticks > 0; ticks--) {
    stage.run(TICK);
    server.pass(TICK);
  }
}

function own(): ObjectRole {
  if (!ObjectRole.own) throw new Error('the player is not there');
  return ObjectRole.own;
}

function enter(seed: string, player?: { job: number; peace: boolean }) {
  director.loadScene('GameScene');
  stage.run(0.2);
  server = new SandboxServer(seed, player);
  pass(6);
}

const push = (x: number, y: number) => {
  input.down(1, 150, 200);
  input.move(1, 150 + x, 200 + y);
};
const letGo = () => input.up(1, 150, 200);

test('through the door to the other map and back', () => {
  enter('door');
  server.place('town', 73, 12);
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
  Skillmodule.onanalyzeJson(skillTable());
  Object.assign(Config.GlobalCfglist, {
    autohp: true,
    hppercentagetext: 95,
    single_ds: true,
    ds_summon: true,
    auto_dodge: job > 0,
  });
  server.place('cave', cave.start.x, cave.start.y);
  server.give({ 小红药: 60 });
  pass(2);
  const idle = { since: 0, longest: 0 };
  for (let time = 0; time < 600; time += 0.5) {
    if (!Config.autohookstate) EventMgr.raiseEvent('ONHOOK', '1');
    pass(0.5);
    if (Mapdata.cur_id === 'town') server.place('cave', cave.start.x, cave.start.y);
    const isBusy = own().cur_state !== 1 || Config.moveing;
    idle.since = isBusy || own().is_die ? 0 : idle.since + 0.5;
    idle.longest = Math.max(idle.longest, idle.since);
  }
  expect(server.wins).toBeGreaterThan(20);
  expect([CM.EAT, CM.PICKUP].filter((ident) => !server.asked.has(ident))).toEqual([]);
  expect(idle.longest).toBeLessThan(10);
});
