import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { fontFiles } from './kit/fonts';
import { whenFree } from './when-free';

/**
 * Makes one of the client's fonts once and gives its path: it takes seconds and changes only with the font's package.
 * It holds characters of GB2312, a tenth of the whole file.
 */
export const ensureFont = async (folder: string, kind: keyof typeof fontFiles) => {
  const original = readFileSync(fontFiles[kind]);
  const characters = commonCharacters(rows[kind]);
  const sum = createHash('sha256').update(original).update(characters).digest('hex').slice(0, 16);
  const path = join(folder, `${kind}-${sum}.woff2`);
  if (!existsSync(path)) {
    const font = await subsetFont(original, characters, { targetFormat: 'woff2' });
    mkdirSync(folder, { recursive: true });
    // A run that is stopped here leaves no half of it under the name.
    const made = `${path}-${process.pid}`;
    writeFileSync(made, font);
    await whenFree(() => renameSync(made, path));
  }
  return path;
};

/** Last row of GB2312 in each font. Titles keep to the 3,755 common characters; the other font has the rare ones. */
const rows: Record<keyof typeof fontFiles, number> = { sans: 0xf7, serif: 0xd7 };

/** ASCII and GB2312 up to a row: its signs, Greek and Cyrillic letters, and its Chinese characters. */
const commonCharacters = (last: number) => {
  const codes: number[] = [];
  for (let high = 0xa1; high <= last; high++) for (let low = 0xa1; low <= 0xfe; low++) codes.push(high, low);
  const known = new TextDecoder('gbk').decode(Uint8Array.from(codes)).replace(/[\ufffd\ue000-\uf8ff]/g, '');
  const ascii = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('');
  return `${ascii}${known}·•…—–“”‘’€£¥×÷°`;
};
