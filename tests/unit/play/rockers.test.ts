import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { holdPlayer } from '../../../src/defs/may-act';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { clock } from '../../../src/engine/time/clock';
import type { Node } from '../../../src/engine/tree/node';
import type { Prefab } from '../../../src/engine/tree/prefab';
import { Movemodule } from '../../../src/play/move-module';
import { Objectcontrol } from '../../../src/play/player-control';
import { doubleRocker } from '../../../src/play/rockers/double-rocker';
import { joysticks } from '../../../src/play/rockers/rocker';
import { singleRocker } from '../../../src/play/rockers/single-rocker';
import { stage } from '../stage';
import { createPlayer, useMapPlayer } from './walker';

useMapPlayer();

/** Where the thumb touches the screen. If there are two joysticks, it is on the one for running. */
const TOUCH_X = 60;
const TOUCH_Y = 250;
/** On the joystick for walking. */
const WALK_TOUCH_X = 210;
const WALK_TOUCH_Y = 143;

let rocker: Node;
const moves: { dir: number; state: number }[] = [];
const takeLastMove = () => moves.splice(0).at(-1);

beforeEach(() => {
  moves.length = 0;
  vi.spyOn(Objectcontrol, 'objectmove').mockImplementation((step) => {
    if (step) moves.push(step);
  });
});

function showRocker(prefab: Prefab) {
  createPlayer();
  rocker = stage.canvas.addChild(prefab.instantiate());
  rocker.active = true;
  for (const child of rocker.children) if (child.name.endsWith('_bg')) child.setSize(200, 200);
  stage.run(0.1);
}

/** Moves the thumb so far from where it touched the screen, at this angle. */
const moveThumb = (distance: number, angle: number, [x, y] = [TOUCH_X, TOUCH_Y] as readonly [number, number]) => {
  const radian = (angle * Math.PI) / 180;
  input.move(1, x + distance * Math.cos(radian), y - distance * Math.sin(radian));
};
const ballDistance = (name: string) => {
  const ball = rocker.child(name)?.worldPosition ?? { x: 0, y: 0 };
  return Math.round(Math.hypot(ball.x - TOUCH_X, ball.y - TOUCH_Y));
};

test.each([
  [40, 1, 40],
  [60, 2, 60],
  [150, 2, 100],
])(
  'pulling the single joystick by %d gives move type %d (1 walk, 2 run) and moves its ball by %d',
  (distance, state, away) => {
    showRocker(singleRocker);
    input.down(1, TOUCH_X, TOUCH_Y);
    moveThumb(distance, 90);
    expect([takeLastMove(), ballDistance('img_qiu')]).toEqual([{ dir: 4, state }, away]);
    Config.g_boCobWeb = true;
    moveThumb(distance, 91);
    expect(takeLastMove()?.state).toBe(1);
    input.up(1, TOUCH_X, TOUCH_Y);
  },
);

test.each([
  [singleRocker, [19.9, 20.1, 54.9, 55.1, 120.1, 150.1, 210.1, 250.1, 299.9, 300.1, 329.9, 330.1]],
  [doubleRocker, [22.4, 22.6, 67.4, 67.6, 112.6, 157.6, 202.6, 247.6, 292.4, 292.6, 337.4, 337.6]],
])('the angle of the pull decides in which of eight directions the player moves', (prefab, angles) => {
  showRocker(prefab);
  input.down(1, TOUCH_X, TOUCH_Y);
  const dirs = angles.map((angle) => {
    moveThumb(60, angle);
    return takeLastMove()?.dir;
  });
  expect(dirs).toEqual([2, 3, 3, 4, 5, 6, 7, 0, 0, 1, 1, 2]);
  input.up(1, TOUCH_X, TOUCH_Y);
});

test.each([singleRocker, doubleRocker])('the joystick steers only while it is held and pulled far enough', (prefab) => {
  let ends = 0;
  showRocker(prefab);
  EventMgr.addEventListener('RockerMoveEnd', () => ends++);
  input.down(1, TOUCH_X, TOUCH_Y);
  moveThumb(9, 0);
  stage.run(0.2);
  expect([takeLastMove(), Config.use_move_start]).toEqual([undefined, true]);
  moveThumb(40, 0);
  takeLastMove();
  stage.run(0.2);
  expect(takeLastMove()?.dir).toBe(2);
  input.up(1, 900, 500);
  takeLastMove();
  stage.run(0.2);
  expect([takeLastMove(), ends, Config.use_move_start, Config.rocker_move_dir]).toEqual([undefined, 1, false, -1]);
});

test.each([
  ['stops if it is held with the mouse', 0, undefined],
  ['continues if it is held with a thumb', undefined, 2],
])('when the page loses focus, the joystick %s', (_case, button, dir) => {
  showRocker(singleRocker);
  input.down(1, TOUCH_X, TOUCH_Y, button);
  moveThumb(40, 0);
  input.emit('blur', undefined);
  takeLastMove();
  stage.run(0.2);
  expect(takeLastMove()?.dir).toBe(dir);
  input.up(1, TOUCH_X, TOUCH_Y, button);
});

test('with two joysticks, one makes the player walk and the other makes him run', () => {
  showRocker(doubleRocker);
  input.down(1, WALK_TOUCH_X, WALK_TOUCH_Y);
  moveThumb(40, 0, [WALK_TOUCH_X, WALK_TOUCH_Y]);
  expect(takeLastMove()).toEqual({ dir: 2, state: 1 });
  input.down(2, TOUCH_X, TOUCH_Y);
  input.move(2, TOUCH_X, TOUCH_Y + 50);
  expect(takeLastMove()).toBeUndefined();
  input.up(2, TOUCH_X, TOUCH_Y);
  input.up(1, WALK_TOUCH_X, WALK_TOUCH_Y);
  input.down(1, TOUCH_X, TOUCH_Y);
  moveThumb(40, 0);
  expect(takeLastMove()).toEqual({ dir: 2, state: 2 });
  input.up(1, TOUCH_X, TOUCH_Y);
});

test('a second thumb on the single joystick takes over the steering', () => {
  showRocker(singleRocker);
  input.down(1, TOUCH_X, TOUCH_Y);
  moveThumb(40, 0);
  input.down(2, 150, 200);
  takeLastMove();
  moveThumb(40, 180);
  expect(takeLastMove()).toBeUndefined();
  input.move(2, 150, 240);
  expect(takeLastMove()?.dir).toBe(0);
  input.up(2, 150, 200);
  input.up(1, TOUCH_X, TOUCH_Y);
});

test.each([singleRocker, doubleRocker])(
  'steering works again after a while if the server never reports the end of a charge',
  (prefab) => {
    showRocker(prefab);
    input.down(1, TOUCH_X, TOUCH_Y);
    moveThumb(40, 0);
    Config.moveing = true;
    Config.G_SkillTime = clock.now();
    holdPlayer('charge');
    takeLastMove();
    stage.run(1);
    expect(takeLastMove()).toBeUndefined();
    stage.run(3);
    expect(takeLastMove()?.dir).toBe(2);
    input.up(1, TOUCH_X, TOUCH_Y);
  },
);

test('the joystick still works after it was touched while the player had no actor on the map', () => {
  showRocker(doubleRocker);
  const { playerID } = Config;
  const own = createPlayer();
  own.removeSelf(false);
  input.down(1, WALK_TOUCH_X, WALK_TOUCH_Y);
  input.up(1, WALK_TOUCH_X, WALK_TOUCH_Y);
  Config.playerID = playerID;
  createPlayer();
  input.down(1, TOUCH_X, TOUCH_Y);
  moveThumb(40, 0);
  expect(takeLastMove()?.state).toBe(2);
  input.up(1, TOUCH_X, TOUCH_Y);
});

test.each([
  [0, 0, []],
  [1, 0, [1]],
  [1, 1, [1, 2]],
])(
  'a paralysed player moves only as the server allows: walking %d, running %d',
  (boParalyCanWalk, boParalyCanRun, states) => {
    showRocker(singleRocker);
    const own = createPlayer();
    own.paralysis_state = true;
    Config.g_ClientConfig = { boParalyCanWalk, boParalyCanRun };
    input.down(1, TOUCH_X, TOUCH_Y);
    const asked = [40, 60].flatMap((distance) => {
      moveThumb(distance, 0);
      return takeLastMove()?.state ?? [];
    });
    expect(asked).toEqual(states);
    input.up(1, TOUCH_X, TOUCH_Y);
  },
);

test('a held joystick stops steering when the map changes', () => {
  for (const [prefab, dir] of [
    [singleRocker, undefined],
    [doubleRocker, 6],
  ] as const) {
    showRocker(prefab);
    input.down(1, TOUCH_X, TOUCH_Y);
    moveThumb(40, 0);
    joysticks.release();
    takeLastMove();
    stage.run(0.2);
    expect(takeLastMove()).toBeUndefined();
    moveThumb(40, 180);
    expect(takeLastMove()?.dir).toBe(dir);
    input.up(1, TOUCH_X, TOUCH_Y);
    rocker.destroy();
  }
});

test.each([singleRocker, doubleRocker])(
  'steering with the joystick ends automatic fighting and the walk to a goal',
  (prefab) => {
    const told: unknown[] = [];
    showRocker(prefab);
    EventMgr.addEventListener('ONHOOK', (state) => told.push(state));
    Config.autohookstate = true;
    Movemodule.end_point = { x: 40, y: 20 };
    input.down(1, TOUCH_X, TOUCH_Y);
    moveThumb(40, 0);
    expect([told, Movemodule.end_point]).toEqual([['0'], null]);
    input.up(1, TOUCH_X, TOUCH_Y);
  },
);
