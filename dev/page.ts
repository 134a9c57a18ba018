import { configFiles } from '../src/boot/config-files/config-files';
import { Config } from '../src/defs/config';
import type { ActionFrames } from '../src/defs/state/server-config.types';
import { App } from '../src/engine/device/app';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { setSaveData } from '../src/res/loading/save-data';

/** Starts the client's engine, which draws on the whole page. */
export async function startApp(): Promise<App> {
  const frame = document.getElementById('game');
  if (!frame) throw new Error('no place for the game');
  const app = new App(frame);
  await app.start();
  return app;
}

/** Loads one waiting file per frame, as the game does. */
export const keepLoading = () => setInterval(() => resourcesMgr.update(), 16);

export const load = (path: string) =>
  new Promise<unknown>((done) => resourcesMgr.handleLoad(path, (result) => done(result)));

/** Reads all files that the game reads when it starts: tables of pictures, monsters, skills, sounds and texts. */
export async function readStartFiles() {
  const files = configFiles({ setNotice() {}, initConfig() {} });
  await Promise.all(files.map(async ({ path, apply }) => apply(await load(path))));
}

/** Reads only the tables about pictures: the sheet in which each one lies, and the pictures of each action. */
export async function readPictureTables() {
  setSaveData('g_atlasRule', JSON.stringify(await load('imageSetRule.json')));
  Config.obj_config = (await load('json/objectconfig.json')) as Record<string, Record<string, ActionFrames>>;
}
