import { fork } from 'node:child_process';
import {
  copyFileSync,
  existsSync,
  linkSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { availableParallelism } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { ARCHIVE, startArchive } from './archive';
import type { PlacedJob } from './jobs';
import type { ArtJob } from './kit/job';
import { stampOf } from './sources';
import { whenFree } from './when-free';

const project = fileURLToPath(new URL('../../', import.meta.url));
const cache = join(project, '.cache');
const stampsName = '.stamps.json';

/** Root of the generated resource package. */
export const resourceRoot = join(cache, 'resources');

/**
 * Draws the missing and outdated files of the sandbox's resource package, and returns the package's folder.
 * The package is built in a temporary folder and moved into place whole, so a stopped run never leaves half of one.
 */
export const ensureArt = async (): Promise<string> => {
  const stamp = ['jobs', 'fonts', 'archive'].map(stampOfPainter).join('');
  const isFinished = () => readStamps()['jobs'] === stamp;
  if (isFinished()) return resourceRoot;
  const started = performance.now();
  const made = `${resourceRoot}-${process.pid}`;
  clearBroken();
  mkdirSync(made, { recursive: true });
  try {
    // Loaded only now: a start with finished artwork needs no drawing library.
    const [{ allJobs }, { ensureFont }] = await Promise.all([import('./jobs'), import('./fonts')]);
    const jobs = allJobs();
    refuseTwins(jobs);
    const stamps = Object.fromEntries(jobs.map(({ painter }) => [painter, painter]));
    for (const painter of Object.keys(stamps)) stamps[painter] = stampOfPainter(painter);
    const former = readStamps();
    const isKept = (job: PlacedJob) => stamps[job.painter] === former[job.painter] && job.paths.every(keepIn(made));
    const fonts = join(cache, 'fonts');
    const [text, title] = await Promise.all([
      ensureFont(fonts, 'sans'),
      ensureFont(fonts, 'serif'),
      makeAll(jobs, (job) => !isKept(job), made),
    ]);
    mkdirSync(join(made, 'fonts'), { recursive: true });
    copyFileSync(text, join(made, 'fonts/ui.woff2'));
    copyFileSync(title, join(made, 'fonts/title.woff2'));
    writeFileSync(join(made, ARCHIVE), startArchive(made));
    writeFileSync(join(made, stampsName), JSON.stringify({ ...stamps, jobs: stamp }));
    await whenFree(() => {
      if (isFinished()) return;
      rmSync(resourceRoot, { recursive: true, force: true });
      renameSync(made, resourceRoot);
    });
  } catch (error) {
    // Another process may have finished the same package meanwhile.
    if (!isFinished()) throw error;
  } finally {
    await whenFree(() => rmSync(made, { recursive: true, force: true }));
  }
  console.log(`Artwork drawn in ${((performance.now() - started) / 1000).toFixed(1)} s`);
  return resourceRoot;
};

const isRunning = (pid: number) => {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
};

/** Removes the temporary folders of runs that were stopped. */
const clearBroken = () => {
  for (const name of existsSync(cache) ? readdirSync(cache) : []) {
    const [, pid] = /^resources-(\d+)$/.exec(name) ?? [];
    const isOthers = Number(pid) !== process.pid && isRunning(Number(pid));
    if (pid && !isOthers) rmSync(join(cache, name), { recursive: true, force: true });
  }
};

const versions: Record<string, string> = JSON.parse(
  readFileSync(join(project, 'package.json'), 'utf8'),
).devDependencies;
const stampOfPainter = (name: string) => stampOf(join(project, 'sandbox/art', `${name}.ts`), versions);

/** For each painter, the hash of the sources from which its files in the present package were drawn. */
const readStamps = (): Record<string, string> => {
  const path = join(resourceRoot, stampsName);
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : {};
};

/** Takes a file over from the former package; false if it isn't there. */
const keepIn = (made: string) => (path: string) => {
  const former = join(resourceRoot, path);
  if (!existsSync(former)) return false;
  mkdirSync(dirname(join(made, path)), { recursive: true });
  rmSync(join(made, path), { force: true });
  linkSync(former, join(made, path));
  return true;
};

const refuseTwins = (jobs: readonly ArtJob[]) => {
  const seen = new Set<string>();
  for (const path of jobs.flatMap((job) => job.paths)) {
    if (seen.has(path)) throw new Error(`Two jobs make ${path}`);
    seen.add(path);
  }
};

/** Child processes, not threads: drawing took twice as long in threads. */
const makeAll = async (jobs: readonly PlacedJob[], isWanted: (job: PlacedJob) => boolean, root: string) => {
  const wanted = jobs.flatMap((job, index) => (isWanted(job) ? [{ index, cost: job.cost }] : []));
  const queue = wanted.sort((a, b) => b.cost - a.cost).map(({ index }) => index);
  const count = Math.min(8, availableParallelism(), Math.ceil(queue.length / 4));
  const total = queue.length;
  const tell = () => console.log(`Drawing the artwork: ${Math.round((100 * (total - queue.length)) / total)} %`);
  const timer = setInterval(tell, 5000);
  await Promise.all(Array.from({ length: count }, () => work(queue, root))).finally(() => clearInterval(timer));
};

const work = (queue: number[], root: string) =>
  new Promise<void>((resolve, reject) => {
    const child = fork(join(project, 'sandbox/art/worker.ts'), [root], {
      cwd: project,
      execArgv: ['--import', 'tsx'],
    });
    child.on('message', () => {
      const next = queue.shift();
      if (next === undefined) child.disconnect();
      else child.send(next);
    });
    child.on('error', reject);
    child.on('exit', (code) => (code === 0 ? resolve() : reject(new Error(`Drawing ended with code ${code}`))));
  });

if (process.argv[1] === fileURLToPath(import.meta.url)) await ensureArt();
