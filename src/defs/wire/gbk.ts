const decoder = new TextDecoder('gbk');
const QUESTION_MARK = 0x3f;
let gbkCodes: Map<string, number> | undefined;

/** Character to its two GBK bytes as one number. Built when first asked for: it has 24,000 entries. */
function gbkCodeTable(): Map<string, number> {
  if (gbkCodes) return gbkCodes;
  const table = new Map<string, number>();
  const pair = new Uint8Array(2);
  for (let lead = 0x81; lead <= 0xfe; lead++) {
    for (let trail = 0x40; trail <= 0xfe; trail++) {
      if (trail === 0x7f) continue;
      pair[0] = lead;
      pair[1] = trail;
      const text = decoder.decode(pair);
      if (text.length === 1 && text !== '\ufffd' && !table.has(text)) table.set(text, (lead << 8) | trail);
    }
  }
  gbkCodes = table;
  return table;
}

/** Text from GBK bytes. */
export const decodeGbk = (bytes: Uint8Array): string => (bytes.length ? decoder.decode(bytes) : '');

/**
 * Text as GBK bytes, at most `maxBytes` of them and never half a character. Characters that GBK lacks become "?".
 */
export function encodeGbk(text: string, maxBytes = Number.POSITIVE_INFINITY): Uint8Array {
  const bytes: number[] = [];
  for (const character of text) {
    const point = character.codePointAt(0) ?? 0;
    const code = point < 0x80 ? point : (gbkCodeTable().get(character) ?? QUESTION_MARK);
    const hasTwoBytes = code > 0xff;
    if (bytes.length + (hasTwoBytes ? 2 : 1) > maxBytes) break;
    if (hasTwoBytes) bytes.push(code >> 8);
    bytes.push(code & 0xff);
  }
  return Uint8Array.from(bytes);
}
