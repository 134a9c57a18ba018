import type { TClientItem } from '../../defs/records/item';
import { parseJson } from '../../engine/json';
import { getSaveData, setSaveData } from '../../res/loading/save-data';
import type { ItemInfoLine } from './info-line';

const STORAGE_KEY = 'g_ItemDesc';

/** Saves the server's descriptions of items, a line each, in place of the previous ones. */
export function dismantlingItemDescText(text: string) {
  // What follows the last line end is no whole line.
  const lines = text.split('\n').slice(0, -1);
  setSaveData(STORAGE_KEY, JSON.stringify(lines.map((line) => `${line}\n`)));
}

/** Limit for the lines of one item's description; no screen can show more. */
const MAX_LINES = 100;

/** Reads the saved descriptions, by the name before the first "=" of a line, or before "＝" where there is none. */
function parseDescriptions(saved: string | null) {
  const lines = parseJson(saved);
  const texts = new Map<string, string[]>();
  for (const line of Array.isArray(lines) ? lines : []) {
    const parts = /^([^=]*)=(.*)$/s.exec(`${line}`) ?? /^([^＝]*)＝(.*)$/s.exec(`${line}`);
    const [, name = '', text] = parts ?? [];
    if (!text) continue;
    const textsOfItem = texts.get(name.trim()) ?? [];
    if (textsOfItem.length < MAX_LINES) textsOfItem.push(text);
    texts.set(name.trim(), textsOfItem);
  }
  return texts;
}

/** Cache of the parsed descriptions, as the text is long. */
let cache = { saved: null as string | null, texts: new Map<string, string[]>() };

/** The server's descriptions of an item. */
export function itemDescs({ s }: TClientItem): Extract<ItemInfoLine, { name: 'desc' }>[] {
  const saved = getSaveData(STORAGE_KEY);
  if (saved !== cache.saved) cache = { saved, texts: parseDescriptions(saved) };
  return (cache.texts.get(s.DBName) ?? []).map((str) => ({ name: 'desc', str }));
}
