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
import { createStartArchive, START_ARCHIVE_PATH } from './archive';
import type { PainterJob } from './jobs';
import type { ArtJob } from './kit/job';
import { retryWhileLocked } from './retry-while-locked';
import { hashSources } from './sources';

const projectFolder = fileURLToPath(new URL('../../', import.meta.url));
const cacheFolder = join(projectFolder, '.cache');
const STAMPS_FILE_NAME = '.stamps.json';

/** Root of the generated resource package. */
export const resourceRoot = join(cacheFolder, 'resources');

/**
 * Draws the missing and outdated files of the sandbox's resource package, and returns the package's folder.
 * The package is built in a temporary folder and moved into place whole, so a stopped run never leaves half of one.
 */
export const ensureArt = async (): Promise<string> => {
  // The module `jobs` imports all painters, so this changes with any of them.
  const packageStamp = ['jobs', 'fonts', 'archive'].map(hashPainterSources).join('');
  const isFinished = () => readStamps()['jobs'] === packageStamp;
  if (isFinished()) return resourceRoot;
  const startTime = performance.now();
  const temporaryFolder = `${resourceRoot}-${process.pid}`;
  removeAbandonedFolders();
  mkdirSync(temporaryFolder, { recursive: true });
  try {
    // Loaded only now: a start with finished artwork needs no drawing library.
    const [{ allJobs }, { ensureFont }] = await Promise.all([import('./jobs'), import('./fonts')]);
    const jobs = allJobs();
    rejectDuplicatePaths(jobs);
    const painters = new Set(jobs.map(({ painter }) => painter));
    const stamps = Object.fromEntries([...painters].map((painter) => [painter, hashPainterSources(painter)]));
    const formerStamps = readStamps();
    const reuseFormerFiles = ({ painter, paths }: PainterJob) =>
      stamps[painter] === formerStamps[painter] && paths.every((path) => reuseFormerFile(path, temporaryFolder));
    const jobsToRun = [...jobs.entries()].filter(([, job]) => !reuseFormerFiles(job));
    const fontFolder = join(cacheFolder, 'fonts');
    const [textFont, titleFont] = await Promise.all([
      ensureFont(fontFolder, 'sans'),
      ensureFont(fontFolder, 'serif'),
      runJobs(jobsToRun, temporaryFolder),
    ]);
    mkdirSync(join(temporaryFolder, 'fonts'), { recursive: true });
    copyFileSync(textFont, join(temporaryFolder, 'fonts/ui.woff2'));
    copyFileSync(titleFont, join(temporaryFolder, 'fonts/title.woff2'));
    writeFileSync(join(temporaryFolder, START_ARCHIVE_PATH), createStartArchive(temporaryFolder));
    writeFileSync(join(temporaryFolder, STAMPS_FILE_NAME), JSON.stringify({ ...stamps, jobs: packageStamp }));
    await retryWhileLocked(() => {
      if (isFinished()) return;
      rmSync(resourceRoot, { recursive: true, force: true });
      renameSync(temporaryFolder, resourceRoot);
    });
  } catch (error) {
    // Another process may have finished the same package meanwhile.
    if (!isFinished()) throw error;
  } finally {
    await retryWhileLocked(() => rmSync(temporaryFolder, { recursive: true, force: true }));
  }
  console.log(`Artwork drawn in ${((performance.now() - startTime) / 1000).toFixed(1)} s`);
  return resourceRoot;
};

const isProcessRunning = (pid: number) => {
  try {
    // Signal 0 ends nothing: it only checks that the process exists.
    return process.kill(pid, 0);
  } catch {
    return false;
  }
};

/** Removes the temporary folders of runs that were stopped. */
const removeAbandonedFolders = () => {
  for (const name of existsSync(cacheFolder) ? readdirSync(cacheFolder) : []) {
    const pid = /^resources-(\d+)$/.exec(name)?.[1];
    if (!pid) continue;
    // A folder with this process's own number is left from an earlier process with the same number.
    const isInUse = Number(pid) !== process.pid && isProcessRunning(Number(pid));
    if (!isInUse) rmSync(join(cacheFolder, name), { recursive: true, force: true });
  }
};

const packageVersions: Record<string, string> = JSON.parse(
  readFileSync(join(projectFolder, 'package.json'), 'utf8'),
).devDependencies;
/** `painter` is the path of a module in this folder, without its ending. */
const hashPainterSources = (painter: string) =>
  hashSources(join(projectFolder, 'sandbox/art', `${painter}.ts`), packageVersions);

/** For each painter, the hash of the sources from which its files in the present package were drawn. */
const readStamps = (): Record<string, string> => {
  const path = join(resourceRoot, STAMPS_FILE_NAME);
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : {};
};

/** Puts a file of the former package into `folder` too. Returns false if the former package does not have it. */
const reuseFormerFile = (path: string, folder: string) => {
  const former = join(resourceRoot, path);
  if (!existsSync(former)) return false;
  const target = join(folder, path);
  mkdirSync(dirname(target), { recursive: true });
  rmSync(target, { force: true });
  linkSync(former, target);
  return true;
};

const rejectDuplicatePaths = (jobs: readonly ArtJob[]) => {
  const seen = new Set<string>();
  for (const path of jobs.flatMap((job) => job.paths)) {
    if (seen.has(path)) throw new Error(`Two jobs make ${path}`);
    seen.add(path);
  }
};

const MAX_CHILD_PROCESSES = 8;
/** For fewer jobs, another process isn't worth its start. */
const MIN_JOBS_PER_PROCESS = 4;
const PROGRESS_INTERVAL_MS = 5000;

/**
 * Draws the files of the jobs, which come with their numbers in `allJobs`. It uses child processes, not threads:
 * drawing took twice as long in threads.
 */
const runJobs = async (jobs: readonly (readonly [jobNumber: number, job: PainterJob])[], folder: string) => {
  const longestFirst = jobs.toSorted(([, a], [, b]) => b.costMs - a.costMs);
  const queue = longestFirst.map(([jobNumber]) => jobNumber);
  const total = queue.length;
  const processCount = Math.min(MAX_CHILD_PROCESSES, availableParallelism(), Math.ceil(total / MIN_JOBS_PER_PROCESS));
  const logProgress = () => console.log(`Drawing the artwork: ${Math.round((100 * (total - queue.length)) / total)} %`);
  const progressTimer = setInterval(logProgress, PROGRESS_INTERVAL_MS);
  const children = Array.from({ length: processCount }, () => runJobsInChild(queue, folder));
  await Promise.all(children).finally(() => clearInterval(progressTimer));
};

/** Draws jobs of the queue, which holds their numbers in `allJobs`, until it is empty. */
const runJobsInChild = (queue: number[], folder: string) =>
  new Promise<void>((resolve, reject) => {
    const child = fork(join(projectFolder, 'sandbox/art/worker.ts'), [folder], {
      cwd: projectFolder,
      execArgv: ['--import', 'tsx'],
    });
    // The child sends a message whenever it wants the next job.
    child.on('message', () => {
      const jobNumber = queue.shift();
      if (jobNumber === undefined) child.disconnect();
      else child.send(jobNumber);
    });
    child.on('error', reject);
    child.on('exit', (code) => (code === 0 ? resolve() : reject(new Error(`Drawing ended with code ${code}`))));
  });

if (process.argv[1] === fileURLToPath(import.meta.url)) await ensureArt();
