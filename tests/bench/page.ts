import '../../dev/world';
import type { Container } from 'pixi.js';
import { Config } from '../../src/defs/config';
import type { App } from '../../src/engine/app';
import { AudioSource } from '../../src/engine/audio';
import { useClock } from '../../src/engine/clock';
import { loadFont } from '../../src/engine/font';
import { Node } from '../../src/engine/node';
import { GameMessage } from '../../src/net/dispatcher';
import { audioManager } from '../../src/res/audio-manager';
import { resourcesMgr } from '../../src/res/resources-mgr';
import { ObjectRole } from '../../src/world/actors/object-role';
import { object_list } from '../../src/world/object-list';
import { BareScene } from './bare';
import { Crowd } from './crowd';

declare const game: { app: App };
const { app } = game;

await loadFont('UiSans', `${resourcesMgr.httpUrl}fonts/ui.woff2`);
Config.g_strokewidth = 1;
Object.assign(Config.GlobalCfglist, {
  showhp: true,
  smooth: true,
  nameshow1: true,
  nameshow2: true,
  nameshow3: true,
  nameshow4: true,
});

const FRAME = 1000 / 60;
const AT_ONCE = 4;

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

/** Processor time and draw calls of a frame. */
interface Cost {
  time: number;
  draws: number;
}

const pixel = new Uint8Array(4);

function measure(run: () => void): Cost {
  draws = 0;
  const start = performance.now();
  run();
  const time = performance.now() - start;
  // Where the processor paints as well, the next frame must not wait for this one's picture.
  gl?.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
  return { time, draws };
}

const median = (numbers: readonly number[]) => [...numbers].sort((a, b) => a - b)[numbers.length >> 1] ?? 0;
const middle = (costs: readonly Cost[]): Cost => ({
  time: median(costs.map(({ time }) => time)),
  draws: median(costs.map((cost) => cost.draws)),
});

/** The client's own loop goes on; `each` hears the cost of every frame. */
const step = app.step.bind(app);
/** The game's clock goes on by one frame a frame, however long this machine takes to paint it. */
const start = Date.now();
let frame = 0;
useClock({
  now: () => start + frame * FRAME,
  monotonic: () => frame * FRAME,
  after(ms, run) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
});
let each: (cost: Cost) => void = () => {};
app.step = () => {
  // One after another, as on a machine that has nothing else to do; painting by the processor would come between.
  for (let i = 0; i < AT_ONCE; i++) {
    frame += 1;
    each(measure(step));
  }
};

const frames = (count: number, more: (index: number) => void = () => {}) =>
  new Promise<Cost[]>((done) => {
    const costs: Cost[] = [];
    each = (cost) => {
      costs.push(cost);
      if (costs.length < count) return more(costs.length);
      each = () => {};
      done(costs);
    };
  });

const until = async (isSo: () => boolean) => {
  while (!isSo()) await new Promise((done) => setTimeout(done, 100));
};

const STEP_FRAMES = 45;

async function run() {
  // Whoever drives this page reads along, and that takes time.
  console.log = () => {};
  await until(() => ObjectRole.own !== null);
  await frames(30);
  audioManager.init(new Node('sound').add(AudioSource));
  const crowd = new Crowd(ObjectRole.own?.grid ?? { x: 0, y: 0 });

  crowd.arrive(100);
  await until(() => object_list.length > 100);
  // Sheets of their looks come from the network.
  await frames(1200);
  crowd.arrive(200);
  const arrival = await frames(230);

  const movers = crowd.members.filter((_member, index) => index % 5 === 0);
  const walk = (frame: number) => {
    if (frame % STEP_FRAMES === 0) crowd.walk(movers);
  };
  await frames(240, walk);

  const layers = (Config.CurScene?.maplayer?.children ?? []).map(({ view }) => view);
  const bare = new BareScene(app.renderer.lastObjectRendered as Container, layers);
  const draw = () => app.renderer.render({ container: bare.root });
  draw();
  const bareCosts: Cost[] = [];
  const still: Cost[] = [];
  const real = await frames(600, (frame) => {
    walk(frame);
    const changes = bare.changes();
    bareCosts.push(
      measure(() => {
        for (const change of changes) change();
        draw();
      }),
    );
    still.push(measure(draw));
  });

  const struck = [];
  for (let i = 0; i < 9; i++) {
    await frames(50);
    const blows = crowd.blows(200);
    const handling = measure(function strike() {
      for (const blow of blows) GameMessage.onhandlmsg(blow);
    }).time;
    const [next] = await frames(1);
    struck.push({ handling, frame: next?.time ?? 0 });
  }
  return {
    actors: object_list.length,
    pictures: bare.size,
    real: middle(real),
    bare: middle(bareCosts),
    still: middle(still),
    arrival: { longest: Math.max(...arrival.map(({ time }) => time)), median: middle(arrival).time },
    messages: median(struck.map(({ handling }) => handling)),
    messagesWithFrame: median(struck.map(({ handling, frame }) => handling + frame)),
  };
}

export type Result = Awaited<ReturnType<typeof run>>;
export interface Bench {
  run(): Promise<Result>;
}
Object.assign(globalThis, { bench: { run } satisfies Bench });
