// Says so when this Node.js is too old, and installs the packages when some are missing or older than the lock file.
// Uses Node's own modules only, since it runs before anything else is there.
import { spawn } from 'node:child_process';
import { existsSync, lstatSync, readFileSync, statSync } from 'node:fs';

// As `engines` in package.json has it.
const [major, minor] = process.versions.node.split('.').map(Number);
const release = major + minor / 100;
if (release < 20.19 || (release >= 21 && release < 22.12)) {
  console.error(
    `The game needs Node.js 22.12 or newer, or version 20 from 20.19 on; this is ${process.versions.node}.`,
  );
  process.exit(1);
}

// npm writes this list when all else is in place.
const stamp = 'node_modules/.package-lock.json';

function isInstalled() {
  if (!existsSync(stamp) || statSync(stamp).mtimeMs < statSync('package-lock.json').mtimeMs) return false;
  const { packages } = JSON.parse(readFileSync(stamp, 'utf8'));
  return Object.keys(packages).every((path) => existsSync(`${path}/package.json`));
}

// A link leads to another checkout's packages, and installing would empty them there.
const isLinked = lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink();
if (!isLinked && !isInstalled()) {
  let isStopped = false;
  // Ctrl-C reaches npm as well, which then clears away what it has begun: the next start must not meet it at that.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'])
    process.on(signal, () => {
      isStopped = true;
    });
  const npm = spawn('npm ci --include=dev --no-audit --no-fund', { stdio: 'inherit', shell: true });
  npm.on('exit', (code) => process.exit(isStopped ? 1 : (code ?? 1)));
}
