import type { TextRun } from '../engine/text/rich-text';

type TextStyle = Omit<TextRun, 'text' | 'tap' | 'image'>;

const TAG_PATTERN = /<(\/?)(color|size|outline|br|[biu])\b([^<>]*)>/gi;

/** Greatest depth of nested tags. Deeper ones have no effect. */
const MAX_TAG_DEPTH = 12;

/** What an opening tag changes in the text after it. */
function readTagStyle(tag: string, attributes: string): TextStyle {
  const value = /^\s*=\s*["']?([^\s"'/]+)/.exec(attributes)?.[1] ?? '';
  const readAttribute = (name: string) => new RegExp(`\\b${name}\\s*=\\s*["']?([^\\s"'/]+)`, 'i').exec(attributes)?.[1];
  switch (tag) {
    case 'color':
      return value ? { color: value } : {};
    case 'size':
      return Number(value) > 0 ? { size: Math.min(Number(value), 100) } : {};
    case 'outline':
      return {
        outline: {
          color: readAttribute('color') ?? '#000000',
          width: Math.min(Number(readAttribute('width')) || 1, 10),
        },
      };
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
export function parseLabelMarkup(text: string): TextRun[] {
  const runs: TextRun[] = [];
  const openTags: { tag: string; style: TextStyle }[] = [];
  const addRun = (runText: string) => {
    if (!runText) return;
    const run = { text: runText };
    for (const { style } of openTags) Object.assign(run, style);
    runs.push(run);
  };
  let textStart = 0;
  for (const match of text.matchAll(TAG_PATTERN)) {
    const [wholeTag, slash, name = '', attributes = ''] = match;
    const tag = name.toLowerCase();
    addRun(text.slice(textStart, match.index));
    textStart = match.index + wholeTag.length;
    if (tag === 'br') addRun('\n');
    else if (slash) {
      const openIndex = openTags.findLastIndex((openTag) => openTag.tag === tag);
      if (openIndex >= 0) openTags.splice(openIndex, 1);
    } else if (openTags.length < MAX_TAG_DEPTH) openTags.push({ tag, style: readTagStyle(tag, attributes) });
  }
  addRun(text.slice(textStart));
  return runs;
}
