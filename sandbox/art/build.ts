import { fork } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { availableParallelism } from 'node:os';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { ArtJob } from './kit/job';

const project = fileURLToPath(new URL('../../', import.meta.url));
const cache = join(project, '.cache');
const stampName = '.stamp';

/** Root of the generated resource package. */
export const resourceRoot = join(cache, 'resources');

/**
 * Draws the sandbox's resource package unless it stands already, and gives its folder.
 * The package is made aside and moved into place whole, so a stopped run never leaves half of one.
 */
export const ensureArt = async (): Promise<string> => {
  const stamp = sourceStamp();
  if (readStamp() === stamp) return resourceRoot;
  const started = performance.now();
  const made = `${resourceRoot}-${process.pid}`;
  rmSync(made, { recursive: true, force: true });
  mkdirSync(made, { recursive: true });
  try {
    // Loaded only now: a start with finished artwork needs no drawing library.
    const [{ allJobs }, { ensureFont }] = await Promise.all([import('./jobs'), import('./fonts')]);
    const jobs = allJobs();
    refuseTwins(jobs);
    const fonts = join(cache, 'fonts');
    const [text, title] = await Promise.all([
      ensureFont(fonts, 'sans'),
      ensureFont(fonts, 'serif'),
      makeAll(jobs, made),
    ]);
    mkdirSync(join(made, 'fonts'), { recursive: true });
    copyFileSync(text, join(made, 'fonts/ui.woff2'));
    copyFileSync(title, join(made, 'fonts/title.woff2'));
    writeFileSync(join(made, stampName), stamp);
    rmSync(resourceRoot, { recursive: true, force: true });
    renameSync(made, resourceRoot);
  } catch (error) {
    rmSync(made, { recursive: true, force: true });
    // Another process may have finished the same package meanwhile.
    if (readStamp() !== stamp) throw error;
  }
  console.log(`Artwork drawn in ${((performance.now() - started) / 1000).toFixed(1)} s`);
  return resourceRoot;
};

const readStamp = () => {
  const path = join(resourceRoot, stampName);
  return existsSync(path) ? readFileSync(path, 'utf8') : undefined;
};

/** Changes whenever something that the pictures are made from does. */
const sourceStamp = () => {
  const sources = [
    ...filesBelow(join(project, 'sandbox/art')),
    ...filesBelow(join(project, 'sandbox/data')),
    ...filesBelow(join(project, 'src')).filter((path) => path.endsWith('.data.ts')),
    join(project, 'package-lock.json'),
  ];
  const sum = createHash('sha256');
  for (const path of sources) sum.update(relative(project, path)).update('\0').update(readFileSync(path)).update('\0');
  return sum.digest('hex');
};

const filesBelow = (folder: string): string[] =>
  readdirSync(folder, { withFileTypes: true })
    .sort((a, b) => (a.name < b.name ? -1 : 1))
    .flatMap((entry) => {
      const path = join(folder, entry.name);
      return entry.isDirectory() ? filesBelow(path) : [path];
    });

const refuseTwins = (jobs: readonly ArtJob[]) => {
  const seen = new Set<string>();
  for (const path of jobs.flatMap((job) => job.paths)) {
    if (seen.has(path)) throw new Error(`Two jobs make ${path}`);
    seen.add(path);
  }
};

/** Child processes, not threads: drawing took twice as long in threads. */
const makeAll = async (jobs: readonly ArtJob[], root: string) => {
  const queue = jobs.map((_, index) => index).sort((a, b) => (jobs[b]?.cost ?? 0) - (jobs[a]?.cost ?? 0));
  const count = Math.min(8, availableParallelism(), jobs.length);
  await Promise.all(Array.from({ length: count }, () => work(queue, root)));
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
