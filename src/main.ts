import './engine/device/older-browsers';
import { loadScript, showStartError } from './boot/page';
import { settings } from './boot/settings';
import { App, isWebGLAvailable } from './engine/device/app';
import { loadFont } from './engine/text/font';
import { director } from './engine/tree/director';
import { prefabs } from './engine/tree/prefab';
import { installFeatures } from './install';
import { launchFeatures } from './launch-features';
import { logMessages } from './net/log';
import { resourcesMgr } from './res/loading/resources-mgr';

async function main() {
  const frame = document.getElementById('game');
  if (!frame) throw new Error('the page has no place for the game');

  const { VITE_PARENT_ORIGIN = '', VITE_REGISTER_EMAIL } = import.meta.env;
  settings.parentOrigin = VITE_PARENT_ORIGIN;
  if (VITE_REGISTER_EMAIL) settings.registerEmail = VITE_REGISTER_EMAIL;

  logMessages(import.meta.env.DEV);
  installFeatures(launchFeatures);
  // All other features load while the player logs in.
  prefabs.setLazyLoader(async () => {
    const { install } = await loadScript(() => import('./features'));
    install();
  });
  const app = new App(frame);
  // If a font fails to load, the system font is used.
  const fonts = { UiSans: 'ui', UiTitle: 'title' };
  const fontsLoaded = Object.entries(fonts).map(([family, file]) =>
    loadFont(family, `${resourcesMgr.httpUrl}fonts/${file}.woff2`).catch(() => {}),
  );
  await Promise.all([app.start(), ...fontsLoaded]);
  document.getElementById('wait')?.remove();
  director.loadScene('LoginScene');
}

main().catch((error) => {
  console.error('the game did not start', error);
  showStartError(
    isWebGLAvailable() ? '游戏无法启动' : '浏览器无法显示游戏画面，请开启硬件加速（WebGL）或换用新的浏览器',
  );
});
