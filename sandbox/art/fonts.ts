import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { fontFiles } from './kit/fonts';
import { retryWhileLocked } from './retry-while-locked';

/**
 * Returns the path of one of the client's fonts. The font is made only once, as that takes seconds and the result only
 * changes with the font's package. It holds little more than GB2312, which makes it a tenth of the original file.
 */
export const ensureFont = async (folder: string, kind: keyof typeof fontFiles) => {
  const original = readFileSync(fontFiles[kind]);
  const characters = listFontCharacters(lastLeadBytes[kind]);
  const hash = createHash('sha256').update(original).update(characters).digest('hex').slice(0, 16);
  const path = join(folder, `${kind}-${hash}.woff2`);
  if (!existsSync(path)) {
    const font = await subsetFont(original, characters, { targetFormat: 'woff2' });
    mkdirSync(folder, { recursive: true });
    // Written under another name first, so that `path` is never a half-written font when a run is stopped.
    const unfinished = `${path}-${process.pid}`;
    writeFileSync(unfinished, font);
    await retryWhileLocked(() => renameSync(unfinished, path));
  }
  return path;
};

/**
 * Lead byte of the last row of GB2312 in each font. `serif`, for titles, has the 3,755 common characters, `sans` also
 * the rare ones.
 */
const lastLeadBytes: Record<keyof typeof fontFiles, number> = { sans: 0xf7, serif: 0xd7 };

const SIGNS_MISSING_IN_GB2312 = '•–€£¥';

/** Rare characters of titles: of the game's name, and of generals. */
const RARE_TITLE_CHARACTERS = '岚叟鸢绡';

/**
 * ASCII, GB2312 up to the row of `lastLeadByte` (signs, Greek and Cyrillic letters, then Chinese characters), and what
 * is missing there.
 */
const listFontCharacters = (lastLeadByte: number) => {
  const gbkBytes: number[] = [];
  for (let lead = 0xa1; lead <= lastLeadByte; lead++)
    for (let trail = 0xa1; trail <= 0xfe; trail++) gbkBytes.push(lead, trail);
  const decoded = new TextDecoder('gbk').decode(Uint8Array.from(gbkBytes));
  // Codes without a character become U+FFFD or one of the private characters.
  const characters = decoded.replace(/[\ufffd\ue000-\uf8ff]/g, '');
  const ascii = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('');
  return ascii + characters + SIGNS_MISSING_IN_GB2312 + RARE_TITLE_CHARACTERS;
};
