import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import { holdPlayer, mayAct, releasePlayer } from '../../../src/defs/may-act';
import type { TClientMagic } from '../../../src/defs/records/magic';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import type { MouseEvent } from '../../../src/engine/controls/pointer-event';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { cellAt, MapInput } from '../../../src/scene/map-input';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { dropItemMgr } from '../../../src/world/ground/drop-item-mgr';
import { addMapLayers } from '../../../src/world/map/map-layers';
import { clickNPC } from '../../../src/world/registry/click-npc';
import { addActor, removeActor } from '../../../src/world/registry/object-list';
import { stage, useStage } from '../stage';
import { sentRequests, spies, useFakeWorld } from './world-stage';

useStage();
useFakeWorld();

let map: Node;
let mapInput: MapInput;

beforeEach(() => {
  releasePlayer('map');
});

/** The own actor stands on (20, 20), in the middle of the screen. */
function showMap() {
  map = stage.canvas.addChild(new Node('MapLayer'));
  map.setAnchor(0, 1);
  map.setSize(4800, 2560);
  map.setPosition(-48 * 20, 32 * 20);
  addMapLayers(map);
  Config.CurScene = { node: stage.canvas, maplayer: map };
  const own = new Node('own').addComponent(ObjectRole);
  own.grid = { x: 20, y: 20 };
  own.cur_dir = 4;
  ObjectRole.own = own;
  mapInput = stage.canvas.addComponent(MapInput);
  mapInput.ground = [map];
  stage.run(0.05);
}

const tapScreen = (x: number, y: number) => {
  input.down(1, x, y);
  input.up(1, x, y);
};
const walkTargets = () => spies.objectmove.mock.calls.map(([, cell]) => cell);

test.each([
  [72, -48, 2, 1],
  [71, -47, 1, 1],
  [-24, 15, 0, 0],
])('a tap at (%d, %d) means cell (%d, %d)', (x, y, column, row) => {
  expect(cellAt({ x, y })).toEqual({ x: column, y: row });
});

test.each([
  ['one tap counts as a single tap', [0], 1, 0],
  ['two quick taps count as a double tap', [0, 150], 0, 1],
  ['three quick taps do nothing', [0, 60, 60], 0, 0],
  ['two slow taps count as two single taps', [0, 400], 2, 0],
  ['four taps 150 ms apart count as one double tap and two single taps', [0, 150, 150, 150], 2, 1],
])('taps on the map: %s', (_case, pauses, single, double) => {
  showMap();
  for (const pause of pauses) {
    stage.run(pause / 1000);
    tapScreen(500, 300);
  }
  stage.run(0.15);
  if (pauses.length === 1) expect(spies.clickNPC).not.toHaveBeenCalled();
  stage.run(0.5);
  const kinds = spies.clickNPC.mock.calls.map(([kind]) => kind);
  expect([kinds.filter((kind) => kind === 1).length, kinds.filter((kind) => kind === 2).length]).toEqual([
    single,
    double,
  ]);
});

test.each([
  ['two slow taps still count as two single taps', 250, 2, 0],
  ['two quick taps still count as a double tap', 150, 0, 1],
])('when a busy page handles taps late, %s', (_case, pause, single, double) => {
  showMap();
  const began = stage.clock.monotonic();
  stage.run(0.1);
  input.down(1, 500, 300, undefined, began);
  stage.run(0.19);
  input.down(2, 500, 300, undefined, began + pause);
  stage.run(0.5);
  const kinds = spies.clickNPC.mock.calls.map(([kind]) => kind);
  expect(kinds).toEqual([...Array(single).fill(1), ...Array(double).fill(2)]);
});

test('a double click still counts when a busy page handles it late', () => {
  Config.g_isOnWindows = true;
  spies.clickNPC.mockReturnValue(1);
  showMap();
  const began = stage.clock.monotonic();
  input.down(1, 500, 300, 0, began);
  stage.run(0.3);
  input.down(1, 500, 300, 0, began + 150);
  expect(spies.clickNPC.mock.calls.map(([kind]) => kind)).toEqual([1, 1, 2]);
});

test('taps beside the skill pad are not meant for the map', () => {
  showMap();
  Config.autopickstate = true;
  mapInput.click({ x: 1136 - 200, y: 0 });
  expect([spies.clickNPC.mock.calls.length, Config.autopickstate]).toEqual([0, false]);
  mapInput.click({ x: 1136 - 215, y: 0 });
  expect(spies.clickNPC).toHaveBeenCalledOnce();
});

test('with walking by tap switched off, only a tap on an item makes the player walk', () => {
  showMap();
  const tap = () => mapInput.click({ x: 568 + 96, y: 300 - 32 });
  tap();
  Config.GlobalCfglist.banCkilcMove = true;
  tap();
  Object.assign(dropItemMgr, { is_has_item: true, pos: { x: 3, y: 4 } });
  tap();
  expect(walkTargets()).toEqual([
    { x: 22, y: 21 },
    { x: 3, y: 4 },
  ]);
  expect(dropItemMgr.is_has_item).toBe(false);
  Config.GlobalCfglist.banCkilcMove = false;
  spies.objectmove.mockClear();
  Config.g_boCobWeb = true;
  tap();
  // A tap on the own cell gives no direction, so nobody walks.
  mapInput.click({ x: 568, y: 300 });
  expect(spies.objectmove.mock.calls).toEqual([[{ dir: 3, state: 1 }]]);
});

test.each([
  ['that scrolls under a walking player means the place that he touched', 1, { x: 23, y: 20 }],
  ['just before a teleport does not lead the player back', 40, { x: 63, y: 60 }],
])('a tap on a map %s', (_case, cells, goal) => {
  showMap();
  tapScreen(712, 300);
  stage.run(0.1);
  map.setPosition(map.x - 48 * cells, map.y + 32 * cells);
  stage.run(0.2);
  expect(walkTargets()).toEqual([goal]);
});

test.each([
  ['a tap means a player who runs on before it counts', { taps: 1, from: 23, to: 26 }, [1], []],
  ['a double tap means a player who runs on before it counts', { taps: 2, from: 23, to: 26 }, [2], []],
  ['a tap on the ground does not mean a player who has run there since', { taps: 1, from: 26, to: 23 }, [], [23]],
  ['a tap on a player who leaves before it counts means the ground', { taps: 1, from: 23, to: undefined }, [], [23]],
])('%s', (_case, { taps, from, to }, clicks, goals) => {
  showMap();
  spies.clickNPC.mockImplementation((...args) => clickNPC(...(args as Parameters<typeof clickNPC>)));
  const heardClicks: number[] = [];
  EventMgr.addEventListener('ClickNPC', ([, tapCount]) => heardClicks.push(tapCount), heardClicks);
  const node = map.addChild(new Node('runner'));
  node.setSize(50, 90);
  node.setPosition(48 * from, -32 * 20);
  const runner = node.addComponent(ObjectRole);
  runner.type = OBJECT_Type.PLAYER;
  addActor(runner);
  for (let tap = 0; tap < taps; tap++) tapScreen(712, 300);
  stage.run(0.1);
  if (to === undefined) removeActor(runner.id);
  else node.setPosition(48 * to, -32 * 20);
  stage.run(0.2);
  removeActor(runner.id);
  expect([heardClicks, walkTargets()]).toEqual([clicks, goals.map((x) => ({ x, y: 20 }))]);
});

test.each([
  ['one tap that hits an actor', 1],
  ['two quick taps', 2],
])('after %s on an item, the next tap on the ground does not lead to the item', (_case, tapCount) => {
  showMap();
  spies.clickNPC.mockReturnValueOnce(1);
  Object.assign(dropItemMgr, { is_has_item: true, pos: { x: 3, y: 4 } });
  for (let tap = 0; tap < tapCount; tap++) tapScreen(500, 300);
  stage.run(0.3);
  tapScreen(712, 300);
  stage.run(0.3);
  expect(walkTargets()).toEqual([{ x: 23, y: 20 }]);
});

test('a tap makes the player walk only if he can move and no actor is under the finger', () => {
  showMap();
  holdPlayer('map');
  mapInput.click({ x: 600, y: 300 });
  releasePlayer('map');
  if (ObjectRole.own) ObjectRole.own.paralysis_state = true;
  mapInput.click({ x: 600, y: 300 });
  Config.g_ClientConfig = { boParalyCanWalk: 1, boParalyCanRun: 1 };
  spies.clickNPC.mockReturnValueOnce(2);
  mapInput.click({ x: 600, y: 300 });
  expect(walkTargets()).toEqual([]);
  mapInput.click({ x: 600, y: 300 });
  expect(walkTargets()).toHaveLength(1);
});

test('an armed skill is cast at every tap that the mana allows', () => {
  showMap();
  const log: string[] = [];
  EventMgr.addEventListener('show_log', ([{ txt }]) => log.push(txt));
  // The skill costs 6 mana: 5 / 6 × 3 = 2.5, rounded to 2, plus 4.
  const Def = { btEffect: 9, wMagicId: 22, wSpell: 5, btTrainLv: 5, btDefSpell: 4 };
  Config.activate_ok = { Def, Level: 2 } as TClientMagic;
  for (const MP of [5, 6]) {
    if (ObjectRole.own) ObjectRole.own.m_Abil = { MP };
    mapInput.click({ x: 568 + 48, y: 300 });
  }
  // The mouse of a desktop aims as a finger does.
  mapInput.onMousePC({ x: 568 + 96, y: 300, button: 0 } as MouseEvent<Node>);
  // Two quick taps aim twice. They are no attack on whoever stands there.
  mapInput.doubleClick({ x: 568, y: 300 });
  expect(spies.clickNPC).not.toHaveBeenCalled();
  expect(log).toEqual(['魔法不足']);
  expect(spies.useskill.mock.calls).toEqual([21, 22].map((x) => [9, 22, { x, y: 20 }, 2]));
  expect(Config.activate_ok).not.toBeNull();
});

test('after the guard order, the hero guards the next cell that the player taps', () => {
  showMap();
  Config.g_myHero = { id: 1 } as NonNullable<typeof Config.g_myHero>;
  Config.g_HeroGuardOn = true;
  mapInput.click({ x: 568 + 48, y: 300 });
  expect(sentRequests).toEqual([{ ident: 'HEROPROTECT', record: 0, param: 21, tag: 20, series: 0, text: '' }]);
  expect([Config.g_HeroGuardOn, walkTargets()]).toEqual([false, []]);
});

test('quick presses of the attack button stop the player from walking, a press after a long pause does not', () => {
  showMap();
  const states = [0, 250, 700, 1100].map((pause) => {
    stage.clock.advance(pause);
    mapInput.onActorAtt();
    return mayAct('steer');
  });
  expect(states).toEqual([true, false, false, true]);
  expect(spies.fight).toHaveBeenCalledTimes(4);
});

test.each([
  ['to the right of the player gives the direction right', 100, 0, 2],
  ['above the player gives the direction up', 0, 100, 0],
  [
    '22.5 degrees below the horizontal gives the direction right',
    Math.cos(Math.PI / 8) * 100,
    -Math.sin(Math.PI / 8) * 99.99,
    2,
  ],
  [
    '23 degrees below the horizontal gives the direction lower right',
    Math.cos(0.4014) * 100,
    -Math.sin(0.4014) * 100,
    3,
  ],
])('the mouse pointer %s', (_case, x, y, direction) => {
  Config.g_isOnWindows = true;
  showMap();
  input.move(1, 568 + x, 300 + y, true);
  expect(mapInput.getMousePointDir()).toBe(direction);
});

test.each([
  ['it is released over a window', () => input.emit('mouse-up', { x: 0, y: 0, button: 0 })],
  ['the page loses the focus', () => input.emit('blur', undefined)],
  ['the press is cancelled', () => input.cancel(1)],
])('the player walks while the mouse button is held, until %s', (_case, end) => {
  Config.g_isOnWindows = true;
  showMap();
  input.down(1, 668, 300, 0);
  stage.run(0.2);
  expect(spies.objectmove.mock.lastCall).toEqual([{ dir: 2, state: 1 }]);
  end();
  spies.objectmove.mockClear();
  stage.run(0.2);
  expect(spies.objectmove).not.toHaveBeenCalled();
});

test('a press of the mouse on a window is not meant for the map under it', () => {
  Config.g_isOnWindows = true;
  showMap();
  const window = stage.canvas.addChild(new Node('window'));
  window.setSize(400, 300);
  window.addComponent(Button);
  input.down(1, 568, 300, 0);
  stage.run(0.2);
  expect([spies.clickNPC.mock.calls.length, spies.objectmove.mock.calls.length]).toEqual([0, 0]);
});

test('a mouse press with Shift makes the player strike towards the mouse without walking', () => {
  Config.g_isOnWindows = true;
  showMap();
  const key = { key: 'Shift' } as KeyboardEvent;
  input.emit('key-down', key);
  input.down(1, 668, 300, 0);
  input.down(1, 668, 300, 0);
  stage.run(0.1);
  expect(sentRequests.map(({ ident, tag }) => [ident, tag])).toEqual([['TURN', 2]]);
  expect([spies.storm.mock.calls.length, spies.objectmove.mock.calls.length]).toEqual([2, 0]);
  input.emit('blur', undefined);
  input.down(1, 668, 300, 0);
  expect(spies.storm).toHaveBeenCalledTimes(2);
});

test('a mouse press with Shift does not turn a dead player', () => {
  Config.g_isOnWindows = true;
  showMap();
  holdPlayer('death');
  input.emit('key-down', { key: 'Shift' } as KeyboardEvent);
  input.down(1, 668, 300, 0);
  input.emit('blur', undefined);
  expect([sentRequests, ObjectRole.own?.cur_dir]).toEqual([[], 4]);
});

test('the left button of the mouse walks and the right one runs, whichever was held before', () => {
  Config.g_isOnWindows = true;
  showMap();
  for (const button of [0, 2, 0]) {
    mapInput.onMousePC({ x: 668, y: 300, button } as MouseEvent<Node>);
    stage.run(0.1);
    mapInput.onMouseUp();
  }
  const ways = spies.objectmove.mock.calls.map(([{ state }]) => state);
  expect(ways.filter((way, index) => way !== ways[index - 1])).toEqual([1, 2, 1]);
});
