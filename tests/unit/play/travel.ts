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

const TICK_SECONDS = 1 / TICKS_PER_SECOND;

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

/** Advances the time of both client and server. */
export function advanceTime(seconds: number) {
  for (let ticks = Math.round(seconds / TICK_SECONDS); ticks > 0; ticks--) {
    stage.run(TICK_SECONDS);
    server.advance(TICK_SECONDS);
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
