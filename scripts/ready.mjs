// Stops with a message if this Node.js is too old, and installs the packages if some are missing or older than the lock
// file. Uses only Node's own modules, because it runs before any package is installed.
import { spawn } from 'node:child_process';
import { existsSync, lstatSync, readFileSync, statSync } from 'node:fs';

// The same versions as `engines` in package.json.
const [major, minor] = process.versions.node.split('.').map(Number);
const isSupported = (major === 20 && minor >= 19) || (major === 22 && minor >= 12) || major > 22;
if (!isSupported) {
  console.error(
    `The game needs Node.js 22.12 or newer, or version 20 from 20.19 on; this is ${process.versions.node}.`,
  );
  process.exit(1);
}

// npm writes this file last, when all packages are in place.
const INSTALLED_LOCK_FILE = 'node_modules/.package-lock.json';

function arePackagesInstalled() {
  if (!existsSync(INSTALLED_LOCK_FILE) || statSync(INSTALLED_LOCK_FILE).mtimeMs < statSync('package-lock.json').mtimeMs)
    return false;
  const { packages } = JSON.parse(readFileSync(INSTALLED_LOCK_FILE, 'utf8'));
  return Object.keys(packages).every((path) => existsSync(`${path}/package.json`));
}

// If node_modules is a link to the packages of another checkout, installing would delete them there.
const isModulesFolderLinked = lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink();
if (!isModulesFolderLinked && !arePackagesInstalled()) {
  let isStopped = false;
  // Ctrl-C also stops npm, which then removes what it has installed so far. This script waits for that, so that the
  // next start doesn't run into it.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'])
    process.on(signal, () => {
      isStopped = true;
    });
  const npm = spawn('npm ci --include=dev --no-audit --no-fund', { stdio: 'inherit', shell: true });
  npm.on('exit', (code) => process.exit(isStopped ? 1 : (code ?? 1)));
}
