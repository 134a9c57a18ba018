import '../../dev/world';
import type { Container } from 'pixi.js';
import { Config } from '../../src/defs/config';
import type { App } from '../../src/engine/device/app';
import { AudioSource } from '../../src/engine/device/audio';
import { storage } from '../../src/engine/device/storage';
import { loadFont } from '../../src/engine/text/font';
import { clock, HandClock, useClock } from '../../src/engine/time/clock';
import { Node } from '../../src/engine/tree/node';
import { GameMessage } from '../../src/net/dispatcher';
import { resourcesMgr } from '../../src/res/loading/resources-mgr';
import { audioManager } from '../../src/res/sound/audio-manager';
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
/** After so many frames in a row without a download, all files have loaded. */
const QUIET = 60;
const STEP_FRAMES = 45;
/** Milliseconds after which the pool destroys unused nodes. */
const LONG = 150_000;
const NEWCOMERS = 200;
/** How often each comparison is made. */
const ROUNDS = { frame: 8, fight: 4, arrival: 3, blows: 15 };
/** Each round has one step forth and one back, so that all rounds draw the same. */
const ROUND_FRAMES = 2 * STEP_FRAMES;

const gl = (app.renderer.canvas as HTMLCanvasElement).getContext('webgl2');
if (!gl) throw new Error('no WebGL');
let draws = 0;
for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'] as const) {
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

/** Each frame advances the game's time by the same amount, however long this machine takes for it. */
function frame() {
  frames += 1;
  hand.advance(FRAME);
  step();
}

async function begin() {
  while (!ObjectRole.own || !ObjectManage.isStartHB) await pause(100);
  // The process that controls this page receives every console message, which takes time.
  console.log = () => {};
  await loadFont('UiSans', `${resourcesMgr.httpUrl}fonts/ui.woff2`);
  Config.g_strokewidth = 1;
  const shown = { showhp: true, nameshow1: true, nameshow2: true, nameshow3: true, nameshow4: true };
  Object.assign(Config.GlobalCfglist, shown, { smooth: true });
  // In the real game, the start-up stores this file.
  storage.set('sound_json', await (await fetch(`${resourcesMgr.httpUrl}json/sound.json`)).text());
  audioManager.init(new Node('sound').add(AudioSource));
  hand.advance(clock.monotonic());
  useClock(hand);
  // All draw calls are made, but no pixels are painted: only the processor's time is measured, not the graphics card's.
  gl?.enable(gl.RASTERIZER_DISCARD);
  app.step = () => {};
  step();
  return new Crowd(ObjectRole.own.grid);
}

function copyScreen() {
  const layers = (Config.CurScene?.maplayer?.children ?? []).map(({ view }) => view);
  const bare = new BareScene(app.renderer.lastObjectRendered as Container, layers);
  draw(bare);
  return bare;
}
const draw = ({ root }: BareScene) => app.renderer.render({ container: root });

/** Adds an actor to the bare scene. He looks like the client's actor `index`. */
function welcome(bare: BareScene, index: number) {
  const { parts, labels } = object_list[index] ?? {};
  const texture = parts?.sp.shown?.frame.texture;
  if (texture) bare.welcome(texture, 40 + ((index * 37) % 1000), 40 + ((index * 61) % 500), labels?.text ?? '');
}

async function run() {
  const crowd = await begin();
  const walk = () => {
    if (frames % STEP_FRAMES === 0) crowd.walk(crowd.members.filter((_member, index) => index % 5 === 0));
  };
  /** Runs until all pictures have loaded, also those for the next steps. */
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

  for (let round = 0; round < ROUNDS.arrival; round++) {
    if (round > 0) {
      crowd.leave(NEWCOMERS);
      // Empties the pool, so that the next newcomers need new nodes.
      hand.advance(LONG);
      nodePool.clearNodeHandler();
      await settle();
    }
    const bare = copyScreen();
    const known = object_list.length;
    crowd.arrive(NEWCOMERS);
    for (let i = 0; i < NEWCOMERS; i++) {
      lap(`arrival ${round}`, frame);
      const changes = bare.changes();
      lap(`bare arrival ${round}`, () => {
        for (const change of changes) change();
        welcome(bare, i % known);
        draw(bare);
      });
      await pause(0);
    }
  }
  await settle();

  const bare = copyScreen();
  const counts = { bare: drawsOf(() => draw(bare)), real: drawsOf(frame) };
  // Client and bare scene take turns, so that other load on this machine slows down both.
  for (let i = 0; i < ROUNDS.frame * ROUND_FRAMES; i++) {
    walk();
    // The first frame after a pause is slower, since the processor's caches are cold. It doesn't count.
    const name = i % 10 === 0 ? 'after a pause' : `frame ${Math.floor(i / ROUND_FRAMES)}`;
    lap(name, frame);
    const changes = bare.changes();
    lap(`bare ${name}`, () => {
      for (const change of changes) change();
      draw(bare);
    });
    if (i % 10 === 9) await pause(0);
  }

  for (let i = -2 * ROUND_FRAMES; i < ROUNDS.fight * ROUND_FRAMES; i++) {
    // The first two rounds load what the fight needs.
    const name = i < 0 ? 'fight begins' : `fight ${Math.floor(i / ROUND_FRAMES)}`;
    walk();
    crowd.fight(frames);
    lap(name, frame);
    const changes = bare.changes();
    lap(`bare ${name}`, () => {
      for (const change of changes) change();
      draw(bare);
    });
    if (i < 0 || i % 10 === 9) await pause(0);
  }

  const map = Config.CurScene?.maplayer?.view;
  for (let i = 0; map && i < 200; i++) {
    map.x += i % 2 ? 3 : -3;
    lap('map moves', frame);
  }

  for (let i = 0; i < NEWCOMERS; i++) welcome(bare, i);
  for (let round = 0; round < ROUNDS.blows; round++) {
    for (let i = 0; i < 50; i++) frame();
    for (const change of bare.changes()) change();
    draw(bare);
    await pause(0);
    const blows = crowd.blows(NEWCOMERS);
    lap(`blows ${round}`, () => {
      for (const blow of blows) GameMessage.onhandlmsg(blow);
      frame();
    });
    const changes = bare.changes();
    const texts = crowd.members.slice(0, NEWCOMERS).map((_member, index) => `${100 + ((7 * round + index) % 700)}/900`);
    lap(`bare blows ${round}`, () => {
      for (const change of changes) change();
      bare.relabel(texts);
      draw(bare);
    });
  }

  // The game goes on by itself for the screenshot at the end.
  gl?.disable(gl.RASTERIZER_DISCARD);
  app.step = frame;
  return { actors: object_list.length, pictures: bare.size, draws: counts, rounds: ROUNDS };
}

export type Bench = typeof run;
Object.assign(globalThis, { bench: run });
