import fs, { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ensureFont } from '../../../sandbox/art/fonts';
import { hashSources } from '../../../sandbox/art/sources';
import { startSandbox } from '../../../sandbox/main';

vi.mock('subset-font', () => ({ default: async () => Buffer.from('letters') }));

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'package-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

test('a file that the browser has is not sent again until it changes', async () => {
  const file = join(folder, 'a.txt');
  writeFileSync(file, 'one');
  const sandbox = await startSandbox({ port: 'any', resources: folder, isClockStopped: true });
  try {
    const ask = (tag = '') => fetch(`${sandbox.url}a.txt`, { headers: { 'If-None-Match': tag } });
    const first = await ask();
    expect(await first.text()).toBe('one');
    const tag = first.headers.get('ETag') ?? '';
    expect((await ask(tag)).status).toBe(304);
    writeFileSync(file, 'other');
    expect(await (await ask(tag)).text()).toBe('other');
  } finally {
    await sandbox.close();
  }
});

test('artwork is drawn again only if its module, an import of it or a package has changed', () => {
  const write = (name: string, text: string) => writeFileSync(join(folder, name), text);
  write('top.ts', "import { a } from './middle';\nimport {\n  x,\n} from 'paint';\n");
  write('middle.ts', "export * from './low';\n");
  write('low.ts', '1');
  write('apart.ts', '1');
  const stamp = (version = '1') => hashSources(join(folder, 'top.ts'), { paint: version });
  const before = stamp();
  write('apart.ts', '2');
  expect(stamp()).toBe(before);
  expect(stamp('2')).not.toBe(before);
  write('low.ts', '2');
  expect(stamp()).not.toBe(before);
});

test('renaming a new file is tried again while a virus scanner locks it', async () => {
  const busy = () => {
    throw new Error('EPERM');
  };
  const rename = vi.spyOn(fs, 'renameSync').mockImplementationOnce(busy).mockImplementationOnce(busy);
  syncBuiltinESMExports();
  const font = await ensureFont(folder, 'serif').finally(() => rename.mockRestore());
  syncBuiltinESMExports();
  expect(readFileSync(font, 'utf8')).toBe('letters');
});
