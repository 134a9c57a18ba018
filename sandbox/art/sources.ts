import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** Finds the imports of a module, without those of types alone: they can't change what it draws. */
const imports = /^(?:import|export)\b(?! type\b)(?:[^'"=(]*\bfrom)? *['"]([^'"]+)['"]/gm;

/** A hash that changes with a module, with everything that it imports, and with the versions of its packages. */
export const stampOf = (module: string, versions: Readonly<Record<string, string>>): string => {
  const sum = createHash('sha256');
  const seen = new Set<string>();
  const open = [module];
  for (let path = open.pop(); path; path = open.pop()) {
    if (seen.has(path)) continue;
    seen.add(path);
    const text = readFileSync(path, 'utf8');
    sum.update(text).update('\0');
    for (const [, name = ''] of text.matchAll(imports)) {
      if (!name.startsWith('.')) sum.update(versions[name] ?? '');
      else {
        const file = join(dirname(path), name);
        open.push([`${file}.ts`, join(file, 'index.ts')].find(existsSync) ?? file);
      }
    }
  }
  return sum.digest('hex').slice(0, 16);
};
