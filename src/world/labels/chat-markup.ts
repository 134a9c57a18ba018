import type { Run } from '../../engine/rich-text';
import { resourcesMgr } from '../../res/resources-mgr';

/** The picture of a chat face by its key. */
export function faceOf(name: string) {
  const faces = resourcesMgr.getRes('ChatWin/emoji.plist');
  return faces ? faces.getSpriteFrame(name) : null;
}

/** Codes with a word between them and their second half, and how long that word may be. */
const LONGEST = new Map([
  ['f', 10],
  ['c', 6],
  ['i', 20],
  ['p', 16],
]);
const FACE_SIZE = 21;

/** The word of a paired code that begins at `at`, or null when its second half is missing. */
function wordOf(text: string, at: number, code: string) {
  const end = text.indexOf(`\\${code}`, at);
  if (end < 0 || end - at > (LONGEST.get(code) ?? 0)) return null;
  const word = text.slice(at, end);
  return code === 'c' && !/^([0-9a-f]{3}|[0-9a-f]{6})$/i.test(word) ? null : word;
}

/**
 * The runs of a chat text: `\cff0000\c` colours what follows, `\b` and `\u` make it bold or underlined, `\0` plain
 * again; `\iAtlas/emoji/name\i` is a face. `faceOf` finds its picture. What is no code is shown as it is.
 */
export function readChatMarkup(text: string, faceOf: (name: string) => Run['image'] | null): Run[] {
  const runs: Run[] = [];
  let look: Run = {};
  let from = 0;
  const endRun = (at: number) => {
    if (at > from) runs.push({ ...look, text: text.slice(from, at) });
  };
  for (let at = text.indexOf('\\'); at >= 0 && at < text.length; at = text.indexOf('\\', at)) {
    const code = text[at + 1] ?? '';
    const isPaired = LONGEST.has(code);
    const word = isPaired ? wordOf(text, at + 2, code) : null;
    if (isPaired ? word === null : !code || !'ntbdu0'.includes(code)) {
      at += 1;
      continue;
    }
    endRun(at);
    if (code === 'n') runs.push({ text: '\n' });
    else if (code === 't') runs.push({ text: '\u3000' });
    else if (code === 'b') look = { ...look, bold: true };
    else if (code === 'u') look = { ...look, underline: true };
    else if (code === '0') look = {};
    else if (code === 'c') look = { ...look, color: `#${word}` };
    else if (code === 'i') {
      const image = word?.startsWith('Atlas') ? faceOf(word.slice(word.lastIndexOf('/') + 1)) : null;
      if (image) runs.push({ image, width: FACE_SIZE, height: FACE_SIZE });
    }
    at += word === null ? 2 : word.length + 4;
    from = at;
  }
  endRun(text.length);
  return runs;
}
