import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { hold } from '../../../src/defs/may-act';
import { EventMgr } from '../../../src/engine/event-bus';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { Objectcontrol } from '../../../src/play/index';
import type { Cell } from '../../../src/world/map/directions';
import { stage } from '../stage';
import { beat, meet, OWN, shown, tell } from '../world/living';
import { asked, useWalker, walker, wall } from './walker';

useWalker();

const WALK = 1;
const RUN = 2;
const UP = 0;
const RIGHT = 2;
const push = (dir: number, state: number) => Objectcontrol.objectmove({ dir, state });
const reply = (text: string) => GameMessage.sendresult(text);
const correct = (x: number, y: number) => tell(packet(SM.CORRECTPOINT, { record: OWN, tag: x, series: y }));

test("one step at a time: the next one waits for the answer and for the end of the figure's step", () => {
  const own = walker();
  Config.use_move_start = true;
  push(RIGHT, WALK);
  expect([own.cur_state, asked()]).toEqual([2, ['WALK 21,20 2']]);
  for (let i = 0; i < 60; i++) {
    push(RIGHT, WALK);
    beat();
  }
  expect([own.grid, asked()]).toEqual([{ x: 21, y: 20 }, []]);
  reply('+GOOD!');
  push(RIGHT, WALK);
  reply('+GOOD!');
  push(RIGHT, WALK);
  expect(asked()).toEqual(['WALK 22,20 2']);
});

test.each<[string, number, () => void, string[]]>([
  ['free', RUN, () => {}, ['RUN 22,20 2']],
  ['somebody stands two cells ahead: a walk', RUN, () => meet({ x: 22, y: 20 }), ['WALK 21,20 2']],
  [
    'somebody stands on the next cell, running: a turn, then nothing',
    RUN,
    () => meet({ x: 21, y: 20 }),
    ['TURN 20,20 2'],
  ],
  ['a door two cells ahead: a walk', RUN, () => wall(22, 20, 5), ['WALK 21,20 2']],
  ['a wall, walking: a turn, then a slide clockwise', WALK, () => wall(21, 20), ['TURN 20,20 2', 'WALK 21,21 3']],
  [
    'a corner, walking: a slide the other way',
    WALK,
    () => [20, 21].map((y) => wall(21, y)),
    ['TURN 20,20 2', 'WALK 21,19 1'],
  ],
  ['a wall, running: a turn, then nothing', RUN, () => wall(21, 20), ['TURN 20,20 2']],
  ['the outermost column belongs to nobody', WALK, () => walker(58, 20), ['TURN 58,20 2']],
])('pushed to the right: %s', (_case, state, prepare, expected) => {
  walker();
  prepare();
  Config.g_boNoAcrossMon = true;
  asked();
  for (let i = 0; i < 3; i++) {
    push(RIGHT, state);
    beat();
  }
  expect(asked().filter((one) => !one.startsWith('OPENDOOR'))).toEqual(expected);
});

test('a refused step waits for the correction, which puts the player back', () => {
  const own = walker();
  push(RIGHT, RUN);
  beat(20);
  reply('+FAIL!');
  expect([Objectcontrol.move_call_result, own.target_pos]).toEqual([false, { x: 22, y: 20 }]);
  correct(20, 20);
  expect([Objectcontrol.move_call_result, own.grid, own.node.x, own.node.y]).toEqual([
    true,
    { x: 20, y: 20 },
    960,
    -640,
  ]);
  beat(40);
  push(RIGHT, RUN);
  expect(asked()).toEqual(['RUN 22,20 2', 'RUN 22,20 2']);
});

test.each<[string, () => void, Cell]>([
  [
    'a correction alone, and then the player turns',
    () => {
      correct(20, 20);
      beat(60);
      wall(20, 19);
      push(UP, WALK);
      expect(asked()).toEqual(['WALK 21,20 2', 'TURN 20,20 0']);
    },
    { x: 20, y: 20 },
  ],
  ['the teleport that it caused', () => tell(packet(SM.SELF_TELEPORT, { param: 40, tag: 30 })), { x: 40, y: 30 }],
  [
    'the map behind the door',
    () => {
      // In the game, the game screen puts the own actor on the new map.
      EventMgr.addEventListener('UPDATA_MAP', ([, x, y]) => Objectcontrol.updatepos(x, y));
      tell(packet(SM.CLEAROBJECTS), packet(SM.CHANGEMAP, { record: OWN, param: 26, tag: 26, text: '0cave/cave' }));
      beat(18);
    },
    { x: 26, y: 26 },
  ],
])('"+GOOD!" moves nobody after a step was answered by %s', (_case, answer, cell) => {
  const own = walker();
  push(RIGHT, WALK);
  answer();
  reply('+GOOD!');
  beat(60);
  expect([own.grid, own.target_pos]).toEqual([cell, cell]);
});

test('the server names the cell of a refused step; what it says of others allows no other step', () => {
  const own = walker();
  const other = meet({ hum: {} });
  asked();
  push(RIGHT, WALK);
  tell(shown(SM.MOVEFAIL, { x: 12, y: 11, hum: {} }));
  expect([other.grid, Objectcontrol.move_call_result]).toEqual([{ x: 12, y: 11 }, false]);
  tell(shown(SM.MOVEFAIL, { id: OWN, x: 20, y: 19, hum: {} }));
  expect([own.grid, Objectcontrol.move_call_result]).toEqual([{ x: 20, y: 19 }, true]);
});

test('whoever lets the joystick go waits no longer for an answer that was lost', () => {
  walker();
  push(RIGHT, WALK);
  beat(60);
  EventMgr.raiseEvent('RockerMoveEnd');
  push(RIGHT, WALK);
  expect(asked()).toEqual(['WALK 21,20 2', 'WALK 22,20 2']);
});

test('someone who is pushed back ends where he was pushed to', () => {
  const own = walker();
  Object.assign(own, { is_backstep: true, target_pos: { x: 19, y: 20 } });
  correct(30, 30);
  expect(own.grid).toEqual({ x: 19, y: 20 });
});

test('a blow that breaks off an allowed step does not take it back', () => {
  const own = walker();
  push(RIGHT, WALK);
  reply('+GOOD!');
  beat(10);
  own.changestate(null, 13, own.cur_dir);
  beat(40);
  expect([own.grid, own.node.x]).toEqual([{ x: 21, y: 20 }, 48 * 21]);
});

test.each([
  ['+GOOD!', 1, true],
  ['+FAIL!', 1, false],
  ['+GOOD!', 2, true],
  ['+FAIL!', 2, true],
  ['+FAIL!', 3, false],
  ['+PWR!', 1, false],
  ['+WID!', 1, true],
  ['+USWO!', 1, true],
  ['=DIG!', 1, false],
])('after %s to a request of kind %d the next step may go: %s', (text, controltype, isOpen) => {
  walker();
  Object.assign(Objectcontrol, { controltype, move_call_result: false });
  reply(text);
  expect(Objectcontrol.move_call_result).toBe(isOpen);
});

test('skills are armed in the order of the answers, and disarmed', () => {
  walker();
  for (const text of ['+FIR!', '+FIR!', '+PWR!', '+WID!', '+ULNG!']) reply(text);
  const { atttype, controltype, is_open_by, is_open_cs, skillList } = Objectcontrol;
  expect([atttype, controltype, is_open_by, is_open_cs, skillList]).toEqual([5, 3, true, false, [24, 24, 5]]);
  reply('+UFIR!');
  expect([Objectcontrol.atttype, Objectcontrol.skillList]).toEqual([0, [5]]);
});

test('a refused charge, or one whose end is never told, does not hold the player', () => {
  walker();
  const charge = () => {
    Object.assign(Objectcontrol, { controltype: 2, move_call_result: false });
    Config.g_furious_collision_ing = true;
    Config.G_SkillTime = stage.clock.now();
    push(RIGHT, WALK);
    return asked();
  };
  expect(charge()).toEqual([]);
  reply('+FAIL!');
  push(RIGHT, WALK);
  expect(asked()).toHaveLength(1);
  correct(20, 20);
  beat(60);
  expect(charge()).toEqual([]);
  beat(3.1 * 59);
  push(RIGHT, WALK);
  expect(asked()).toHaveLength(1);
});

test('two quick blows keep the joystick still for a moment', () => {
  walker();
  Object.assign(Config, { attack_lock_time: stage.clock.now(), attack_lock_state: true });
  push(RIGHT, WALK);
  expect(asked()).toEqual([]);
  beat(19);
  push(RIGHT, WALK);
  expect(asked()).toHaveLength(1);
});

test('while hunting, eleven steps without an answer open the gate', () => {
  walker();
  Config.autohookstate = true;
  Objectcontrol.move_call_result = false;
  const tries = Array.from({ length: 12 }, () => Objectcontrol.executemove({ x: 21, y: 20 }, RIGHT, 2));
  expect(tries.indexOf(true)).toBe(11);
});

test('who walks away from an NPC leaves his windows, once', () => {
  let closed = 0;
  EventMgr.addEventListener('CLOSEWAREHOUSE', () => closed++);
  walker(20, 20);
  const step = (x: number) => {
    Objectcontrol.executemove({ x, y: 20 }, RIGHT, 2);
    correct(x, 20);
    return closed;
  };
  Objectcontrol.show_npcdlg_pos = { x: 12, y: 20 };
  expect([step(21), step(22), step(23)]).toEqual([0, 1, 1]);
});

test('a new own actor waits for no answer to the former one', () => {
  const own = walker();
  push(RIGHT, WALK);
  Objectcontrol.use_attack = true;
  Objectcontrol.bindobj(own, null, 5, 6);
  expect([Objectcontrol.move_call_result, Objectcontrol.use_attack, own.grid]).toEqual([true, false, { x: 5, y: 6 }]);
});

test.each(['death', 'map', 'stall', 'charge'] as const)('nobody walks: %s', (reason) => {
  const own = walker();
  Config.G_SkillTime = stage.clock.now();
  hold(reason);
  own.lastMoveTarget = { x: 25, y: 20 };
  Objectcontrol.objectmove(null, { x: 25, y: 20 });
  push(RIGHT, WALK);
  expect([asked(), Config.moveing, own.lastMoveTarget]).toEqual([[], false, null]);
});
