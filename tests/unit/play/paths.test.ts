import { expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { holdPlayer, releasePlayer } from '../../../src/defs/may-act';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { Movemodule, Objectcontrol } from '../../../src/play/index';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { npcWindowHost } from '../../../src/ui/npc-window';
import { PLAYER_STATE } from '../../../src/world/actors/actor-fields';
import type { Cell } from '../../../src/world/map/directions';
import { mapLayer } from '../../../src/world/map/map-layers';
import { stage } from '../stage';
import { actorMessage, deliver, OWN_ID, runFrames, showActor } from '../world/living';
import { blockCell, createPlayer, takeRequests, useMapPlayer } from './walker';

useMapPlayer();

/** Returns the requests of a walk. The server grants each of them. */
function takeWalkRequests(seconds = 10) {
  const steps: string[] = [];
  for (let i = 0; i < seconds * 59; i++) {
    runFrames();
    const news = takeRequests();
    steps.push(...news);
    if (news.length > 0) GameMessage.sendresult('+GOOD!');
  }
  return steps;
}

const tapGround = (x: number, y: number) => Objectcontrol.objectmove(null, { x, y });
const requestNames = (steps: string[]) => steps.map((step) => step.split(' ')[0]);

test.each<[string, Cell, boolean, string[]]>([
  ['a straight way of six cells takes three runs', { x: 26, y: 20 }, false, ['RUN', 'RUN', 'RUN']],
  ['a straight way of three cells takes a run and a walk', { x: 23, y: 20 }, false, ['RUN', 'WALK']],
  ['on a horse, a way of three cells takes one ride', { x: 23, y: 20 }, true, ['HORSERUN']],
  ['on a horse, a way of two cells takes two walks', { x: 22, y: 20 }, true, ['WALK', 'WALK']],
])('%s', (_case, goal, rides, expected) => {
  const own = createPlayer();
  if (rides) Object.defineProperty(own, 'rides', { value: true });
  tapGround(goal.x, goal.y);
  expect(requestNames(takeWalkRequests())).toEqual(expected);
  expect([own.grid, Config.moveing]).toEqual([goal, false]);
});

test('the player can run along the left edge of the map', () => {
  const own = createPlayer(0, 20);
  tapGround(0, 24);
  expect(requestNames(takeWalkRequests())).toEqual(['RUN', 'RUN']);
  expect(own.grid).toEqual({ x: 0, y: 24 });
});

test('a tap during a walk changes the goal after the current step', () => {
  const own = createPlayer();
  Movemodule.autoMove({ x: 40, y: 20 });
  takeWalkRequests(0.2);
  own.lastMoveTarget = { x: 22, y: 24 };
  tapGround(22, 24);
  expect(own.lastMoveTarget).not.toBeNull();
  takeWalkRequests();
  expect([own.grid, own.lastMoveTarget, Movemodule.end_point]).toEqual([{ x: 22, y: 24 }, null, null]);
});

test('opening a stall stops the player, and his walk does not continue when it closes', () => {
  const own = createPlayer();
  Movemodule.autoMove({ x: 40, y: 20 });
  takeWalkRequests(1);
  holdPlayer('stall');
  takeWalkRequests(1);
  const { grid } = own;
  Movemodule.autoMove({ x: 20, y: 30 });
  expect([takeWalkRequests(), Objectcontrol.executemove({ x: grid.x + 1, y: grid.y }, 2, 2)]).toEqual([[], false]);
  releasePlayer('stall');
  expect([takeWalkRequests(), own.grid]).toEqual([[], grid]);
});

test('a tap on the ground removes the trail and the walking sign of the previous walk', () => {
  createPlayer();
  const screen = stage.canvas.addChild(new Node('UIBox'));
  const signs = () => [Movemodule.xunlu_list.length > 0, Animationmodule.hasAni(screen, 'moveing')];
  Movemodule.autoMove({ x: 45, y: 20 });
  runFrames(20);
  expect(signs()).toEqual([true, true]);
  tapGround(22, 24);
  expect(signs()).toEqual([false, false]);
});

test('the way to a far goal shows a trail, and ends beside an actor who stands on the goal', () => {
  createPlayer();
  const dots = () => {
    runFrames(20);
    return mapLayer('xunluLayer')?.children.filter(({ active }) => active).length;
  };
  Movemodule.autoMove({ x: 45, y: 20 });
  expect([Movemodule.move_list.length, dots()]).toEqual([25, 15]);
  Movemodule.end_point = null;
  Movemodule.stopmove();
  expect(dots()).toBe(0);
  // In a search over the whole map, a goal on which somebody stands is replaced by a cell beside it.
  showActor({ id: 8, x: 44, y: 20 });
  Movemodule.autoMove({ x: 44, y: 20 });
  expect(Movemodule.end_point).toEqual({ x: 44, y: 21 });
});

test('the player walks around a monster that steps in his way while he sets out', () => {
  const own = createPlayer();
  Config.g_boNoAcrossMon = true;
  showActor({ x: 21, y: 21 });
  deliver(actorMessage(SM.WALK, { x: 21, y: 20, dir: 0 }));
  runFrames(2);
  tapGround(24, 20);
  takeWalkRequests();
  expect(own.grid).toEqual({ x: 24, y: 20 });
});

test('the player reaches his goal even if the server takes back several steps', () => {
  const own = createPlayer();
  Movemodule.autoMove({ x: 26, y: 20 });
  const steps: string[] = [];
  for (let i = 0; i < 10 * 59; i++) {
    runFrames();
    for (const step of takeRequests()) {
      steps.push(step);
      if (steps.length > 4) GameMessage.sendresult('+GOOD!');
      else {
        GameMessage.sendresult('+FAIL!');
        deliver(packet(SM.CORRECTPOINT, { record: OWN_ID, tag: 20, series: 20 }));
      }
    }
  }
  expect(steps.slice(0, 4)).toEqual(Array(4).fill('RUN 22,20 2'));
  expect(own.grid).toEqual({ x: 26, y: 20 });
});

test('a player who is pushed back on his way goes on from the cell he was pushed to', () => {
  createPlayer();
  tapGround(24, 20);
  takeWalkRequests(0.3);
  deliver(actorMessage(SM.BACKSTEP, { id: OWN_ID, x: 21, y: 20, dir: 2, hum: {} }));
  expect(takeWalkRequests()).toEqual(['RUN 23,20 2', 'WALK 24,20 2']);
});

test('after six taps whose steps are taken back, one tap is ignored and the next one works', () => {
  createPlayer();
  const steps = Array.from({ length: 8 }, () => {
    tapGround(26, 20);
    runFrames(90);
    deliver(packet(SM.CORRECTPOINT, { record: OWN_ID, tag: 20, series: 20 }));
    runFrames(60);
    return takeRequests().length;
  });
  expect(steps).toEqual([1, 1, 1, 1, 1, 1, 0, 1]);
});

test('the way to an unreachable goal is searched again about twice a second', () => {
  createPlayer();
  for (const [x, y] of [
    [39, 39],
    [40, 39],
    [41, 39],
    [39, 40],
    [41, 40],
    [39, 41],
    [40, 41],
    [41, 41],
  ] as const)
    blockCell(x, y);
  const searches: number[] = [];
  const { start2move } = Movemodule;
  Movemodule.start2move = (from, to) => {
    searches.push(1);
    start2move.call(Movemodule, from, to);
  };
  Movemodule.autoMove({ x: 40, y: 40 });
  takeWalkRequests(5);
  Movemodule.start2move = start2move;
  expect(searches.length).toBeGreaterThan(6);
  expect(searches.length).toBeLessThan(12);
});

test.each<[string, () => void, number]>([
  ['ends a walk that a tap on the ground started', () => tapGround(26, 20), 22],
  ['only delays a walk to a chosen goal', () => Movemodule.autoMove({ x: 26, y: 20 }), 26],
])('an answer that arrives after the end of the step %s', (_case, go, x) => {
  const own = createPlayer();
  go();
  runFrames(90);
  GameMessage.sendresult('+GOOD!');
  takeWalkRequests();
  expect(own.grid.x).toBe(x);
});

test.each<[string, Cell, string[]]>([
  ['talks to the NPC he has walked to', { x: 25, y: 20 }, ['CLICKNPC 9']],
  ['talks to nobody if the NPC has left', { x: 25, y: 22 }, []],
])('at the end of the way, the player %s', (_case, npc, expected) => {
  const own = createPlayer();
  showActor({ id: 9, race: 50, look: 1, x: 25, y: 20 });
  Movemodule.autoMove({ x: 24, y: 20 }, npc);
  expect(takeWalkRequests().filter((one) => one.startsWith('CLICKNPC'))).toEqual(expected);
  expect(own.grid).toEqual({ x: 24, y: 20 });
  // The NPC's place is kept, since his window closes when the player goes too far from it.
  expect(Objectcontrol.show_npcdlg_pos).toEqual(expected.length ? npc : { x: 0, y: 0 });
});

test('arriving at another NPC returns the items that lay in the boxes of the previous one', () => {
  const returnBoxes = vi.spyOn(npcWindowHost, 'returnBoxes');
  createPlayer();
  showActor({ id: 9, race: 50, look: 1, x: 25, y: 20 });
  Movemodule.autoMove({ x: 24, y: 20 }, { x: 25, y: 20 });
  takeWalkRequests();
  expect(returnBoxes).toHaveBeenCalledOnce();
  returnBoxes.mockRestore();
});

test('after a tap elsewhere, the player no longer talks to the NPC he was walking to', () => {
  createPlayer();
  const npc = { x: 28, y: 20 };
  showActor({ id: 9, race: 50, look: 1, ...npc });
  Movemodule.autoMove({ x: 27, y: 20 }, npc);
  tapGround(21, 20);
  takeWalkRequests();
  Movemodule.autoMove({ x: 23, y: 20 });
  expect(takeWalkRequests().filter((one) => one.startsWith('CLICKNPC'))).toEqual([]);
});

test('a walk to a goal chosen on the map ends automatic fighting', () => {
  const told: unknown[] = [];
  EventMgr.addEventListener('ONHOOK', (state) => told.push(state));
  createPlayer();
  Config.autohookstate = true;
  Movemodule.autoMove({ x: 25, y: 20 });
  Movemodule.autoMove({ x: 99, y: 20 });
  expect(told).toEqual([['0']]);
});

test('a normal stop does not end the chase of a fleeing target, but a forced one does', () => {
  createPlayer();
  tapGround(26, 20);
  Config.disAfterTargetMoved = 3;
  Movemodule.stopmove();
  expect(Config.moveing).toBe(true);
  Movemodule.stopmove(true);
  expect([Config.moveing, Movemodule.move_list]).toEqual([false, []]);
});

test('the player can stop after a tap on the ground has ended the chase of a fleeing target', () => {
  createPlayer();
  Config.disAfterTargetMoved = 3;
  tapGround(26, 20);
  Movemodule.stopmove();
  expect(Config.moveing).toBe(false);
});

test('the player can stop while another player runs beside him', () => {
  createPlayer();
  const runner = { y: 17, dir: 2, hum: {} };
  const other = showActor({ ...runner, x: 18 });
  deliver(...[20, 22].map((x) => actorMessage(SM.RUN, { ...runner, x })));
  runFrames(5);
  tapGround(26, 20);
  // His second step follows without a pause.
  while (other.target_pos.x < 22) runFrames();
  Movemodule.stopmove();
  expect(Config.moveing).toBe(false);
});

test('the player walks where the server sends him, and a repeated order changes nothing', () => {
  const own = createPlayer();
  const order = packet(SM.AUTOGOTOXY, { record: OWN_ID, param: 24, tag: 20, text: '任务' });
  deliver(order);
  const { move_list } = Movemodule;
  deliver(order);
  expect([Movemodule.move_list === move_list, Config.g_mapnpc]).toEqual([true, { x: 24, y: 20 }]);
  takeWalkRequests();
  expect(own.grid).toEqual({ x: 24, y: 20 });
});

test.each(['map', 'death', 'stall'] as const)(
  'an order to walk that is ignored while the player is held by "%s" works when repeated',
  (reason) => {
    const own = createPlayer();
    const order = packet(SM.AUTOGOTOXY, { record: OWN_ID, param: 24, tag: 20, text: '任务' });
    holdPlayer(reason);
    deliver(order);
    takeWalkRequests(1);
    releasePlayer(reason);
    expect([own.grid, Config.g_mapnpc]).toEqual([{ x: 20, y: 20 }, null]);
    deliver(order);
    takeWalkRequests();
    expect(own.grid).toEqual({ x: 24, y: 20 });
  },
);

test('a repeated order to walk works again after the player has walked elsewhere', () => {
  const own = createPlayer();
  const order = packet(SM.AUTOGOTOXY, { record: OWN_ID, param: 24, tag: 20, text: '任务' });
  deliver(order);
  tapGround(20, 40);
  takeWalkRequests(1);
  deliver(order);
  takeWalkRequests();
  expect(own.grid).toEqual({ x: 24, y: 20 });
});

test.each([
  ['a tapped cell', () => tapGround(28, 20)],
  ['a chosen goal', () => Movemodule.autoMove({ x: 28, y: 20 })],
])('a player who dies on his way to %s does not walk on after his revival', (_case, go) => {
  const own = createPlayer();
  go();
  takeWalkRequests(0.5);
  // In the game, the game screen holds the dead.
  holdPlayer('death');
  deliver(actorMessage(SM.DEATH, { id: OWN_ID, x: 22, y: 20, hum: {} }));
  expect([takeWalkRequests(2), own.cur_state]).toEqual([[], PLAYER_STATE.DIE]);
  releasePlayer('death');
  deliver(actorMessage(SM.ALIVE, { id: OWN_ID, x: 22, y: 20, hum: {} }));
  expect(takeWalkRequests(2)).toEqual([]);
});
