import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** Finds the imports of a module, without those of types alone: they can't change what it draws. */
const importPattern = /^(?:import|export)\b(?! type\b)(?:[^'"=(]*\bfrom)? *['"]([^'"]+)['"]/gm;

/** A hash that changes with a module, with everything that it imports, and with the versions of its packages. */
export const hashSources = (modulePath: string, packageVersions: Readonly<Record<string, string>>): string => {
  const hash = createHash('sha256');
  const visited = new Set<string>();
  const pending = [modulePath];
  for (let path = pending.pop(); path; path = pending.pop()) {
    if (visited.has(path)) continue;
    visited.add(path);
    const text = readFileSync(path, 'utf8');
    hash.update(text).update('\0');
    for (const [, importName = ''] of text.matchAll(importPattern)) {
      if (!importName.startsWith('.')) hash.update(packageVersions[importName] ?? '');
      else {
        const importPath = join(dirname(path), importName);
        pending.push([`${importPath}.ts`, join(importPath, 'index.ts')].find(existsSync) ?? importPath);
      }
    }
  }
  return hash.digest('hex').slice(0, 16);
};
