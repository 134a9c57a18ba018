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
import { actor, enter, meet, OWN, tell, useWorld } from './living';

useWorld();

const { MONSTER, PLAYER } = OBJECT_Type;
const HERE = { x: 20, y: 20 };
const RIGHT = 2;

beforeEach(() => {
  enter();
  Config.g_boNoAcrossMon = true;
});

describe('whom to fight', () => {
  test('of those equally near the last one', () => {
    meet({ x: 23, y: 20 });
    meet({ id: 8, x: 20, y: 17 });
    meet({ id: 9, x: 20, y: 26 });
    expect(findlateobject(HERE, 8)?.id).toBe(8);
    expect(findlateobject(HERE, 2)).toBeNull();
  });

  test.each([
    ['a pet', { name: '骷髅(青云)' }],
    ['decoration', { look: 71 }],
    ['a player', { hum: {} }],
    ['a captain, who counts as anything', { hum: { wRace: 150 } }, true],
    ['a plain monster', {}, true],
  ])('%s', (_case, facts, isFound = false) => {
    meet({ x: 21, y: 20, ...facts });
    expect(findlateobject(HERE, 8) !== null).toBe(isFound);
  });

  test('hunting leaves alone whom the filter names', () => {
    setSaveData('AllMonsterList', JSON.stringify([{ monsterName: '山羊', isExclude: true }]));
    setMonsterList();
    meet({ x: 21, y: 20, name: '山羊' });
    expect(findlateobject(HERE, 8)?.id).toBe(7);
    Config.autohookstate = true;
    expect(findlateobject(HERE, 8)).toBeNull();
    Config.autohookstate = false;
  });

  test('straight ahead', () => {
    meet({ x: 22, y: 20 });
    const own = actor(OWN);
    own.cur_dir = RIGHT;
    expect([getStormObject(own, HERE, 2)?.id, getStormObject(own, HERE, 1)]).toEqual([7, null]);
    own.cur_dir = 3;
    expect(getStormObject(own, HERE, 2)).toBeNull();
  });

  test('one after another, the nearest first; a step begins anew', () => {
    for (const [id, x] of [
      [9, 23],
      [7, 21],
      [8, 22],
    ] as const)
      meet({ id, x, y: 20 });
    const next = () => findlateobject1(HERE, 9)?.id;
    expect([next(), next(), next(), next()]).toEqual([7, 8, 9, 7]);
    resetLockID();
    expect(next()).toBe(7);
  });

  test.each([
    ['the own pet', '骷髅兵(青云)', '青云', false],
    ['the own hero', '焚云\\青云的英雄', '青云', false],
    ['the own hero, in a guild', '焚云\\青云的英雄', '青云\\[听风阁]掌门人', false],
    ['a pet whose owner is known by his number', '骷髅兵/255#0{"OwnerID":77}', '青云', false],
    ['a monster that is called like the player', '骷髅兵', '骷髅', true],
    ['a pet of somebody who is called like him', '山狼\\青骷髅的宝宝', '骷髅', true],
  ])('the attack button and %s', (_case, name, own, isFound) => {
    actor(OWN).labels?.changename(own);
    meet({ x: 21, y: 20, name });
    expect([findlateobject1(HERE, 9), findlateobject(HERE, 8)].map((one) => one !== null)).toEqual([isFound, isFound]);
  });

  test.each([
    ['[全体攻击]', true],
    ['[和平攻击]', false],
    ['[夫妻攻击]', false],
    ['[师徒攻击]', true],
  ])('players in mode %s', (mode, isFound) => {
    Config.G_att_type = mode;
    meet({ x: 21, y: 20, hum: {}, name: '路人\\青云的老公' });
    meet({ id: 8, x: 22, y: 20 });
    expect(findlateobject1(HERE, 9, PLAYER) !== null).toBe(isFound);
    expect(findlateobject1(HERE, 9, MONSTER)?.id).toBe(8);
  });
});

test.each([
  ['a member', '青云', false],
  ['a member with a guild and a title', '青云\\[青溪勇士]\\听风阁[成员]/253', false],
  ['his hero', '焚云\\青云的英雄', false],
  ['somebody who goes by his name in brackets', '焚云(青云)', false],
  ['somebody who is called like him', '青云子', true],
  ['somebody whose guild is', '路人\\青云门[帮众]', true],
])('with a team of 青云 the attack button and %s', (_case, name, isFound) => {
  Config.G_att_type = '[组队攻击]';
  vi.spyOn(targetRules, 'team').mockReturnValue(['青云']);
  actor(OWN).labels?.changename('战神');
  meet({ x: 21, y: 20, hum: {}, name });
  expect(findlateobject1(HERE, 9, PLAYER) !== null).toBe(isFound);
});

test.each([
  ['the own guild', '路人\\听风阁[帮众]', false],
  ['another guild', '路人\\青云门[帮众]', true],
  ['no guild', '路人', true],
])('in the mode for guilds the attack button and somebody of %s', (_case, name, isFound) => {
  Config.G_att_type = '[行会攻击]';
  actor(OWN).labels?.changename('战神\\听风阁[掌门人]');
  meet({ x: 21, y: 20, hum: {}, name });
  expect(findlateobject1(HERE, 9, PLAYER) !== null).toBe(isFound);
});

describe('who is in the way', () => {
  test.each<[string, { dir?: number; steps: number; runs?: number }, Partial<typeof Config>, boolean]>([
    ['a step is free', { steps: 1, dir: 6 }, {}, true],
    ['a monster on the next cell', { steps: 1 }, {}, false],
    ['the first cell of a run through monsters', { steps: 1, runs: 2 }, { g_boNoAcrossMon: false }, true],
    ['a run through monsters', { steps: 2 }, { g_boNoAcrossMon: false }, true],
    ['a run where monsters stand firm', { steps: 2 }, {}, false],
    ['no such step', { steps: 4, dir: 6 }, {}, false],
  ])('free: %s', (_case, { dir = RIGHT, steps, runs }, config, isFree) => {
    meet({ x: 21, y: 20 });
    Object.assign(Config, config);
    expect(hasobstacle(HERE, dir, steps, runs)).toBe(isFree);
  });

  test.each([
    ['players', 'record', { hum: {} }],
    ['monsters', 'param', {}],
    ['NPCs', 'tag', { race: 50, look: 1 }],
  ])('each map says whether the player may run past %s', (_case, field, facts) => {
    const isFree = (fields: object) => {
      tell(packet(SM.MAPDESCRIPTION, { ...fields, text: '青溪镇' }));
      return hasobstacle(HERE, RIGHT, 2);
    };
    meet({ x: 21, y: 20, ...facts });
    expect([isFree({ [field]: 1 }), isFree({ record: 1, param: 1, tag: 1, [field]: 0 })]).toEqual([true, false]);
  });

  test.each<[string, number, Partial<typeof Config>, boolean]>([
    ['a walk', 2, { g_boNoAcrossMon: false }, true],
    ['a run past monsters', 3, { g_boNoAcrossMon: false }, false],
    ['the same while hunting', 3, { g_boNoAcrossMon: false, autohookstate: true }, true],
    ['a ride', 4, { g_boNoAcrossMon: false }, true],
    ['a walk that ends in a safe zone', 2, { g_boIsSafeRun: true }, false],
  ])('blocked: %s', (_case, stepState, config, isBlocked) => {
    meet({ x: 21, y: 20 });
    Mapdata.safeZone = [['3', '21', '20', '0', '0']];
    Object.assign(Config, config);
    expect(has2obstacle(HERE, RIGHT, stepState)).toBe(isBlocked);
  });

  test('the dead are walked over, and who leaves a cell still holds it', () => {
    const monster = meet({ x: 21, y: 20 });
    expect(hasobstacleID(HERE, RIGHT)).toBe(monster);
    monster.is_die = true;
    expect([hasobstacleID(HERE, RIGHT), hasobstacle(HERE, RIGHT, 1)]).toEqual([null, true]);
    Object.assign(monster, { is_die: false, grid: { x: 22, y: 20 }, target_pos: { x: 21, y: 20 } });
    expect(hasobstacle(HERE, RIGHT, 1)).toBe(false);
  });
});

test.each([
  [95, 95, true],
  [105, 105, true],
  [106, 100, false],
  [200, 100, false],
])('cell (%i, %i) of the safe zone', (x, y, isSafe) => {
  Mapdata.safeZone = [
    ['3', '100', '100', '0', '5'],
    ['3', '200', '100', '0'],
    ['4', '106', '100', '0', '5'],
  ];
  expect(is_in_safezone({ x, y })).toBe(isSafe);
});

test('who stands in a safe zone learns of it when it is told', () => {
  const safe: boolean[] = [];
  EventMgr.addEventListener('UPDATEPOS', () => safe.push(is_in_safezone(HERE)));
  tell(packet(SM.SAFEPOINT, { bytes: deflate(new TextEncoder().encode('3\t20\t20\t0\t2')) }));
  expect(safe).toEqual([true]);
});

describe('a tap', () => {
  test.each<[string, object, number, number | false, object?]>([
    ['a monster', {}, SM.TURN, 1],
    ['a useful body', { race: 19, look: 70 }, SM.SKELETON, 1],
    ['any other body', {}, SM.SKELETON, false],
    ['a player', { hum: {} }, SM.TURN, 3],
    ['a player while monsters are hidden', { hum: {} }, SM.TURN, 3, { hideMonster: true }],
    ['a player who is hidden', { hum: {} }, SM.TURN, false, { hidePlayer: true }],
  ])('on %s', (_case, facts, ident, type, settings) => {
    Object.assign(Config.GlobalCfglist, settings);
    const heard = vi.fn();
    EventMgr.addEventListener('ClickNPC', heard);
    const target = meet({ x: 21, y: 20, ...facts }, ident);
    vi.spyOn(target.parts.sp, 'contains').mockReturnValue(true);
    const point = target.node.toWorld({ x: 0, y: 10 });
    expect(clickNPC(1, point, { x: 0, y: 0 })).toBe(type);
    expect(heard.mock.calls.map(([data]) => data)).toEqual(type ? [[target, 1, point]] : []);
  });

  test('on the sign of a stall is one on its owner', () => {
    const heard = vi.fn();
    EventMgr.addEventListener('ClickNPC', heard);
    const owner = meet({ x: 21, y: 20, hum: { boShopStall: 1 } });
    const sign = director.scene?.all(Sprite).find(({ node }) => node.name === 'stalls')?.node;
    sign?.setSize(82, 24);
    const middle = sign?.toWorld() ?? { x: 0, y: 0 };
    expect(clickNPC(1, middle)).toBe(PLAYER);
    owner.labels?.stallssetting(false);
    expect(clickNPC(1, middle)).toBe(false);
    expect(heard).toHaveBeenCalledOnce();
  });

  test('on the player who minds his stall opens it, and the tap goes on', () => {
    const own = actor(OWN);
    const toggle = vi.fn();
    Config.MainScene = { toggle } as unknown as MainSceneSlot;
    Object.assign(own.skin_feature ?? {}, { boShopStall: 1 });
    expect(clickNPC(1, own.node.toWorld({ x: 0, y: 10 }), { x: 0, y: 0 })).toBe(false);
    expect(toggle.mock.calls).toEqual([['MyShop']]);
  });
});
