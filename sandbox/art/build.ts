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
import type { PainterJob } from './jobs';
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
  // The module `jobs` imports all painters, so this changes with any of them.
  const packageStamp = ['jobs', 'fonts', 'archive'].map(stampOfPainter).join('');
  const isFinished = () => readStamps()['jobs'] === packageStamp;
  if (isFinished()) return resourceRoot;
  const started = performance.now();
  const unfinished = `${resourceRoot}-${process.pid}`;
  removeAbandoned();
  mkdirSync(unfinished, { recursive: true });
  try {
    // Loaded only now: a start with finished artwork needs no drawing library.
    const [{ allJobs }, { ensureFont }] = await Promise.all([import('./jobs'), import('./fonts')]);
    const jobs = allJobs();
    refuseDuplicates(jobs);
    const painters = new Set(jobs.map(({ painter }) => painter));
    const stamps = Object.fromEntries([...painters].map((painter) => [painter, stampOfPainter(painter)]));
    const formerStamps = readStamps();
    const takeOver = ({ painter, paths }: PainterJob) =>
      stamps[painter] === formerStamps[painter] && paths.every((path) => takeOverFile(path, unfinished));
    const missing = [...jobs.entries()].filter(([, job]) => !takeOver(job));
    const fonts = join(cache, 'fonts');
    const [textFont, titleFont] = await Promise.all([
      ensureFont(fonts, 'sans'),
      ensureFont(fonts, 'serif'),
      drawAll(missing, unfinished),
    ]);
    mkdirSync(join(unfinished, 'fonts'), { recursive: true });
    copyFileSync(textFont, join(unfinished, 'fonts/ui.woff2'));
    copyFileSync(titleFont, join(unfinished, 'fonts/title.woff2'));
    writeFileSync(join(unfinished, ARCHIVE), startArchive(unfinished));
    writeFileSync(join(unfinished, stampsName), JSON.stringify({ ...stamps, jobs: packageStamp }));
    await whenFree(() => {
      if (isFinished()) return;
      rmSync(resourceRoot, { recursive: true, force: true });
      renameSync(unfinished, resourceRoot);
    });
  } catch (error) {
    // Another process may have finished the same package meanwhile.
    if (!isFinished()) throw error;
  } finally {
    await whenFree(() => rmSync(unfinished, { recursive: true, force: true }));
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
const removeAbandoned = () => {
  for (const name of existsSync(cache) ? readdirSync(cache) : []) {
    const pid = /^resources-(\d+)$/.exec(name)?.[1];
    if (!pid) continue;
    // A folder with this process's own number is left from an earlier process with the same number.
    const isInUse = Number(pid) !== process.pid && isRunning(Number(pid));
    if (!isInUse) rmSync(join(cache, name), { recursive: true, force: true });
  }
};

const packageVersions: Record<string, string> = JSON.parse(
  readFileSync(join(project, 'package.json'), 'utf8'),
).devDependencies;
const stampOfPainter = (name: string) => stampOf(join(project, 'sandbox/art', `${name}.ts`), packageVersions);

/** For each painter, the hash of the sources from which its files in the present package were drawn. */
const readStamps = (): Record<string, string> => {
  const path = join(resourceRoot, stampsName);
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : {};
};

/** Puts a file of the former package into `folder` too. Returns false if the former package does not have it. */
const takeOverFile = (path: string, folder: string) => {
  const former = join(resourceRoot, path);
  if (!existsSync(former)) return false;
  const target = join(folder, path);
  mkdirSync(dirname(target), { recursive: true });
  rmSync(target, { force: true });
  linkSync(former, target);
  return true;
};

const refuseDuplicates = (jobs: readonly ArtJob[]) => {
  const seen = new Set<string>();
  for (const path of jobs.flatMap((job) => job.paths)) {
    if (seen.has(path)) throw new Error(`Two jobs make ${path}`);
    seen.add(path);
  }
};

/**
 * Draws the files of the jobs, which come with their numbers in `allJobs`. It uses child processes, not threads:
 * drawing took twice as long in threads.
 */
const drawAll = async (jobs: readonly (readonly [number, PainterJob])[], folder: string) => {
  const longestFirst = jobs.toSorted(([, a], [, b]) => b.cost - a.cost);
  const queue = longestFirst.map(([number]) => number);
  const total = queue.length;
  const processes = Math.min(8, availableParallelism(), Math.ceil(total / 4));
  const tellProgress = () =>
    console.log(`Drawing the artwork: ${Math.round((100 * (total - queue.length)) / total)} %`);
  const timer = setInterval(tellProgress, 5000);
  const children = Array.from({ length: processes }, () => drawInChild(queue, folder));
  await Promise.all(children).finally(() => clearInterval(timer));
};

/** Draws jobs of the queue, which holds their numbers in `allJobs`, until it is empty. */
const drawInChild = (queue: number[], folder: string) =>
  new Promise<void>((resolve, reject) => {
    const child = fork(join(project, 'sandbox/art/worker.ts'), [folder], {
      cwd: project,
      execArgv: ['--import', 'tsx'],
    });
    // The child sends a message whenever it wants the next job.
    child.on('message', () => {
      const next = queue.shift();
      if (next === undefined) child.disconnect();
      else child.send(next);
    });
    child.on('error', reject);
    child.on('exit', (code) => (code === 0 ? resolve() : reject(new Error(`Drawing ended with code ${code}`))));
  });

if (process.argv[1] === fileURLToPath(import.meta.url)) await ensureArt();
