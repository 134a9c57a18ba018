import { afterEach, beforeAll, beforeEach } from 'vitest';
import { frameTable } from '../../../sandbox/art/world/frame-table';
import { skillTable } from '../../../sandbox/art/world/magic/effects';
import { gridFile, maps } from '../../../sandbox/data/maps';
import { Config } from '../../../src/defs/config';
import { director } from '../../../src/engine/tree/director';
import { installFeatures } from '../../../src/install';
import * as items from '../../../src/items/index';
import { useSockets } from '../../../src/net/gate';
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

/** In seconds. */
const TICK = 1 / 59;

/** The sandbox that the client is connected to. */
export let server: SandboxServer;

/** The whole game screen, played in the sandbox's own world. */
export function useJourney() {
  useStage();
  useFakeFiles();
  beforeAll(() => {
    installFeatures([res, ui, world, items, play, scene]);
  });
  beforeEach(() => {
    useSockets(FakeSocket.make);
    Config.resetConfig();
    Config.mapType = true;
    Config.verify_through = true;
    Config.obj_config = frameTable();
    for (const map of maps) files.all.set(`map/${map.file}.bin`, gridFile(map));
    files.all.set('resources/Rocker/rocke_bj.png', true);
    Skillmodule.onanalyzeJson(skillTable());
  });
  afterEach(() => useSockets());
}

/** Advances the time of both client and server. */
export function pass(seconds: number) {
  for (let ticks = Math.round(seconds / TICK); ticks > 0; ticks--) {
    stage.run(TICK);
    server.pass(TICK);
  }
}

export function own(): ObjectRole {
  if (!ObjectRole.own) throw new Error('the player is not there');
  return ObjectRole.own;
}

/** Enters the world of a new sandbox. */
export function enter(seed: string, player?: { job: number; peace: boolean; level?: number }) {
  director.loadScene('GameScene');
  stage.run(0.2);
  // Settings are stored under the character's name.
  Config.g_playerName = seed;
  Config.MsgFromLogin = ['', '', 'CODE1'];
  server = new SandboxServer(seed, player);
  pass(6);
}
