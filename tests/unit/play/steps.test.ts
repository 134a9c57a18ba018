import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { holdPlayer } from '../../../src/defs/may-act';
import { THealthDesc } from '../../../src/defs/provisional/bodies';
import { EventMgr } from '../../../src/engine/event-bus';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { Objectcontrol } from '../../../src/play/index';
import type { Cell } from '../../../src/world/map/directions';
import { stage } from '../stage';
import { actorMessage, deliver, OWN_ID, runFrames, showActor } from '../world/living';
import { blockCell, createPlayer, takeRequests, useMapPlayer } from './walker';

useMapPlayer();

const WALK = 1;
const RUN = 2;
const UP = 0;
const RIGHT = 2;
const pushJoystick = (dir: number, state: number) => Objectcontrol.objectmove({ dir, state });
const receiveReply = (text: string) => GameMessage.sendresult(text);
const correctPosition = (x: number, y: number) =>
  deliver(packet(SM.CORRECTPOINT, { record: OWN_ID, tag: x, series: y }));

test('the next step is sent only when the current one has been answered and has ended', () => {
  const own = createPlayer();
  Config.use_move_start = true;
  pushJoystick(RIGHT, WALK);
  expect([own.cur_state, takeRequests()]).toEqual([2, ['WALK 21,20 2']]);
  for (let i = 0; i < 60; i++) {
    pushJoystick(RIGHT, WALK);
    runFrames();
  }
  expect([own.grid, takeRequests()]).toEqual([{ x: 21, y: 20 }, []]);
  receiveReply('+GOOD!');
  pushJoystick(RIGHT, WALK);
  receiveReply('+GOOD!');
  pushJoystick(RIGHT, WALK);
  expect(takeRequests()).toEqual(['WALK 22,20 2']);
});

test.each<[string, number, () => void, string[]]>([
  ['the player runs two cells if the way is free', RUN, () => {}, ['RUN 22,20 2']],
  [
    'the player walks one cell if somebody stands two cells ahead',
    RUN,
    () => showActor({ x: 22, y: 20 }),
    ['WALK 21,20 2'],
  ],
  [
    'a running player only turns if somebody stands on the next cell',
    RUN,
    () => showActor({ x: 21, y: 20 }),
    ['TURN 20,20 2'],
  ],
  ['the player walks one cell if a door is two cells ahead', RUN, () => blockCell(22, 20, 5), ['WALK 21,20 2']],
  [
    'a walking player turns at a wall and then steps past it clockwise',
    WALK,
    () => blockCell(21, 20),
    ['TURN 20,20 2', 'WALK 21,21 3'],
  ],
  [
    'a walking player passes a corner on its free side',
    WALK,
    () => [20, 21].map((y) => blockCell(21, y)),
    ['TURN 20,20 2', 'WALK 21,19 1'],
  ],
  ['a running player only turns at a wall', RUN, () => blockCell(21, 20), ['TURN 20,20 2']],
  ['the player does not enter the outermost column of the map', WALK, () => createPlayer(58, 20), ['TURN 58,20 2']],
])('with the joystick to the right, %s', (_case, state, prepare, expected) => {
  createPlayer();
  prepare();
  Config.g_boNoAcrossMon = true;
  takeRequests();
  for (let i = 0; i < 3; i++) {
    pushJoystick(RIGHT, state);
    runFrames();
  }
  expect(takeRequests().filter((one) => !one.startsWith('OPENDOOR'))).toEqual(expected);
});

const showPlayer = (x: number) => showActor({ x, y: 20, hum: {} });
test.each<[string, () => void, string[]]>([
  ['goes up to a player who stands two cells ahead', () => showPlayer(22), ['WALK 21,20 2']],
  [
    'turns to a player on the next cell and then steps past him',
    () => showPlayer(21),
    ['TURN 20,20 2', 'WALK 21,21 3'],
  ],
  [
    'walks on in a narrow lane that is too short for a ride',
    () => {
      blockCell(21, 19);
      blockCell(21, 21);
      blockCell(23, 20);
    },
    ['TURN 20,20 2', 'WALK 21,20 2'],
  ],
])('a rider %s', (_case, prepare, expected) => {
  const own = createPlayer();
  Object.defineProperty(own, 'rides', { value: true });
  prepare();
  takeRequests();
  for (let i = 0; i < 3; i++) {
    pushJoystick(RIGHT, RUN);
    runFrames();
  }
  expect(takeRequests()).toEqual(expected);
});

test('a refused step blocks further steps until a correction puts the player back', () => {
  const own = createPlayer();
  pushJoystick(RIGHT, RUN);
  runFrames(20);
  receiveReply('+FAIL!');
  expect([Objectcontrol.move_call_result, own.target_pos]).toEqual([false, { x: 22, y: 20 }]);
  correctPosition(20, 20);
  expect([Objectcontrol.move_call_result, own.grid, own.node.x, own.node.y]).toEqual([
    true,
    { x: 20, y: 20 },
    960,
    -640,
  ]);
  runFrames(40);
  pushJoystick(RIGHT, RUN);
  expect(takeRequests()).toEqual(['RUN 22,20 2', 'RUN 22,20 2']);
});

test.each<[string, () => void, Cell]>([
  [
    'a correction of his position and a turn',
    () => {
      correctPosition(20, 20);
      runFrames(60);
      blockCell(20, 19);
      pushJoystick(UP, WALK);
      expect(takeRequests()).toEqual(['WALK 21,20 2', 'TURN 20,20 0']);
    },
    { x: 20, y: 20 },
  ],
  [
    'a teleport that his step caused',
    () => deliver(packet(SM.SELF_TELEPORT, { param: 40, tag: 30 })),
    { x: 40, y: 30 },
  ],
  [
    'a change of map at a door',
    () => {
      // In the game, the game screen puts the own actor on the new map.
      EventMgr.addEventListener('UPDATA_MAP', ([, x, y]) => Objectcontrol.updatepos(x, y));
      deliver(
        packet(SM.CLEAROBJECTS),
        packet(SM.CHANGEMAP, { record: OWN_ID, param: 26, tag: 26, text: '0cave/cave' }),
      );
      runFrames(18);
    },
    { x: 26, y: 26 },
  ],
])('the answer "+GOOD!" does not move the player after %s', (_case, answer, cell) => {
  const own = createPlayer();
  pushJoystick(RIGHT, WALK);
  answer();
  receiveReply('+GOOD!');
  runFrames(60);
  expect([own.grid, own.target_pos]).toEqual([cell, cell]);
});

test('an actor whose step is refused is put on the cell that the server names', () => {
  const own = createPlayer();
  const other = showActor({ hum: {} });
  takeRequests();
  pushJoystick(RIGHT, WALK);
  deliver(actorMessage(SM.MOVEFAIL, { x: 12, y: 11, hum: {} }));
  expect([other.grid, Objectcontrol.move_call_result]).toEqual([{ x: 12, y: 11 }, false]);
  deliver(actorMessage(SM.MOVEFAIL, { id: OWN_ID, x: 20, y: 19, hum: {} }));
  expect([own.grid, Objectcontrol.move_call_result]).toEqual([{ x: 20, y: 19 }, true]);
});

test('after the joystick is released, the next step does not wait for a lost answer', () => {
  createPlayer();
  pushJoystick(RIGHT, WALK);
  runFrames(60);
  EventMgr.raiseEvent('RockerMoveEnd');
  pushJoystick(RIGHT, WALK);
  expect(takeRequests()).toEqual(['WALK 21,20 2', 'WALK 22,20 2']);
});

test('a player who is pushed back ends on the cell he was pushed to, despite a correction', () => {
  const own = createPlayer();
  Object.assign(own, { is_backstep: true, target_pos: { x: 19, y: 20 } });
  correctPosition(30, 30);
  expect(own.grid).toEqual({ x: 19, y: 20 });
});

test('a player who is struck during an accepted step still reaches the new cell', () => {
  const own = createPlayer();
  pushJoystick(RIGHT, WALK);
  receiveReply('+GOOD!');
  runFrames(10);
  own.changestate(13, own.cur_dir);
  runFrames(40);
  expect([own.grid, own.node.x]).toEqual([{ x: 21, y: 20 }, 48 * 21]);
});

test.each([
  ['with the joystick', true],
  ['to a cell that he has tapped', false],
])('a player who is struck five times a second can still go away %s', (_case, isSteering) => {
  Config.g_ClientConfig = { nMoveSpeed: 0, Params: [0, 0] };
  const own = createPlayer();
  Config.use_move_start = isSteering;
  own.lastMoveTarget = isSteering ? null : { x: 21, y: 20 };
  for (let tick = 0; tick < 60; tick++) {
    if (tick % 11 === 0) deliver(packet(SM.STRUCK, { record: OWN_ID, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }));
    if (isSteering) pushJoystick(RIGHT, WALK);
    runFrames();
  }
  expect(takeRequests()).toEqual(['WALK 21,20 2']);
});

/** Values of `controltype`: the kind of the request that the server answers. */
const requestKinds = { 'a step': 1, 'a spell': 2, 'a blow': 3 };

test.each<[reply: string, request: keyof typeof requestKinds, isOpen: boolean]>([
  ['+GOOD!', 'a step', true],
  ['+FAIL!', 'a step', false],
  ['+GOOD!', 'a spell', true],
  ['+FAIL!', 'a spell', true],
  ['+FAIL!', 'a blow', false],
  ['+PWR!', 'a step', false],
  ['+WID!', 'a step', true],
  ['+USWO!', 'a step', true],
  ['=DIG!', 'a step', false],
])('after the answer %s to %s, the player may step: %s', (text, request, isOpen) => {
  createPlayer();
  Object.assign(Objectcontrol, { controltype: requestKinds[request], move_call_result: false });
  receiveReply(text);
  expect(Objectcontrol.move_call_result).toBe(isOpen);
});

test('answers from the server arm the skills for the next blows in order, and disarm them', () => {
  createPlayer();
  for (const text of ['+FIR!', '+FIR!', '+PWR!', '+WID!', '+ULNG!']) receiveReply(text);
  const { atttype, controltype, is_open_by, is_open_cs, skillList } = Objectcontrol;
  expect([atttype, controltype, is_open_by, is_open_cs, skillList]).toEqual([5, 3, true, false, [24, 5]]);
  // They were not used in time.
  for (const text of ['+KTZ!', '+SWO!', '+TWN!', '+UFIR!', '+UKTZ!', '+USWO!', '+UTWN!']) receiveReply(text);
  expect([Objectcontrol.atttype, Objectcontrol.skillList]).toEqual([0, [5]]);
});

test('the player can walk again after a refused charge or one whose end is never reported', () => {
  createPlayer();
  const charge = () => {
    Object.assign(Objectcontrol, { controltype: 2, move_call_result: false });
    Config.g_furious_collision_ing = true;
    Config.G_SkillTime = stage.clock.now();
    pushJoystick(RIGHT, WALK);
    return takeRequests();
  };
  expect(charge()).toEqual([]);
  receiveReply('+FAIL!');
  pushJoystick(RIGHT, WALK);
  expect(takeRequests()).toHaveLength(1);
  correctPosition(20, 20);
  runFrames(60);
  expect(charge()).toEqual([]);
  runFrames(3.1 * 59);
  pushJoystick(RIGHT, WALK);
  expect(takeRequests()).toHaveLength(1);
});

test('the joystick is blocked for a moment after two quick presses of the attack button', () => {
  createPlayer();
  Object.assign(Config, { attack_lock_time: stage.clock.now(), attack_lock_state: true });
  pushJoystick(RIGHT, WALK);
  expect(takeRequests()).toEqual([]);
  runFrames(19);
  pushJoystick(RIGHT, WALK);
  expect(takeRequests()).toHaveLength(1);
});

test('during automatic fighting, a step no longer waits for a lost answer after eleven attempts', () => {
  createPlayer();
  Config.autohookstate = true;
  Objectcontrol.move_call_result = false;
  const tries = Array.from({ length: 12 }, () => Objectcontrol.executemove({ x: 21, y: 20 }, RIGHT, 2));
  expect(tries.indexOf(true)).toBe(11);
});

test('the windows of an NPC close when the player walks too far away from him', () => {
  let closed = 0;
  EventMgr.addEventListener('CLOSEWAREHOUSE', () => closed++);
  createPlayer(20, 20);
  const step = (x: number) => {
    Objectcontrol.executemove({ x, y: 20 }, RIGHT, 2);
    correctPosition(x, 20);
    return closed;
  };
  Objectcontrol.show_npcdlg_pos = { x: 12, y: 20 };
  expect([step(21), step(22), step(23)]).toEqual([0, 1, 1]);
});

test('a new own actor does not wait for answers meant for the previous one', () => {
  const own = createPlayer();
  pushJoystick(RIGHT, WALK);
  Objectcontrol.use_attack = true;
  Objectcontrol.bindobj(own, null, 5, 6);
  expect([Objectcontrol.move_call_result, Objectcontrol.use_attack, own.grid]).toEqual([true, false, { x: 5, y: 6 }]);
});

test.each(['death', 'map', 'stall', 'charge'] as const)('the player cannot walk while he is held by "%s"', (reason) => {
  const own = createPlayer();
  Config.G_SkillTime = stage.clock.now();
  holdPlayer(reason);
  own.lastMoveTarget = { x: 25, y: 20 };
  Objectcontrol.objectmove(null, { x: 25, y: 20 });
  pushJoystick(RIGHT, WALK);
  expect([takeRequests(), Config.moveing, own.lastMoveTarget]).toEqual([[], false, null]);
});
