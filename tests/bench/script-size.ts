import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'vite';

type Built = Awaited<ReturnType<typeof build>>;

/** Size of the first script, with all scripts that it imports before it can start. */
export function firstScript(built: Built): number {
  const [made] = [built].flat();
  if (!made || !('output' in made)) throw new Error('nothing was built');
  const chunks = made.output.filter((file) => file.type === 'chunk');
  const needed = new Set(chunks.filter((chunk) => chunk.isEntry).map((chunk) => chunk.fileName));
  // The loop also reaches names that are added to the set meanwhile.
  for (const name of needed)
    for (const other of chunks.find((chunk) => chunk.fileName === name)?.imports ?? []) needed.add(other);
  return chunks.filter((chunk) => needed.has(chunk.fileName)).reduce((sum, chunk) => sum + chunk.code.length, 0);
}

/** The parts of the drawing library that the client imports, and nothing else. */
export function buildLibrary(): Promise<Built> {
  const folder = 'src/engine';
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
  const names = files.flatMap((file) => {
    const [, list = ''] = /^import \{([^}]*)\} from 'pixi\.js'/m.exec(readFileSync(join(folder, file), 'utf8')) ?? [];
    return list.split(',').flatMap((one) => /^\s*(?!type )(\w+)/.exec(one)?.[1] ?? []);
  });
  const id = join(process.cwd(), 'drawing-library.js');
  return build({
    logLevel: 'error',
    build: { write: false, rolldownOptions: { input: id, preserveEntrySignatures: 'strict' } },
    plugins: [
      {
        name: 'drawing-library',
        resolveId: (asked) => (asked === id ? id : null),
        load: (asked) => (asked === id ? `export { ${[...new Set(names)].join(', ')} } from 'pixi.js';` : null),
      },
    ],
  });
}
