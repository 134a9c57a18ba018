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
import { measureLap } from './stopwatch';

declare const game: { app: App };
const { app } = game;

const FRAME_MS = 1000 / 60;
/** After so many frames in a row without a download, all files have loaded. */
const QUIET_FRAMES = 60;
/** How often some of the actors take a step, in frames. */
const STEP_INTERVAL_FRAMES = 45;
/** Milliseconds after which the pool destroys unused nodes. */
const POOL_TIMEOUT_MS = 150_000;
const NEWCOMER_COUNT = 200;
/** How often each comparison is made. */
const ROUND_COUNTS = { frame: 8, fight: 4, arrival: 3, blows: 15 };
/** Each round has one step forth and one back, so that all rounds draw the same. */
const ROUND_FRAMES = 2 * STEP_INTERVAL_FRAMES;

const gl = (app.renderer.canvas as HTMLCanvasElement).getContext('webgl2');
if (!gl) throw new Error('no WebGL');
let drawCallCount = 0;
for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'] as const) {
  const draw = gl[name].bind(gl) as (...values: unknown[]) => void;
  Object.assign(gl, {
    [name]: (...values: unknown[]) => {
      drawCallCount += 1;
      draw(...values);
    },
  });
}
/** Returns the number of draw calls that `run` makes. */
const countDrawCalls = (run: () => void) => {
  drawCallCount = 0;
  run();
  return drawCallCount;
};

let runningDownloads = 0;
const originalFetch = window.fetch;
window.fetch = async (...request) => {
  runningDownloads += 1;
  try {
    return await originalFetch(...request);
  } finally {
    runningDownloads -= 1;
  }
};

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
const gameClock = new ManualClock(Date.now());
const originalRenderFrame = app.renderFrame.bind(app);
let frameNumber = 0;

/** Each frame advances the game's time by the same amount, however long this machine takes for it. */
function renderNextFrame() {
  frameNumber += 1;
  gameClock.advance(FRAME_MS);
  originalRenderFrame();
}

/**
 * Waits until the player is in the world, then stops the game, so that only `renderNextFrame` advances it. Returns a
 * crowd around the player, still without members.
 */
async function stopGameLoop() {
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
  originalRenderFrame();
  return new Crowd(ObjectRole.own.grid);
}

function createBareCopy() {
  const layers = (Config.CurScene?.maplayer?.children ?? []).map(({ view }) => view);
  const bare = new BareScene(app.renderer.lastObjectRendered as Container, layers);
  drawBareScene(bare);
  return bare;
}
const drawBareScene = ({ root }: BareScene) => app.renderer.render({ container: root });

/** Times how long the bare scene takes to change as the client has just changed, then to do `more`, and to draw. */
function measureBareLap(name: string, bare: BareScene, more = () => {}) {
  const changes = bare.collectChanges();
  measureLap(`bare ${name}`, () => {
    for (const change of changes) change();
    more();
    drawBareScene(bare);
  });
}

/** Adds an actor to the bare scene. He looks like the client's actor `index`. */
function addNewcomer(bare: BareScene, index: number) {
  const { parts, labels } = object_list[index] ?? {};
  const texture = parts?.sp.currentFrame?.frame.texture;
  if (texture) bare.addNewcomer(texture, 40 + ((index * 37) % 1000), 40 + ((index * 61) % 500), labels?.text ?? '');
}

async function runBenchmark() {
  const crowd = await stopGameLoop();
  /** Every fifth actor takes a step if it is time for one. */
  const walk = () => {
    if (frameNumber % STEP_INTERVAL_FRAMES === 0) crowd.walk(crowd.members.filter((_member, index) => index % 5 === 0));
  };
  /** Runs until all pictures have loaded, also those for the next steps. */
  const waitUntilLoaded = async () => {
    for (let quiet = 0; quiet < QUIET_FRAMES; quiet++) {
      walk();
      measureLap('settling', renderNextFrame);
      await pause(0);
      if (runningDownloads > 0) quiet = 0;
    }
  };

  // The first actors arrive, and their pictures load.
  crowd.addMembers(100);
  for (let i = 0; i < 110; i++) {
    measureLap('cold arrival', renderNextFrame);
    await pause(0);
  }
  await waitUntilLoaded();

  // Many actors arrive at once.
  for (let round = 0; round < ROUND_COUNTS.arrival; round++) {
    if (round > 0) {
      crowd.removeLatest(NEWCOMER_COUNT);
      // Empties the pool, so that the next newcomers need new nodes.
      gameClock.advance(POOL_TIMEOUT_MS);
      nodePool.clearNodeHandler();
      await waitUntilLoaded();
    }
    const bare = createBareCopy();
    const known = object_list.length;
    crowd.addMembers(NEWCOMER_COUNT);
    for (let i = 0; i < NEWCOMER_COUNT; i++) {
      measureLap(`arrival ${round}`, renderNextFrame);
      measureBareLap(`arrival ${round}`, bare, () => addNewcomer(bare, i % known));
      await pause(0);
    }
  }
  await waitUntilLoaded();

  const bare = createBareCopy();
  const counts = { bare: countDrawCalls(() => drawBareScene(bare)), real: countDrawCalls(renderNextFrame) };
  // Some actors walk. Client and bare scene take turns, so that other load on this machine slows down both.
  for (let i = 0; i < ROUND_COUNTS.frame * ROUND_FRAMES; i++) {
    walk();
    // The first frame after a pause is slower, since the processor's caches are cold. It doesn't count.
    const name = i % 10 === 0 ? 'after a pause' : `frame ${Math.floor(i / ROUND_FRAMES)}`;
    measureLap(name, renderNextFrame);
    measureBareLap(name, bare);
    if (i % 10 === 9) await pause(0);
  }

  // All actors fight.
  for (let i = -2 * ROUND_FRAMES; i < ROUND_COUNTS.fight * ROUND_FRAMES; i++) {
    // The first two rounds load what the fight needs.
    const name = i < 0 ? 'fight begins' : `fight ${Math.floor(i / ROUND_FRAMES)}`;
    walk();
    crowd.fight(frameNumber);
    measureLap(name, renderNextFrame);
    measureBareLap(name, bare);
    if (i < 0 || i % 10 === 9) await pause(0);
  }

  const map = Config.CurScene?.maplayer?.view;
  for (let i = 0; map && i < 200; i++) {
    map.x += i % 2 ? 3 : -3;
    measureLap('map moves', renderNextFrame);
  }

  // Many actors are struck in one frame. In the bare scene, as many labels change.
  for (let i = 0; i < NEWCOMER_COUNT; i++) addNewcomer(bare, i);
  for (let round = 0; round < ROUND_COUNTS.blows; round++) {
    for (let i = 0; i < 50; i++) renderNextFrame();
    for (const change of bare.collectChanges()) change();
    drawBareScene(bare);
    await pause(0);
    const blows = crowd.createBlowMessages(NEWCOMER_COUNT);
    measureLap(`blows ${round}`, () => {
      for (const blow of blows) GameMessage.onhandlmsg(blow);
      renderNextFrame();
    });
    const texts = crowd.members
      .slice(0, NEWCOMER_COUNT)
      .map((_member, index) => `${100 + ((7 * round + index) % 700)}/900`);
    measureBareLap(`blows ${round}`, bare, () => bare.setLabelTexts(texts));
  }

  // The game goes on by itself for the screenshot at the end.
  gl?.disable(gl.RASTERIZER_DISCARD);
  app.renderFrame = renderNextFrame;
  return { actors: object_list.length, pictures: bare.pictureCount, draws: counts, rounds: ROUND_COUNTS };
}

export type Bench = typeof runBenchmark;
Object.assign(globalThis, { bench: runBenchmark });
