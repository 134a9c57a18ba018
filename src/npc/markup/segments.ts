/** A part of a line on a dialog page. */
export type Segment =
  | { readonly kind: 'text' | 'tag' | 'code'; readonly text: string }
  /** The parts of a tag that holds a "/". */
  | { readonly kind: 'link'; readonly parts: readonly string[] };

const COLOUR_GROUP = /(FCOLOR|SCOLOR|AUTOCOLOR)=/i;

/** Puts colour groups and pictures in angle brackets, as all other tags: "{text/FCOLOR=250}" → "<text/FCOLOR=250>". */
export function GetStringA(line: string): string {
  if (!['{', '/', '}'].every((mark) => line.includes(mark))) return line;
  const characters = line.split('');
  let start = line.indexOf('{');
  let slash = 0;
  let isOpen = false;
  let isSlashed = false;
  for (const [index, character] of characters.entries()) {
    if (character === '{') {
      isOpen = true;
      start = index;
    } else if (character === '/') {
      isSlashed = isOpen;
      slash = index;
    } else if (character === '}') {
      const hasSlash = isOpen && isSlashed;
      const isTag = hasSlash ? COLOUR_GROUP.test(line.slice(slash, index)) : /IMG:/i.test(line.slice(start, index));
      if (isTag) {
        characters[start] = '<';
        characters[index] = '>';
      }
      // The group stays open, because another "/" may follow with a colour.
      if (hasSlash && !isTag) continue;
      isOpen = false;
      isSlashed = false;
    }
  }
  return characters.join('');
}

/** The brackets around the tags of a line. All tags of a line have the same kind of brackets. */
export function CheckTagCMD(line: string): '<>' | '{}' | '' {
  if (line.includes('<')) return '<>';
  return line.includes('{') ? '{}' : '';
}

/**
 * Reads the text between two brackets. A "/" in angle brackets separates the parts of a link, for example its text and
 * its command.
 */
function parseTag(text: string, canBeLink: boolean): Segment {
  if (text.includes('QRCode')) return { kind: 'code', text };
  return canBeLink && text.includes('/') ? { kind: 'link', parts: text.split('/') } : { kind: 'tag', text };
}

/** Cuts a line into its texts and tags. */
export function splitLine(rawLine: string): Segment[] {
  // Colours and pictures may stand in braces, even if all other tags of the line have angle brackets.
  const line = GetStringA(rawLine);
  const brackets = CheckTagCMD(line);
  const [open = '', close = ''] = brackets;
  const canBeLink = brackets === '<>';
  const segments: Segment[] = [];
  const addText = (text: string) => {
    if (text) segments.push({ kind: 'text', text });
  };
  let position = 0;
  while (brackets !== '') {
    const start = line.indexOf(open, position);
    const end = line.indexOf(close, start);
    if (start < 0 || !line.includes(close, position)) break;
    addText(line.slice(position, start));
    position = start;
    if (end < 0) break;
    segments.push(parseTag(line.slice(start + 1, end), canBeLink));
    position = end + 1;
  }
  addText(line.slice(position));
  return segments;
}
