import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { allJobs } from './jobs';

/** Child process of the generator: makes the jobs whose numbers it is sent, and asks for more after each. */
const [packageFolder] = process.argv.slice(2);
if (!packageFolder) throw new Error('The folder to write to is missing');
const jobs = allJobs();

process.on('message', (jobNumber: number) => {
  const job = jobs[jobNumber];
  if (!job) throw new Error(`No job ${jobNumber}`);
  const contents = job.make();
  job.paths.forEach((path, i) => {
    const content = contents[i];
    if (content === undefined) throw new Error(`Nothing was made for ${path}`);
    const target = join(packageFolder, path);
    mkdirSync(dirname(target), { recursive: true });
    writeFileSync(target, content);
  });
  process.send?.('next');
});
process.send?.('next');
