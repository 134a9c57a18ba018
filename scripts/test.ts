// Checks the code and runs the tests. `npm test -- unit` runs only the unit tests, and
// `npm test -- tests/unit/guild` only the tests of one folder or file.
import { spawn } from 'node:child_process';
import { ensureChromium } from './chromium';

const checkCommands = {
  types: 'tsc --noEmit',
  'format and lint': 'biome ci --colors=off --error-on-warnings .',
  'folder directions': 'depcruise src sandbox --config .dependency-cruiser.cjs --output-type err',
  'unused code': 'knip',
};

/** Runs a command. A quiet one prints nothing: its output is in the result. */
const runCommand = (command: string, { isQuiet }: { isQuiet: boolean }) =>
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

const testFilter = process.argv.slice(2).join(' ');
const isProjectName = /^(unit|browser)\b/.test(testFilter);
let haveChecksPassed = true;

if (!testFilter) {
  const results = await Promise.all(
    Object.entries(checkCommands).map(async ([name, command]) => ({
      name,
      ...(await runCommand(command, { isQuiet: true })),
    })),
  );
  for (const { name, hasPassed, output } of results) {
    console.log(`${hasPassed ? '✓' : '✗'} ${name}`);
    if (!hasPassed) console.log(output);
  }
  haveChecksPassed = results.every(({ hasPassed }) => hasPassed);
}

if (!testFilter.includes('unit')) ensureChromium();
const tests = await runCommand(`vitest run ${isProjectName ? '--project ' : ''}${testFilter}`, { isQuiet: false });
process.exit(haveChecksPassed && tests.hasPassed ? 0 : 1);
