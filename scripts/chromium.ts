import { spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright-core';

const browserCommands = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

const macExecutables = ['Google Chrome', 'Chromium', 'Microsoft Edge'].map(
  (name) => `/Applications/${name}.app/Contents/MacOS/${name}`,
);
const windowsFolders = ['ProgramFiles', 'ProgramFiles(x86)', 'LOCALAPPDATA'].map((name) => process.env[name] ?? '');
const windowsExecutables = ['Google/Chrome/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe'].flatMap(
  (file) => windowsFolders.map((folder) => join(folder, file)),
);
/** On macOS and Windows no browser is on the path. Edge comes with Windows. */
const usualExecutables = [...macExecutables, ...windowsExecutables];

/** The browser named in CHROMIUM, or the first that stands on the path or in one of the usual places. */
export function findChromium(): string | null {
  if (process.env['CHROMIUM']) return process.env['CHROMIUM'];
  for (const folder of (process.env['PATH'] ?? '').split(delimiter))
    for (const command of browserCommands) {
      const file = join(folder, command);
      try {
        accessSync(file, constants.X_OK);
        return file;
      } catch {
        // Not here; the next folder may have it.
      }
    }
  return usualExecutables.find((file) => existsSync(file)) ?? null;
}

/** Tests need a browser. On Debian, and as root, it is installed when it is missing. */
export function ensureChromium(): string {
  const found = findChromium();
  if (found) return found;
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    console.log('Installing Chromium …');
    const aptGet = (...args: string[]) =>
      spawnSync('apt-get', args, {
        stdio: ['ignore', 'ignore', 'inherit'],
        env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      });
    aptGet('update');
    aptGet('install', '-y', '--no-install-recommends', 'chromium');
  }
  const installed = findChromium();
  if (installed) return installed;
  console.error('The tests need a browser: install Chromium or Chrome, or set CHROMIUM to the path of one.');
  process.exit(1);
}

/** Starts a browser without sound, which draws without a graphics card. */
export const launchChromium = () =>
  chromium.launch({
    executablePath: ensureChromium(),
    args: ['--enable-unsafe-swiftshader', '--no-sandbox', '--mute-audio'],
  });
