import type { Run } from '../engine/text/rich-text';

type Look = Omit<Run, 'text' | 'tap' | 'image'>;

const TAG = /<(\/?)(color|size|outline|br|[biu])\b([^<>]*)>/gi;

/** Greatest depth of nested tags. Deeper ones have no effect. */
const DEEPEST = 12;

/** How an opening tag changes the look of the text after it. */
function lookOf(tag: string, attributes: string): Look {
  const value = /^\s*=\s*["']?([^\s"'/]+)/.exec(attributes)?.[1] ?? '';
  const named = (name: string) => new RegExp(`\\b${name}\\s*=\\s*["']?([^\\s"'/]+)`, 'i').exec(attributes)?.[1];
  switch (tag) {
    case 'color':
      return value ? { color: value } : {};
    case 'size':
      return Number(value) > 0 ? { size: Math.min(Number(value), 100) } : {};
    case 'outline':
      return { outline: { color: named('color') ?? '#000000', width: Math.min(Number(named('width')) || 1, 10) } };
    case 'b':
      return { bold: true };
    case 'i':
      return { italic: true };
    default:
      return { underline: true };
  }
}

/**
 * Texts for a rich-text label: `<color=#ff0000>`, `<size=20>`, `<outline color=#000000 width=2>`, `<b>`, `<i>`, `<u>`,
 * each up to its closing tag, and `<br/>`. Whatever else stands in angle brackets is plain text.
 */
export function readLabelMarkup(text: string): Run[] {
  const runs: Run[] = [];
  const open: { tag: string; look: Look }[] = [];
  const add = (piece: string) => {
    if (!piece) return;
    const run = { text: piece };
    for (const { look } of open) Object.assign(run, look);
    runs.push(run);
  };
  let at = 0;
  for (const match of text.matchAll(TAG)) {
    const [whole, slash, name = '', attributes = ''] = match;
    const tag = name.toLowerCase();
    add(text.slice(at, match.index));
    at = match.index + whole.length;
    if (tag === 'br') add('\n');
    else if (slash) {
      const last = open.findLastIndex((one) => one.tag === tag);
      if (last >= 0) open.splice(last, 1);
    } else if (open.length < DEEPEST) open.push({ tag, look: lookOf(tag, attributes) });
  }
  add(text.slice(at));
  return runs;
}
