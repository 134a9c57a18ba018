import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { TClientItem } from '../../defs/records/item';
import { measureWidth } from '../../engine/text/measure';
import { countWorn, readPiece, readPieces, suitUseItemCnt, wornPieces } from '../rules/sets';
import { type ItemInfoLine, line } from './info-line';

// ---- sets as the server's list describes them

const HEAD_COLOUR = 250;
const WORN_COLOUR = 150;
const MISSING_COLOUR = 57;

function* listedSet(set: (typeof Config.Suittextlist)[number], inspected: boolean): Generator<ItemInfoLine> {
  const { suitname, suitnum, suititem, suitdesc } = set;
  if (suitname && suitnum) {
    const { name, color } = readPiece(suitname);
    const count = suitUseItemCnt(suititem, inspected);
    yield line(`${name}(${count}/${suitnum})`, rgbCode.Get2RGB(color || HEAD_COLOUR));
  }
  const worn = wornPieces(inspected);
  for (const { name, color } of readPieces(suititem))
    yield line(name, rgbCode.Get2RGB(worn.take(name) ? color || WORN_COLOUR : MISSING_COLOUR));
  if (suitdesc) yield { name: 'desc', str: suitdesc };
}

// ---- sets as scripts describe them: sections, one with the pieces, the others with an effect each

const ACTIVE_COLOUR = 254;
/** Effects without a value. */
const POWERS = ['护身', '复活', '麻痹', '防止护身', '防止复活', '防止麻痹', '技巧', '探测', '负重'];
/** Wider pairs of effects take two lines. */
const PAIR_WIDTH = 180;
const LABEL = { size: 16 };

const namesOf = (section: string) =>
  section
    .split('~&')
    .slice(0, -1)
    .map((field) => field.split('~#')[1] ?? '');

/** The pieces of a set that an item belongs to; nothing for any other set. */
function piecesWith(sections: readonly string[], name: string): string[] | undefined {
  const pieces = namesOf(sections.find((section) => section.includes(name)) ?? '');
  return name && pieces.includes(name) ? pieces : undefined;
}

/** The unit goes by the place of the effect in the server's list. */
function unitOf(place: number) {
  if (place >= 15 && place <= 20) return '0%';
  return (place >= 24 && place <= 34) || place >= 46 ? '%' : '';
}

function effectsOf(sections: readonly string[]): string[] {
  return Config.Suitelementlist.flatMap((name, place) => {
    const [found, value = ''] = sections.find((section) => section.includes(name))?.split('~!') ?? [];
    if (found !== name) return [];
    return POWERS.includes(name) ? name : `${name}+${value}${unitOf(place)}`;
  });
}

function* effectLines(effects: readonly string[], color: string): Generator<ItemInfoLine> {
  for (let first = 0; first < effects.length; first += 2) {
    const text = effects.slice(first, first + 2).join('  ');
    yield line(text, color);
    if (first + 1 < effects.length && measureWidth(text, LABEL) > PAIR_WIDTH) yield line('', color);
  }
}

function* scriptedSet(text: string, { s }: TClientItem, inspected: boolean): Generator<ItemInfoLine> {
  const sections = text.split('~@');
  const pieces = piecesWith(sections, s.DBName);
  if (!pieces) return;
  const active = rgbCode.Get2RGB(ACTIVE_COLOUR);
  const count = countWorn(pieces, inspected);
  yield line(`套装激活条件: ${count} / ${pieces.length}`, Config.clWhite);
  const worn = wornPieces(inspected);
  const shownPieces = pieces.length === 1 ? [s.Name] : pieces;
  for (const name of shownPieces) yield worn.take(name) ? line(name, active) : { text: name };
  yield line('激活效果:', Config.clWhite);
  yield* effectLines(effectsOf(sections), count >= pieces.length ? active : Config.clGray);
}

/** Lines for the sets of an item, with the pieces worn by the player or, with `inspected`, by the inspected player. */
export function getLegTZInfo(item: TClientItem, inspected: boolean): ItemInfoLine[] {
  if (!Config.SuitTextOpen) return Config.Allsuitlist.flatMap((text) => [...scriptedSet(text, item, inspected)]);
  const isPiece = (pieces: string) => readPieces(pieces).some(({ name }) => name === item.s.DBName);
  const sets = Config.Suittextlist.filter(({ suitname, suititem }) => !suitname || isPiece(suititem));
  return sets.flatMap((set) => [...listedSet(set, inspected)]);
}
