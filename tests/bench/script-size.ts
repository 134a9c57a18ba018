import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'vite';

type BuildResult = Awaited<ReturnType<typeof build>>;

/** Size of the first script, with all scripts that it imports before it can start. */
export function firstScriptSize(buildResult: BuildResult): number {
  const [bundle] = [buildResult].flat();
  if (!bundle || !('output' in bundle)) throw new Error('nothing was built');
  const chunks = bundle.output.filter((file) => file.type === 'chunk');
  const neededFileNames = new Set(chunks.filter((chunk) => chunk.isEntry).map((chunk) => chunk.fileName));
  // The loop also reaches names that are added to the set meanwhile.
  for (const name of neededFileNames)
    for (const importedFileName of chunks.find((chunk) => chunk.fileName === name)?.imports ?? [])
      neededFileNames.add(importedFileName);
  return chunks
    .filter((chunk) => neededFileNames.has(chunk.fileName))
    .reduce((sum, chunk) => sum + chunk.code.length, 0);
}

/** The parts of the drawing library that the client imports, and nothing else. */
export function buildDrawingLibrary(): Promise<BuildResult> {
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
