import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** Finds the imports of a module, without those of types alone: they can't change what it draws. */
const imports = /^(?:import|export)\b(?! type\b)(?:[^'"=(]*\bfrom)? *['"]([^'"]+)['"]/gm;

/** A hash that changes with a module, with everything that it imports, and with the versions of its packages. */
export const stampOf = (module: string, versions: Readonly<Record<string, string>>): string => {
  const hash = createHash('sha256');
  const seen = new Set<string>();
  const unread = [module];
  for (let path = unread.pop(); path; path = unread.pop()) {
    if (seen.has(path)) continue;
    seen.add(path);
    const text = readFileSync(path, 'utf8');
    hash.update(text).update('\0');
    for (const [, name = ''] of text.matchAll(imports)) {
      if (!name.startsWith('.')) hash.update(versions[name] ?? '');
      else {
        const file = join(dirname(path), name);
        unread.push([`${file}.ts`, join(file, 'index.ts')].find(existsSync) ?? file);
      }
    }
  }
  return hash.digest('hex').slice(0, 16);
};
