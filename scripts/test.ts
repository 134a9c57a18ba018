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

const run = (command: string, quiet: boolean) =>
  new Promise<{ ok: boolean; said: string }>((resolve) => {
    const child = spawn(command, {
      shell: true,
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit',
    });
    let said = '';
    for (const stream of [child.stdout, child.stderr]) stream?.on('data', (data) => (said += data));
    child.on('close', (code) => resolve({ ok: code === 0, said }));
  });

const chosen = process.argv.slice(2).join(' ');
const isProject = /^(unit|browser)\b/.test(chosen);
let ok = true;

if (!chosen) {
  const results = await Promise.all(
    Object.entries(checks).map(async ([name, command]) => ({ name, ...(await run(command, true)) })),
  );
  for (const { name, ok: fine, said } of results) {
    console.log(`${fine ? '✓' : '✗'} ${name}`);
    if (!fine) console.log(said);
    ok &&= fine;
  }
}

if (!chosen.includes('unit')) needChromium();
const tests = await run(`vitest run ${isProject ? '--project ' : ''}${chosen}`, false);
process.exit(ok && tests.ok ? 0 : 1);
