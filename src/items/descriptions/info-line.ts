import type { TClientItem, TUserItemAdd } from '../../defs/records/item';
import { getDuraStr } from '../rules/durability';

/** A line of text, in the window's colour unless it has its own. */
export interface InfoText {
  readonly text: string;
  readonly color?: string;
}

/** One element of what the item window tells of an item. Texts are shown as they stand, except for descriptions. */
export type ItemInfoLine =
  | InfoText
  /** A row of signs for upgrades: "★" stands for ten, "●" for one. */
  | { readonly stars: string }
  /** A description from the server, with marks for colours and animations. */
  | { readonly name: 'desc'; readonly str: string }
  | { readonly name: 'custom'; readonly obj: TUserItemAdd };

export const WHITE = '#ffffff';
export const GREEN = '#00ff00';
export const RED = '#ff0000';

export const line = (text: string, color = WHITE): InfoText => ({ text, color });

/** The value that an upgrade has added, as a suffix for the line; empty without an upgrade. */
const getColorString = (value: number) => (value === 0 ? '' : `(+${value})`);
const getColor = (value: number) => (value > 0 ? GREEN : WHITE);

/** Green when the byte of `btValue` tells of an upgrade. */
export const coloured = ({ s }: TClientItem, text: string, byte: number) => line(text, getColor(s.btValue[byte] ?? 0));

/** Like `coloured`, with the upgrade's value behind the text. */
export const marked = (item: TClientItem, text: string, byte: number) =>
  coloured(item, text + getColorString(item.s.btValue[byte] ?? 0), byte);

/** The fields for the least and greatest value of an attribute, by the label of its line. */
export const ranges = {
  防御: ['AC', 'MaxAC'],
  魔防: ['MAC', 'MaxMAC'],
  攻击: ['DC', 'MaxDC'],
  魔法: ['MC', 'MaxMC'],
  道术: ['SC', 'MaxSC'],
} as const;
export type Range = keyof typeof ranges;

export function rangeText({ s }: TClientItem, name: Range) {
  const [least, most] = ranges[name];
  return `${name}: ${s[least]}-${s[most]}`;
}

/** Lines for the ranges that aren't 0-0, each with the upgrade from its byte of `btValue`. */
export function* rangeLines(item: TClientItem, bytes: Partial<Record<Range, number>>) {
  for (const [name, byte] of Object.entries(bytes) as [Range, number][]) {
    const [least, most] = ranges[name];
    if (item.s[least] !== 0 || item.s[most] !== 0) yield marked(item, rangeText(item, name), byte);
  }
}

export const weightLine = ({ s }: TClientItem) => line(`重量: ${s.Weight}`);

export const duraText = ({ Dura, DuraMax }: TClientItem, divisor: number) => getDuraStr(Dura, DuraMax, divisor);

/** Red when the item is about to break. */
export const duraLine = (item: TClientItem) => line(`持久: ${duraText(item, 1000)}`, item.Dura < 3000 ? RED : WHITE);
