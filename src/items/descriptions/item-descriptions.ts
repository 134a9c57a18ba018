import type { TClientItem } from '../../defs/records/item';
import { parseJson } from '../../engine/json';
import { getSaveData, setSaveData } from '../../res/loading/save-data';
import type { ItemInfoLine } from './info-line';

const KEY = 'g_ItemDesc';

/** Keeps the server's descriptions of items, a line each, in the place of the former ones. */
export function dismantlingItemDescText(text: string) {
  // What follows the last line end is no whole line.
  const lines = text.split('\n').slice(0, -1);
  setSaveData(KEY, JSON.stringify(lines.map((line) => `${line}\n`)));
}

/** Limit for the lines of one item's description; no screen can show more. */
const MOST_LINES = 100;

/** Texts by the name before the first "=" of a line, or before "＝" where there is none. */
function read(stored: string | null) {
  const lines = parseJson(stored);
  const texts = new Map<string, string[]>();
  for (const line of Array.isArray(lines) ? lines : []) {
    const parts = /^([^=]*)=(.*)$/s.exec(`${line}`) ?? /^([^＝]*)＝(.*)$/s.exec(`${line}`);
    const [, name = '', text] = parts ?? [];
    if (!text) continue;
    const known = texts.get(name.trim()) ?? [];
    if (known.length < MOST_LINES) known.push(text);
    texts.set(name.trim(), known);
  }
  return texts;
}

/** Cache of the parsed descriptions, as the text is long. */
let cache = { stored: null as string | null, texts: new Map<string, string[]>() };

/** The server's descriptions of an item. */
export function itemDescs({ s }: TClientItem): Extract<ItemInfoLine, { name: 'desc' }>[] {
  const stored = getSaveData(KEY);
  if (stored !== cache.stored) cache = { stored, texts: read(stored) };
  return (cache.texts.get(s.DBName) ?? []).map((str) => ({ name: 'desc', str }));
}
