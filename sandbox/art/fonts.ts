import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { fontFiles } from './kit/fonts';

/**
 * Makes one of the client's fonts once and gives its path: it takes seconds and changes only with the font's package.
 * It holds the characters of GB2312, a tenth of the whole file.
 */
export const ensureFont = async (folder: string, kind: keyof typeof fontFiles) => {
  const original = readFileSync(fontFiles[kind]);
  const characters = commonCharacters();
  const sum = createHash('sha256').update(original).update(characters).digest('hex').slice(0, 16);
  const path = join(folder, `${kind}-${sum}.woff2`);
  if (!existsSync(path)) {
    const font = await subsetFont(original, characters, { targetFormat: 'woff2' });
    mkdirSync(folder, { recursive: true });
    writeFileSync(path, font);
  }
  return path;
};

/** ASCII and all of GB2312: its signs, Greek and Cyrillic letters, and 6,763 Chinese characters. */
const commonCharacters = () => {
  const codes: number[] = [];
  for (let high = 0xa1; high <= 0xf7; high++) for (let low = 0xa1; low <= 0xfe; low++) codes.push(high, low);
  const known = new TextDecoder('gbk').decode(Uint8Array.from(codes)).replace(/[\ufffd\ue000-\uf8ff]/g, '');
  const ascii = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('');
  return `${ascii}${known}·•…—–“”‘’€£¥×÷°`;
};
