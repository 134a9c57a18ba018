import { configFiles } from '../src/boot/config-files/config-files';
import { Config } from '../src/defs/config';
import type { ActionFrames } from '../src/defs/state/server-config.types';
import { App } from '../src/engine/device/app';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { setSaveData } from '../src/res/loading/save-data';

/** Starts the client's engine, which draws on the whole page. */
export async function startApp(): Promise<App> {
  const container = document.getElementById('game');
  if (!container) throw new Error('no place for the game');
  const app = new App(container);
  await app.start();
  return app;
}

const FRAME_MS = 16;

/** Loads one waiting file per frame, as the game does. */
export const loadFilesContinuously = () => setInterval(() => resourcesMgr.update(), FRAME_MS);

export const loadResource = (path: string) =>
  new Promise<unknown>((done) => resourcesMgr.handleLoad(path, (result) => done(result)));

/** Reads all files that the game reads when it starts: tables of pictures, monsters, skills, sounds and texts. */
export async function readStartFiles() {
  const files = configFiles({ setNotice() {}, initConfig() {} });
  await Promise.all(files.map(async ({ path, apply }) => apply(await loadResource(path))));
}

/** Reads only the tables about pictures: the sheet in which each one lies, and the pictures of each action. */
export async function readPictureTables() {
  setSaveData('g_atlasRule', JSON.stringify(await loadResource('imageSetRule.json')));
  Config.obj_config = (await loadResource('json/objectconfig.json')) as Record<string, Record<string, ActionFrames>>;
}
