import { deflate } from 'pako';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import type { MainSceneSlot } from '../../../src/defs/state/slots';
import { EventMgr } from '../../../src/engine/event-bus';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { director } from '../../../src/engine/tree/director';
import { packet } from '../../../src/net/message';
import { setSaveData } from '../../../src/res/loading/save-data';
import { Mapdata } from '../../../src/world/map/map-data';
import { is_in_safezone } from '../../../src/world/map/safe-zone';
import { clickNPC } from '../../../src/world/registry/click-npc';
import { setMonsterList } from '../../../src/world/registry/monster-filter';
import { has2obstacle, hasobstacle, hasobstacleID } from '../../../src/world/registry/obstacles';
import {
  findlateobject,
  findlateobject1,
  getStormObject,
  resetLockID,
  targetRules,
} from '../../../src/world/registry/targets';
import { createOwnActor, deliver, OWN_ID, requireActor, showActor, useWorld } from './living';

useWorld();

const { MONSTER, PLAYER } = OBJECT_Type;
const OWN_CELL = { x: 20, y: 20 };
const RIGHT = 2;

beforeEach(() => {
  createOwnActor();
  Config.g_boNoAcrossMon = true;
});

describe('search for a target', () => {
  test('the nearest monster within range is found, and of several equally near ones the last in the list', () => {
    showActor({ x: 23, y: 20 });
    showActor({ id: 8, x: 20, y: 17 });
    showActor({ id: 9, x: 20, y: 26 });
    expect(findlateobject(OWN_CELL, 8)?.id).toBe(8);
    expect(findlateobject(OWN_CELL, 2)).toBeNull();
  });

  test.each([
    ['a search for monsters skips pets', { name: '骷髅(青云)' }],
    ['a search for monsters skips those that only decorate the map', { look: 71 }],
    ['a search for monsters skips players', { hum: {} }],
    ['a search for monsters finds those in human shape, although they count as players', { hum: { wRace: 150 } }, true],
    ['a search for monsters finds an ordinary monster', {}, true],
  ])('%s', (_case, facts, isFound = false) => {
    showActor({ x: 21, y: 20, ...facts });
    expect(findlateobject(OWN_CELL, 8) !== null).toBe(isFound);
  });

  test('automatic fighting skips the monsters that the player has excluded', () => {
    setSaveData('AllMonsterList', JSON.stringify([{ monsterName: '山羊', isExclude: true }]));
    setMonsterList();
    showActor({ x: 21, y: 20, name: '山羊' });
    expect(findlateobject(OWN_CELL, 8)?.id).toBe(7);
    Config.autohookstate = true;
    expect(findlateobject(OWN_CELL, 8)).toBeNull();
    Config.autohookstate = false;
  });

  test('a search straight ahead finds a monster only in that direction and within range', () => {
    showActor({ x: 22, y: 20 });
    const own = requireActor(OWN_ID);
    own.cur_dir = RIGHT;
    expect([getStormObject(own, OWN_CELL, 2)?.id, getStormObject(own, OWN_CELL, 1)]).toEqual([7, null]);
    own.cur_dir = 3;
    expect(getStormObject(own, OWN_CELL, 2)).toBeNull();
  });

  test('repeated searches go from the nearest monster to the farthest, and start again after a reset', () => {
    for (const [id, x] of [
      [9, 23],
      [7, 21],
      [8, 22],
    ] as const)
      showActor({ id, x, y: 20 });
    const next = () => findlateobject1(OWN_CELL, 9)?.id;
    expect([next(), next(), next(), next()]).toEqual([7, 8, 9, 7]);
    resetLockID();
    expect(next()).toBe(7);
  });

  test.each([
    ['the own pet is no target', '骷髅兵(青云)', '青云', false],
    ['the own hero is no target', '焚云\\青云的英雄', '青云', false],
    ['the own hero is no target if the player belongs to a guild', '焚云\\青云的英雄', '青云\\[听风阁]掌门人', false],
    ['a pet whose name contains the id of its owner is no target', '骷髅兵/255#0{"OwnerID":77}', '青云', false],
    ['a monster whose name starts with the name of the player is a target', '骷髅兵', '骷髅', true],
    [
      'the pet of another player is a target, even if his name ends with that of the own actor',
      '山狼\\青骷髅的宝宝',
      '骷髅',
      true,
    ],
  ])('%s', (_case, name, own, isFound) => {
    requireActor(OWN_ID).labels?.changename(own);
    showActor({ x: 21, y: 20, name });
    expect([findlateobject1(OWN_CELL, 9), findlateobject(OWN_CELL, 8)].map((one) => one !== null)).toEqual([
      isFound,
      isFound,
    ]);
  });

  test.each([
    ['[全体攻击]', true],
    ['[和平攻击]', false],
    ['[夫妻攻击]', false],
    ['[师徒攻击]', true],
  ])('in attack mode %s, the husband of the player is a target: %s', (mode, isFound) => {
    Config.G_att_type = mode;
    showActor({ x: 21, y: 20, hum: {}, name: '路人\\青云的老公' });
    showActor({ id: 8, x: 22, y: 20 });
    expect(findlateobject1(OWN_CELL, 9, PLAYER) !== null).toBe(isFound);
    expect(findlateobject1(OWN_CELL, 9, MONSTER)?.id).toBe(8);
  });
});

test.each([
  ['a team member is no target', '青云', false],
  ['a team member with a guild and a title is no target', '青云\\[青溪勇士]\\听风阁[成员]/253', false],
  ['the hero of a team member is no target', '焚云\\青云的英雄', false],
  ['an actor with the name of a team member in brackets is no target', '焚云(青云)', false],
  ['a player whose name starts with the name of a team member is a target', '青云子', true],
  ['a player whose guild name starts with the name of a team member is a target', '路人\\青云门[帮众]', true],
])('in the attack mode for teams, %s', (_case, name, isFound) => {
  Config.G_att_type = '[组队攻击]';
  vi.spyOn(targetRules, 'team').mockReturnValue(['青云']);
  requireActor(OWN_ID).labels?.changename('战神');
  showActor({ x: 21, y: 20, hum: {}, name });
  expect(findlateobject1(OWN_CELL, 9, PLAYER) !== null).toBe(isFound);
});

test.each([
  ['a member of the own guild is no target', '路人\\听风阁[帮众]', false],
  ['a member of another guild is a target', '路人\\青云门[帮众]', true],
  ['a player without a guild is a target', '路人', true],
])('in the attack mode for guilds, %s', (_case, name, isFound) => {
  Config.G_att_type = '[行会攻击]';
  requireActor(OWN_ID).labels?.changename('战神\\听风阁[掌门人]');
  showActor({ x: 21, y: 20, hum: {}, name });
  expect(findlateobject1(OWN_CELL, 9, PLAYER) !== null).toBe(isFound);
});

describe('actors in the way', () => {
  test.each<[string, { dir?: number; steps: number; runs?: number }, Partial<typeof Config>, boolean]>([
    ['a step away from a monster is free', { steps: 1, dir: 6 }, {}, true],
    ['a step onto the cell of a monster is not free', { steps: 1 }, {}, false],
    [
      'the first cell of a run is free where the player may run through monsters',
      { steps: 1, runs: 2 },
      { g_boNoAcrossMon: false },
      true,
    ],
    ['a run is free where the player may run through monsters', { steps: 2 }, { g_boNoAcrossMon: false }, true],
    ['a run is not free where the player may not run through monsters', { steps: 2 }, {}, false],
    ['a step of four cells is never free', { steps: 4, dir: 6 }, {}, false],
  ])('%s', (_case, { dir = RIGHT, steps, runs }, config, isFree) => {
    showActor({ x: 21, y: 20 });
    Object.assign(Config, config);
    expect(hasobstacle(OWN_CELL, dir, steps, runs)).toBe(isFree);
  });

  test.each([
    ['players', 'record', { hum: {} }],
    ['monsters', 'param', {}],
    ['NPCs', 'tag', { race: 50, look: 1 }],
  ])('each map says whether the player may run through %s', (_case, field, facts) => {
    const isFree = (fields: object) => {
      deliver(packet(SM.MAPDESCRIPTION, { ...fields, text: '青溪镇' }));
      return hasobstacle(OWN_CELL, RIGHT, 2);
    };
    showActor({ x: 21, y: 20, ...facts });
    expect([isFree({ [field]: 1 }), isFree({ record: 1, param: 1, tag: 1, [field]: 0 })]).toEqual([true, false]);
  });

  test.each<[string, number, Partial<typeof Config>, boolean]>([
    ['a monster blocks a walk, even where the player may run through monsters', 2, { g_boNoAcrossMon: false }, true],
    ['a monster does not block a run where the player may run through monsters', 3, { g_boNoAcrossMon: false }, false],
    [
      'a monster always blocks a run during automatic fighting',
      3,
      { g_boNoAcrossMon: false, autohookstate: true },
      true,
    ],
    ['a monster blocks a ride, even where the player may run through monsters', 4, { g_boNoAcrossMon: false }, true],
    ['a monster does not block a walk into a safe zone, if the server allows that', 2, { g_boIsSafeRun: true }, false],
  ])('%s', (_case, stepState, config, isBlocked) => {
    showActor({ x: 21, y: 20 });
    Mapdata.safeZone = [['3', '21', '20', '0', '0']];
    Object.assign(Config, config);
    expect(has2obstacle(OWN_CELL, RIGHT, stepState)).toBe(isBlocked);
  });

  test('a dead monster blocks no cell, and a walking one blocks the cell to which it walks', () => {
    const monster = showActor({ x: 21, y: 20 });
    expect(hasobstacleID(OWN_CELL, RIGHT)).toBe(monster);
    monster.is_die = true;
    expect([hasobstacleID(OWN_CELL, RIGHT), hasobstacle(OWN_CELL, RIGHT, 1)]).toEqual([null, true]);
    Object.assign(monster, { is_die: false, grid: { x: 22, y: 20 }, target_pos: { x: 21, y: 20 } });
    expect(hasobstacle(OWN_CELL, RIGHT, 1)).toBe(false);
  });
});

test.each([
  [95, 95, true],
  [105, 105, true],
  [106, 100, false],
  [200, 100, false],
])('cell (%i, %i) lies in a safe zone: %s', (x, y, isSafe) => {
  Mapdata.safeZone = [
    ['3', '100', '100', '0', '5'],
    ['3', '200', '100', '0'],
    ['4', '106', '100', '0', '5'],
  ];
  expect(is_in_safezone({ x, y })).toBe(isSafe);
});

test('the shown position is updated as soon as the safe zones have arrived', () => {
  const safe: boolean[] = [];
  EventMgr.addEventListener('UPDATEPOS', () => safe.push(is_in_safezone(OWN_CELL)));
  deliver(packet(SM.SAFEPOINT, { bytes: deflate(new TextEncoder().encode('3\t20\t20\t0\t2')) }));
  expect(safe).toEqual([true]);
});

describe('a tap', () => {
  test.each<[string, object, number, number | false, object?]>([
    ['on a monster selects it', {}, SM.TURN, 1],
    ['on a corpse that can be cut up selects it', { race: 19, look: 70 }, SM.SKELETON, 1],
    ['on any other corpse is ignored', {}, SM.SKELETON, false],
    ['on an NPC whose name is only a colour selects him', { race: 50, look: 1, name: '/255' }, SM.TURN, 2],
    ['on a player selects him', { hum: {} }, SM.TURN, 3],
    ['on a player selects him while monsters are hidden', { hum: {} }, SM.TURN, 3, { hideMonster: true }],
    ['on a player is ignored while players are hidden', { hum: {} }, SM.TURN, false, { hidePlayer: true }],
  ])('%s', (_case, facts, ident, type, settings) => {
    Object.assign(Config.GlobalCfglist, settings);
    const heard = vi.fn();
    EventMgr.addEventListener('ClickNPC', heard);
    const target = showActor({ x: 21, y: 20, ...facts }, ident);
    vi.spyOn(target.parts.sp, 'contains').mockReturnValue(true);
    const point = target.node.toWorld({ x: 0, y: 10 });
    expect(clickNPC(1, point, target.node)).toBe(type);
    expect(heard.mock.calls.map(([data]) => data)).toEqual(type ? [[target, 1, point]] : []);
  });

  test('on the sign of a stall selects the owner of the stall', () => {
    const heard = vi.fn();
    EventMgr.addEventListener('ClickNPC', heard);
    const owner = showActor({ x: 21, y: 20, hum: { boShopStall: 1 } });
    const sign = director.scene?.findComponents(Sprite).find(({ node }) => node.name === 'stalls')?.node;
    sign?.setSize(82, 24);
    const middle = sign?.toWorld() ?? { x: 0, y: 0 };
    expect(clickNPC(1, middle)).toBe(PLAYER);
    owner.labels?.stallssetting(false);
    expect(clickNPC(1, middle)).toBe(false);
    expect(heard).toHaveBeenCalledOnce();
  });

  test('on the own actor opens the stall window while he has a stall', () => {
    const own = requireActor(OWN_ID);
    const open = vi.fn();
    Config.MainScene = { open, isOpen: () => false } as unknown as MainSceneSlot;
    Object.assign(own.skin_feature ?? {}, { boShopStall: 1 });
    expect(clickNPC(1, own.node.toWorld({ x: 0, y: 10 }), { x: 0, y: 0 })).toBe(false);
    expect(open.mock.calls).toEqual([['MyShop']]);
  });
});
