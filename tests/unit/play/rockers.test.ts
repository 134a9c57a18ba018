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
import { useWalker, walker } from './walker';

useWalker();

/** Where the thumb touches the screen. If there are two joysticks, it is on the one for running. */
const X = 60;
const Y = 250;
/** On the joystick for walking. */
const WALK_X = 210;
const WALK_Y = 143;

let rocker: Node;
const moves: { dir: number; state: number }[] = [];
const last = () => moves.splice(0).at(-1);

beforeEach(() => {
  moves.length = 0;
  vi.spyOn(Objectcontrol, 'objectmove').mockImplementation((step) => {
    if (step) moves.push(step);
  });
});

function show(prefab: Prefab) {
  walker();
  rocker = stage.canvas.addChild(prefab.make());
  rocker.active = true;
  for (const child of rocker.children) if (child.name.endsWith('_bg')) child.setSize(200, 200);
  stage.run(0.1);
}

/** Moves the thumb so far from where it touched the screen, at this angle. */
const pull = (distance: number, angle: number, [x, y] = [X, Y] as readonly [number, number]) => {
  const radian = (angle * Math.PI) / 180;
  input.move(1, x + distance * Math.cos(radian), y - distance * Math.sin(radian));
};
const ballAway = (name: string) => {
  const ball = rocker.child(name)?.worldPosition ?? { x: 0, y: 0 };
  return Math.round(Math.hypot(ball.x - X, ball.y - Y));
};

test.each([
  [40, 1, 40],
  [60, 2, 60],
  [150, 2, 100],
])(
  'pulling the single joystick by %d gives move type %d (1 walk, 2 run) and moves its ball by %d',
  (distance, state, away) => {
    show(singleRocker);
    input.down(1, X, Y);
    pull(distance, 90);
    expect([last(), ballAway('img_qiu')]).toEqual([{ dir: 4, state }, away]);
    Config.g_boCobWeb = true;
    pull(distance, 91);
    expect(last()?.state).toBe(1);
    input.up(1, X, Y);
  },
);

test.each([
  [singleRocker, [19.9, 20.1, 54.9, 55.1, 120.1, 150.1, 210.1, 250.1, 299.9, 300.1, 329.9, 330.1]],
  [doubleRocker, [22.4, 22.6, 67.4, 67.6, 112.6, 157.6, 202.6, 247.6, 292.4, 292.6, 337.4, 337.6]],
])('the angle of the pull decides in which of eight directions the player moves', (prefab, angles) => {
  show(prefab);
  input.down(1, X, Y);
  const dirs = angles.map((angle) => {
    pull(60, angle);
    return last()?.dir;
  });
  expect(dirs).toEqual([2, 3, 3, 4, 5, 6, 7, 0, 0, 1, 1, 2]);
  input.up(1, X, Y);
});

test.each([singleRocker, doubleRocker])('the joystick steers only while it is held and pulled far enough', (prefab) => {
  let ends = 0;
  show(prefab);
  EventMgr.addEventListener('RockerMoveEnd', () => ends++);
  input.down(1, X, Y);
  pull(9, 0);
  stage.run(0.2);
  expect([last(), Config.use_move_start]).toEqual([undefined, true]);
  pull(40, 0);
  last();
  stage.run(0.2);
  expect(last()?.dir).toBe(2);
  input.up(1, 900, 500);
  last();
  stage.run(0.2);
  expect([last(), ends, Config.use_move_start, Config.rocker_move_dir]).toEqual([undefined, 1, false, -1]);
});

test.each([
  ['stops if it is held with the mouse', 0, undefined],
  ['continues if it is held with a thumb', undefined, 2],
])('when the page loses focus, the joystick %s', (_case, button, dir) => {
  show(singleRocker);
  input.down(1, X, Y, button);
  pull(40, 0);
  input.emit('blur', undefined);
  last();
  stage.run(0.2);
  expect(last()?.dir).toBe(dir);
  input.up(1, X, Y, button);
});

test('with two joysticks, one makes the player walk and the other makes him run', () => {
  show(doubleRocker);
  input.down(1, WALK_X, WALK_Y);
  pull(40, 0, [WALK_X, WALK_Y]);
  expect(last()).toEqual({ dir: 2, state: 1 });
  input.down(2, X, Y);
  input.move(2, X, Y + 50);
  expect(last()).toBeUndefined();
  input.up(2, X, Y);
  input.up(1, WALK_X, WALK_Y);
  input.down(1, X, Y);
  pull(40, 0);
  expect(last()).toEqual({ dir: 2, state: 2 });
  input.up(1, X, Y);
});

test('a second thumb on the single joystick takes over the steering', () => {
  show(singleRocker);
  input.down(1, X, Y);
  pull(40, 0);
  input.down(2, 150, 200);
  last();
  pull(40, 180);
  expect(last()).toBeUndefined();
  input.move(2, 150, 240);
  expect(last()?.dir).toBe(0);
  input.up(2, 150, 200);
  input.up(1, X, Y);
});

test.each([singleRocker, doubleRocker])(
  'steering works again after a while if the server never reports the end of a charge',
  (prefab) => {
    show(prefab);
    input.down(1, X, Y);
    pull(40, 0);
    Config.moveing = true;
    Config.G_SkillTime = clock.now();
    holdPlayer('charge');
    last();
    stage.run(1);
    expect(last()).toBeUndefined();
    stage.run(3);
    expect(last()?.dir).toBe(2);
    input.up(1, X, Y);
  },
);

test('the joystick still works after it was touched while the player had no actor on the map', () => {
  show(doubleRocker);
  const { playerID } = Config;
  const own = walker();
  own.removeSelf(false);
  input.down(1, WALK_X, WALK_Y);
  input.up(1, WALK_X, WALK_Y);
  Config.playerID = playerID;
  walker();
  input.down(1, X, Y);
  pull(40, 0);
  expect(last()?.state).toBe(2);
  input.up(1, X, Y);
});

test.each([
  [0, 0, []],
  [1, 0, [1]],
  [1, 1, [1, 2]],
])(
  'a paralysed player moves only as the server allows: walking %d, running %d',
  (boParalyCanWalk, boParalyCanRun, states) => {
    show(singleRocker);
    const own = walker();
    own.paralysis_state = true;
    Config.g_ClientConfig = { boParalyCanWalk, boParalyCanRun };
    input.down(1, X, Y);
    const asked = [40, 60].flatMap((distance) => {
      pull(distance, 0);
      return last()?.state ?? [];
    });
    expect(asked).toEqual(states);
    input.up(1, X, Y);
  },
);

test('a held joystick stops steering when the map changes', () => {
  for (const [prefab, dir] of [
    [singleRocker, undefined],
    [doubleRocker, 6],
  ] as const) {
    show(prefab);
    input.down(1, X, Y);
    pull(40, 0);
    joysticks.release();
    last();
    stage.run(0.2);
    expect(last()).toBeUndefined();
    pull(40, 180);
    expect(last()?.dir).toBe(dir);
    input.up(1, X, Y);
    rocker.destroy();
  }
});

test.each([singleRocker, doubleRocker])(
  'steering with the joystick ends automatic fighting and the walk to a goal',
  (prefab) => {
    const told: unknown[] = [];
    show(prefab);
    EventMgr.addEventListener('ONHOOK', (state) => told.push(state));
    Config.autohookstate = true;
    Movemodule.end_point = { x: 40, y: 20 };
    input.down(1, X, Y);
    pull(40, 0);
    expect([told, Movemodule.end_point]).toEqual([['0'], null]);
    input.up(1, X, Y);
  },
);
