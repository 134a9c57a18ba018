import '../../dev/world';
import type { Container } from 'pixi.js';
import { Config } from '../../src/defs/config';
import type { App } from '../../src/engine/device/app';
import { AudioSource } from '../../src/engine/device/audio';
import { storage } from '../../src/engine/device/storage';
import { loadFont } from '../../src/engine/text/font';
import { clock, ManualClock, useClock } from '../../src/engine/time/clock';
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

const FRAME_TIME = 1000 / 60;
/** After so many frames in a row without a download, all files have loaded. */
const QUIET_FRAMES = 60;
/** How often some of the actors take a step, in frames. */
const STEP_FRAMES = 45;
/** Milliseconds after which the pool destroys unused nodes. */
const POOL_TIMEOUT = 150_000;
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
/** Returns the number of draw calls that `run` makes. */
const drawsOf = (run: () => void) => {
  draws = 0;
  run();
  return draws;
};

let downloads = 0;
const originalFetch = window.fetch;
window.fetch = async (...request) => {
  downloads += 1;
  try {
    return await originalFetch(...request);
  } finally {
    downloads -= 1;
  }
};

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
const gameClock = new ManualClock(Date.now());
const originalStep = app.renderFrame.bind(app);
let frames = 0;

/** Each frame advances the game's time by the same amount, however long this machine takes for it. */
function frame() {
  frames += 1;
  gameClock.advance(FRAME_TIME);
  originalStep();
}

/** Waits until the player is in the world, then stops the game, so that only `frame` advances it. */
async function takeControl() {
  while (!ObjectRole.own || !ObjectManage.isStartHB) await pause(100);
  // The process that controls this page receives every console message, which takes time.
  console.log = () => {};
  await loadFont('UiSans', `${resourcesMgr.httpUrl}fonts/ui.woff2`);
  Config.g_strokewidth = 1;
  const shown = { showhp: true, nameshow1: true, nameshow2: true, nameshow3: true, nameshow4: true };
  Object.assign(Config.GlobalCfglist, shown, { smooth: true });
  // In the real game, the start-up stores this file.
  storage.set('sound_json', await (await fetch(`${resourcesMgr.httpUrl}json/sound.json`)).text());
  audioManager.init(new Node('sound').addComponent(AudioSource));
  gameClock.advance(clock.monotonic());
  useClock(gameClock);
  // All draw calls are made, but no pixels are painted: only the processor's time is measured, not the graphics card's.
  gl?.enable(gl.RASTERIZER_DISCARD);
  app.renderFrame = () => {};
  originalStep();
  return new Crowd(ObjectRole.own.grid);
}

function copyScreen() {
  const layers = (Config.CurScene?.maplayer?.children ?? []).map(({ view }) => view);
  const bare = new BareScene(app.renderer.lastObjectRendered as Container, layers);
  draw(bare);
  return bare;
}
const draw = ({ root }: BareScene) => app.renderer.render({ container: root });

/** Times how long the bare scene takes to change as the client has just changed, then to do `more`, and to draw. */
function lapBare(name: string, bare: BareScene, more = () => {}) {
  const changes = bare.changes();
  lap(`bare ${name}`, () => {
    for (const change of changes) change();
    more();
    draw(bare);
  });
}

/** Adds an actor to the bare scene. He looks like the client's actor `index`. */
function addNewcomer(bare: BareScene, index: number) {
  const { parts, labels } = object_list[index] ?? {};
  const texture = parts?.sp.currentFrame?.frame.texture;
  if (texture) bare.addNewcomer(texture, 40 + ((index * 37) % 1000), 40 + ((index * 61) % 500), labels?.text ?? '');
}

async function run() {
  const crowd = await takeControl();
  /** Every fifth actor takes a step if it is time for one. */
  const walk = () => {
    if (frames % STEP_FRAMES === 0) crowd.walk(crowd.members.filter((_member, index) => index % 5 === 0));
  };
  /** Runs until all pictures have loaded, also those for the next steps. */
  const settle = async () => {
    for (let quiet = 0; quiet < QUIET_FRAMES; quiet++) {
      walk();
      lap('settling', frame);
      await pause(0);
      if (downloads > 0) quiet = 0;
    }
  };

  // The first actors arrive, and their pictures load.
  crowd.arrive(100);
  for (let i = 0; i < 110; i++) {
    lap('cold arrival', frame);
    await pause(0);
  }
  await settle();

  // Many actors arrive at once.
  for (let round = 0; round < ROUNDS.arrival; round++) {
    if (round > 0) {
      crowd.leave(NEWCOMERS);
      // Empties the pool, so that the next newcomers need new nodes.
      gameClock.advance(POOL_TIMEOUT);
      nodePool.clearNodeHandler();
      await settle();
    }
    const bare = copyScreen();
    const known = object_list.length;
    crowd.arrive(NEWCOMERS);
    for (let i = 0; i < NEWCOMERS; i++) {
      lap(`arrival ${round}`, frame);
      lapBare(`arrival ${round}`, bare, () => addNewcomer(bare, i % known));
      await pause(0);
    }
  }
  await settle();

  const bare = copyScreen();
  const counts = { bare: drawsOf(() => draw(bare)), real: drawsOf(frame) };
  // Some actors walk. Client and bare scene take turns, so that other load on this machine slows down both.
  for (let i = 0; i < ROUNDS.frame * ROUND_FRAMES; i++) {
    walk();
    // The first frame after a pause is slower, since the processor's caches are cold. It doesn't count.
    const name = i % 10 === 0 ? 'after a pause' : `frame ${Math.floor(i / ROUND_FRAMES)}`;
    lap(name, frame);
    lapBare(name, bare);
    if (i % 10 === 9) await pause(0);
  }

  // All actors fight.
  for (let i = -2 * ROUND_FRAMES; i < ROUNDS.fight * ROUND_FRAMES; i++) {
    // The first two rounds load what the fight needs.
    const name = i < 0 ? 'fight begins' : `fight ${Math.floor(i / ROUND_FRAMES)}`;
    walk();
    crowd.fight(frames);
    lap(name, frame);
    lapBare(name, bare);
    if (i < 0 || i % 10 === 9) await pause(0);
  }

  const map = Config.CurScene?.maplayer?.view;
  for (let i = 0; map && i < 200; i++) {
    map.x += i % 2 ? 3 : -3;
    lap('map moves', frame);
  }

  // Many actors are struck in one frame. In the bare scene, as many labels change.
  for (let i = 0; i < NEWCOMERS; i++) addNewcomer(bare, i);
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
    const texts = crowd.members.slice(0, NEWCOMERS).map((_member, index) => `${100 + ((7 * round + index) % 700)}/900`);
    lapBare(`blows ${round}`, bare, () => bare.relabel(texts));
  }

  // The game goes on by itself for the screenshot at the end.
  gl?.disable(gl.RASTERIZER_DISCARD);
  app.renderFrame = frame;
  return { actors: object_list.length, pictures: bare.size, draws: counts, rounds: ROUNDS };
}

export type Bench = typeof run;
Object.assign(globalThis, { bench: run });
