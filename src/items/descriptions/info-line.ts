import type { TClientItem, TUserItemAdd } from '../../defs/records/item';
import { DURA_PER_POINT, getDuraStr } from '../rules/durability';

/** A line of text, in the window's colour unless it has its own. */
export interface InfoText {
  readonly text: string;
  readonly color?: string;
}

/** One line on the card of an item. Texts are shown as they stand, except for descriptions. */
export type ItemInfoLine =
  | InfoText
  /** A row of signs for upgrades: "★" stands for ten, "●" for one. */
  | { readonly stars: string }
  /** A description from the server, with marks for colours and animations. */
  | { readonly name: 'desc'; readonly str: string }
  /** Attributes that the server gave to this very item. */
  | { readonly name: 'custom'; readonly obj: TUserItemAdd };

export const WHITE = '#ffffff';
export const GREEN = '#00ff00';
export const RED = '#ff0000';

export const textLine = (text: string, color = WHITE): InfoText => ({ text, color });

/** The value that an upgrade has added, as a suffix for the line; empty without an upgrade. */
const getColorString = (value: number) => (value === 0 ? '' : `(+${value})`);
const getColor = (value: number) => (value > 0 ? GREEN : WHITE);

/** A line that is green if the attribute was upgraded. `upgradeIndex` is the attribute's index in `btValue`. */
export const upgradeColourLine = ({ s }: TClientItem, text: string, upgradeIndex: number) =>
  textLine(text, getColor(s.btValue[upgradeIndex] ?? 0));

/** Like `upgradeColourLine`, with the upgrade's value behind the text. */
export const upgradeValueLine = (item: TClientItem, text: string, upgradeIndex: number) =>
  upgradeColourLine(item, text + getColorString(item.s.btValue[upgradeIndex] ?? 0), upgradeIndex);

/** The fields for the least and greatest value of an attribute, by the label of its line. */
export const RANGE_FIELDS = {
  防御: ['AC', 'MaxAC'],
  魔防: ['MAC', 'MaxMAC'],
  攻击: ['DC', 'MaxDC'],
  魔法: ['MC', 'MaxMC'],
  道术: ['SC', 'MaxSC'],
} as const;
export type RangeLabel = keyof typeof RANGE_FIELDS;

export function rangeText({ s }: TClientItem, label: RangeLabel) {
  const [minField, maxField] = RANGE_FIELDS[label];
  return `${label}: ${s[minField]}-${s[maxField]}`;
}

/** Lines for the ranges that aren't 0-0, each with its upgrade. `upgradeIndexes` are the indexes in `btValue`. */
export function* rangeLines(item: TClientItem, upgradeIndexes: Partial<Record<RangeLabel, number>>) {
  for (const [label, upgradeIndex] of Object.entries(upgradeIndexes) as [RangeLabel, number][]) {
    const [minField, maxField] = RANGE_FIELDS[label];
    const hasRange = item.s[minField] !== 0 || item.s[maxField] !== 0;
    if (hasRange) yield upgradeValueLine(item, rangeText(item, label), upgradeIndex);
  }
}

/** Where `btValue` holds the upgrades of clothes, jewellery and titles. */
export const DEFENCE_UPGRADES = { 防御: 0, 魔防: 1 };
export const ATTACK_UPGRADES = { 攻击: 2, 魔法: 3, 道术: 4 };

export const weightLine = ({ s }: TClientItem) => textLine(`重量: ${s.Weight}`);

export const duraText = ({ Dura, DuraMax }: TClientItem, divisor: number) => getDuraStr(Dura, DuraMax, divisor);

/** An item with less `Dura` is about to break. */
const LOW_DURA = 3000;

/** The durability of an item; red when it is about to break. */
export const duraLine = (item: TClientItem) =>
  textLine(`持久: ${duraText(item, DURA_PER_POINT)}`, item.Dura < LOW_DURA ? RED : WHITE);
