// Checks the code and runs the tests. `npm test -- unit` runs only the unit tests, and
// `npm test -- tests/unit/guild` only the tests of one folder or file.
import { spawn } from 'node:child_process';
import { needChromium } from './chromium';

const checks = {
  types: 'tsc --noEmit',
  'format and lint': 'biome ci --colors=off --error-on-warnings .',
  'folder directions': 'depcruise src sandbox --config .dependency-cruiser.cjs --output-type err',
  'unused code': 'knip',
};

/** Runs a command. A quiet one prints nothing: its output is in the result. */
const run = (command: string, { isQuiet }: { isQuiet: boolean }) =>
  new Promise<{ hasPassed: boolean; output: string }>((resolve) => {
    const child = spawn(command, {
      shell: true,
      stdio: isQuiet ? ['ignore', 'pipe', 'pipe'] : 'inherit',
    });
    let output = '';
    for (const stream of [child.stdout, child.stderr])
      stream?.on('data', (data) => {
        output += data;
      });
    child.on('close', (code) => resolve({ hasPassed: code === 0, output }));
  });

const chosen = process.argv.slice(2).join(' ');
const isProject = /^(unit|browser)\b/.test(chosen);
let haveChecksPassed = true;

if (!chosen) {
  const results = await Promise.all(
    Object.entries(checks).map(async ([name, command]) => ({ name, ...(await run(command, { isQuiet: true })) })),
  );
  for (const { name, hasPassed, output } of results) {
    console.log(`${hasPassed ? '✓' : '✗'} ${name}`);
    if (!hasPassed) console.log(output);
  }
  haveChecksPassed = results.every(({ hasPassed }) => hasPassed);
}

if (!chosen.includes('unit')) needChromium();
const tests = await run(`vitest run ${isProject ? '--project ' : ''}${chosen}`, { isQuiet: false });
process.exit(haveChecksPassed && tests.hasPassed ? 0 : 1);
