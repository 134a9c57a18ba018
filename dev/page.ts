import { configFiles } from '../src/boot/config-files/config-files';
import { Config } from '../src/defs/config';
import type { ActionFrames } from '../src/defs/state/server-config.types';
import { App } from '../src/engine/device/app';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { setSaveData } from '../src/res/loading/save-data';

/** The client's picture fills the page. */
export async function startApp(): Promise<App> {
  const frame = document.getElementById('game');
  if (!frame) throw new Error('no place for the game');
  const app = new App(frame);
  await app.start();
  return app;
}

/** One waiting file a frame, as in the game. */
export const loadByItself = () => setInterval(() => resourcesMgr.update(), 16);

export const load = (path: string) =>
  new Promise<unknown>((done) => resourcesMgr.handleLoad(path, (result) => done(result)));

/** All that the launch reads: tables of pictures, monsters, skills, sounds and texts. */
export async function readStartFiles() {
  const files = configFiles({ notice() {}, initConfig() {} });
  await Promise.all(files.map(async ({ path, apply }) => apply(await load(path))));
}

/** What the launch reads about pictures: in which sheet each lies, and which an action has. */
export async function readPictureTables() {
  setSaveData('g_atlasRule', JSON.stringify(await load('imageSetRule.json')));
  Config.obj_config = (await load('json/objectconfig.json')) as Record<string, Record<string, ActionFrames>>;
}
