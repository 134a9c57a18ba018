/** A part of a line on a dialog page. */
export type Segment =
  | { readonly kind: 'text' | 'tag' | 'code'; readonly text: string }
  /** The parts of a tag that holds a "/". */
  | { readonly kind: 'link'; readonly parts: readonly string[] };

const COLOUR = /(FCOLOR|SCOLOR|AUTOCOLOR)=/i;

/** Puts colour groups and pictures in angle brackets, as all other tags: "{text/FCOLOR=250}" → "<text/FCOLOR=250>". */
export function GetStringA(line: string): string {
  if (!['{', '/', '}'].every((mark) => line.includes(mark))) return line;
  const signs = line.split('');
  let start = line.indexOf('{');
  let slash = 0;
  let isOpen = false;
  let isSlashed = false;
  for (const [at, sign] of signs.entries()) {
    if (sign === '{') {
      isOpen = true;
      start = at;
    } else if (sign === '/') {
      isSlashed = isOpen;
      slash = at;
    } else if (sign === '}') {
      const hasSlash = isOpen && isSlashed;
      const isTag = hasSlash ? COLOUR.test(line.slice(slash, at)) : /IMG:/i.test(line.slice(start, at));
      if (isTag) {
        signs[start] = '<';
        signs[at] = '>';
      }
      // The group stays open, because another "/" may follow with a colour.
      if (hasSlash && !isTag) continue;
      isOpen = false;
      isSlashed = false;
    }
  }
  return signs.join('');
}

/** The brackets around the tags of a line. All tags of a line have the same kind of brackets. */
export function CheckTagCMD(line: string): '<>' | '{}' | '' {
  if (line.includes('<')) return '<>';
  return line.includes('{') ? '{}' : '';
}

function readTag(text: string, isAngled: boolean): Segment {
  if (text.includes('QRCode')) return { kind: 'code', text };
  return isAngled && text.includes('/') ? { kind: 'link', parts: text.split('/') } : { kind: 'tag', text };
}

/** Cuts a line into its texts and tags. */
export function segmentsOf(source: string): Segment[] {
  const line = GetStringA(source);
  const marks = CheckTagCMD(line);
  const [open = '', close = ''] = marks;
  const segments: Segment[] = [];
  const addText = (text: string) => {
    if (text) segments.push({ kind: 'text', text });
  };
  let at = 0;
  while (marks !== '') {
    const start = line.indexOf(open, at);
    const end = line.indexOf(close, start);
    if (start < 0 || !line.includes(close, at)) break;
    addText(line.slice(at, start));
    at = start;
    if (end < 0) break;
    segments.push(readTag(line.slice(start + 1, end), marks === '<>'));
    at = end + 1;
  }
  addText(line.slice(at));
  return segments;
}
