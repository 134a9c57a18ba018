import '../../dev/world';
import type { Container } from 'pixi.js';
import { Config } from '../../src/defs/config';
import type { App } from '../../src/engine/app';
import { AudioSource } from '../../src/engine/audio';
import { clock, HandClock, useClock } from '../../src/engine/clock';
import { loadFont } from '../../src/engine/font';
import { Node } from '../../src/engine/node';
import { storage } from '../../src/engine/storage';
import { GameMessage } from '../../src/net/dispatcher';
import { audioManager } from '../../src/res/audio-manager';
import { resourcesMgr } from '../../src/res/resources-mgr';
import { ObjectRole } from '../../src/world/actors/object-role';
import { nodePool } from '../../src/world/registry/node-pool';
import { object_list } from '../../src/world/registry/object-list';
import { ObjectManage } from '../../src/world/registry/object-manage';
import { BareScene } from './bare';
import { Crowd } from './crowd';
import { lap } from './stopwatch';

declare const game: { app: App };
const { app } = game;

const FRAME = 1000 / 60;
/** Frames without a file on its way, after which all have come. */
const QUIET = 60;
const STEP_FRAMES = 45;
/** Until nodes that nobody uses are given up. */
const LONG = 150_000;
const NEWCOMERS = 200;
const ROUNDS = 3;

const gl = (app.renderer.canvas as HTMLCanvasElement).getContext('webgl2');
if (!gl) throw new Error('no WebGL');
let draws = 0;
for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced'] as const) {
  const draw = gl[name].bind(gl) as (...values: unknown[]) => void;
  Object.assign(gl, {
    [name]: (...values: unknown[]) => {
      draws += 1;
      draw(...values);
    },
  });
}
const drawsOf = (run: () => void) => {
  draws = 0;
  run();
  return draws;
};

let loading = 0;
const load = window.fetch;
window.fetch = async (...request) => {
  loading += 1;
  try {
    return await load(...request);
  } finally {
    loading -= 1;
  }
};

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
const hand = new HandClock(Date.now());
const step = app.step.bind(app);
let frames = 0;

/** The game's time goes on by one frame a frame, however long this machine takes to paint it. */
function frame() {
  frames += 1;
  hand.advance(FRAME);
  step();
}

async function begin() {
  while (!ObjectRole.own || !ObjectManage.isStartHB) await pause(100);
  // Whoever drives this page reads along, and that takes time.
  console.log = () => {};
  await loadFont('UiSans', `${resourcesMgr.httpUrl}fonts/ui.woff2`);
  Config.g_strokewidth = 1;
  const shown = { showhp: true, nameshow1: true, nameshow2: true, nameshow3: true, nameshow4: true };
  Object.assign(Config.GlobalCfglist, shown, { smooth: true });
  // The start-up would have stored it.
  storage.set('sound_json', await (await fetch(`${resourcesMgr.httpUrl}json/sound.json`)).text());
  audioManager.init(new Node('sound').add(AudioSource));
  hand.advance(clock.monotonic());
  useClock(hand);
  // Everything is drawn but nothing painted: that takes a graphics card's time, not the processor's.
  gl?.enable(gl.RASTERIZER_DISCARD);
  app.step = () => {};
  step();
  return new Crowd(ObjectRole.own.grid);
}

async function run() {
  const crowd = await begin();
  const walk = () => {
    if (frames % STEP_FRAMES === 0) crowd.walk(crowd.members.filter((_member, index) => index % 5 === 0));
  };
  /** Until all pictures have come, also those of the next steps. */
  const settle = async () => {
    for (let quiet = 0; quiet < QUIET; quiet++) {
      walk();
      lap('settling', frame);
      await pause(0);
      if (loading > 0) quiet = 0;
    }
  };

  crowd.arrive(100);
  for (let i = 0; i < 110; i++) {
    lap('cold arrival', frame);
    await pause(0);
  }
  await settle();

  for (let round = 0; round < ROUNDS; round++) {
    if (round > 0) {
      crowd.leave(NEWCOMERS);
      // Those who come next find no nodes to reuse.
      hand.advance(LONG);
      nodePool.clearNodeHandler();
      await settle();
    }
    crowd.arrive(NEWCOMERS);
    for (let i = 0; i < NEWCOMERS + 10; i++) {
      lap(`arrival ${round}`, frame);
      await pause(0);
    }
  }
  await settle();

  const layers = (Config.CurScene?.maplayer?.children ?? []).map(({ view }) => view);
  const bare = new BareScene(app.renderer.lastObjectRendered as Container, layers);
  const drawBare = () => app.renderer.render({ container: bare.root });
  const counts = { bare: drawsOf(drawBare), real: drawsOf(frame) };
  // The two take turns, so that whatever else this machine does falls on both.
  for (let i = 0; i < 600; i++) {
    walk();
    const isWarm = i >= 100;
    lap(isWarm ? 'real' : 'warming', frame);
    const changes = bare.changes();
    lap(isWarm ? 'bare' : 'warming', () => {
      for (const change of changes) change();
      drawBare();
    });
    if (i % 10 === 0) await pause(0);
  }

  const map = Config.CurScene?.maplayer?.view;
  for (let i = 0; map && i < 200; i++) {
    map.x += i % 2 ? 3 : -3;
    lap('map moves', frame);
  }

  for (let round = 0; round < 15; round++) {
    for (let i = 0; i < 50; i++) frame();
    await pause(0);
    const blows = crowd.blows(200);
    lap('messages', () => {
      for (const blow of blows) GameMessage.onhandlmsg(blow);
    });
    lap('after messages', frame);
  }

  // For the picture at the end the game goes on by itself.
  gl?.disable(gl.RASTERIZER_DISCARD);
  app.step = frame;
  return { actors: object_list.length, pictures: bare.size, draws: counts };
}

export type Bench = typeof run;
Object.assign(globalThis, { bench: run });
