import { afterEach, beforeAll, beforeEach } from 'vitest';
import { createFrameTable } from '../../../sandbox/art/world/frame-table';
import { createSkillTable } from '../../../sandbox/art/world/magic/effects';
import { encodeGridFile, maps } from '../../../sandbox/data/maps';
import { Config } from '../../../src/defs/config';
import { TICKS_PER_SECOND } from '../../../src/engine/time/ticks';
import { director } from '../../../src/engine/tree/director';
import { installFeatures } from '../../../src/install';
import * as items from '../../../src/items/index';
import { setSocketFactory } from '../../../src/net/gate';
import * as play from '../../../src/play/index';
import { Skillmodule } from '../../../src/play/skills/skill-module';
import * as res from '../../../src/res/index';
import * as scene from '../../../src/scene/index';
import * as ui from '../../../src/ui/index';
import { ObjectRole } from '../../../src/world/actors/object-role';
import * as world from '../../../src/world/index';
import { FakeSocket } from '../net/fake-socket';
import { files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { SandboxServer } from './sandbox-server';

/** Frames that the client draws in a second. */
let frameRate = TICKS_PER_SECOND;
/** Ticks that are due, with a fraction. */
let dueTicks = 0;

/** The sandbox that the client is connected to. */
export let server: SandboxServer;

/** The whole game screen, played in the sandbox's own world. */
export function useSandboxGame() {
  useStage();
  useFakeFiles();
  beforeAll(() => {
    installFeatures([res, ui, world, items, play, scene]);
  });
  beforeEach(() => {
    frameRate = TICKS_PER_SECOND;
    dueTicks = 0;
    setSocketFactory(FakeSocket.make);
    Config.resetConfig();
    // Maps come in the current format, and requests may be sent.
    Config.mapType = true;
    Config.verify_through = true;
    Config.obj_config = createFrameTable();
    for (const map of maps) files.contents.set(`map/${map.file}.bin`, encodeGridFile(map));
    // The width of this picture tells how far the joystick can be pushed.
    files.contents.set('resources/Rocker/rocke_bj.png', true);
    Skillmodule.onanalyzeJson(createSkillTable());
  });
  afterEach(() => setSocketFactory());
}

/** Slows the client down to so many frames a second, until the end of the test. */
export function setFrameRate(framesPerSecond: number) {
  frameRate = framesPerSecond;
}

/** Advances the time of both client and server. As in the app, all ticks of a frame run at the same time of the clock. */
export function advanceTime(seconds: number) {
  for (let frames = Math.round(seconds * frameRate); frames > 0; frames--) {
    stage.clock.advance(1000 / frameRate);
    for (dueTicks += TICKS_PER_SECOND / frameRate; dueTicks >= 1; dueTicks--) director.tick();
    server.advance(1 / frameRate);
  }
}

export function getOwnActor(): ObjectRole {
  if (!ObjectRole.own) throw new Error('the player is not there');
  return ObjectRole.own;
}

/** Enters the world of a new sandbox, and waits until the map and all actors near by have appeared. */
export function enterSandbox(seed: string, player?: { job: number; peace: boolean; level?: number }) {
  director.loadScene('GameScene');
  stage.run(0.2);
  // Settings are stored under the character's name.
  Config.g_playerName = seed;
  Config.MsgFromLogin = ['', '', 'CODE1'];
  server = new SandboxServer(seed, player);
  advanceTime(6);
}
