import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { TClientItem } from '../../defs/records/item';
import { measureWidth } from '../../engine/text/measure';
import { countWornPieces, createPieceMatcher, parsePiece, parsePieces, suitUseItemCnt } from '../rules/sets';
import { type ItemInfoLine, textLine } from './info-line';

// ---- sets as the server's list describes them

/** Indexes in the palette. */
const NAME_COLOUR = 250;
const WORN_COLOUR = 150;
const MISSING_COLOUR = 57;

/** Lines for a set of equipment: its name and its pieces. Those that are worn have another colour. */
function* listedSetLines(set: (typeof Config.Suittextlist)[number], isInspected: boolean): Generator<ItemInfoLine> {
  const { suitname, suitnum, suititem, suitdesc } = set;
  if (suitname && suitnum) {
    const { name, color } = parsePiece(suitname);
    const wornCount = suitUseItemCnt(suititem, isInspected);
    yield textLine(`${name}(${wornCount}/${suitnum})`, rgbCode.Get2RGB(color || NAME_COLOUR));
  }
  const pieceMatcher = createPieceMatcher(isInspected);
  for (const { name, color } of parsePieces(suititem))
    yield textLine(name, rgbCode.Get2RGB(pieceMatcher.match(name) ? color || WORN_COLOUR : MISSING_COLOUR));
  if (suitdesc) yield { name: 'desc', str: suitdesc };
}

// ---- sets as scripts describe them: sections, one with the pieces, the others with an effect each

const ACTIVE_COLOUR = 254;
/** Effects without a value. */
const VALUELESS_EFFECTS = ['护身', '复活', '麻痹', '防止护身', '防止复活', '防止麻痹', '技巧', '探测', '负重'];
/** A wider pair of effects takes two lines. */
const MAX_LINE_WIDTH = 180;
const TEXT_STYLE = { size: 16 };

/** The names of the pieces in a section such as "1~#sword~&2~#ring~&". */
const parsePieceNames = (section: string) =>
  section
    .split('~&')
    .slice(0, -1)
    .map((field) => {
      const [, pieceName = ''] = field.split('~#');
      return pieceName;
    });

/** The pieces of the set if an item belongs to it; undefined for any other set. */
function findPieces(sections: readonly string[], itemName: string): string[] | undefined {
  const pieceNames = parsePieceNames(sections.find((section) => section.includes(itemName)) ?? '');
  return itemName && pieceNames.includes(itemName) ? pieceNames : undefined;
}

/** The unit of an effect, by its index in the server's list of effects. "0%" is for values in tens of percent. */
function effectUnit(effectIndex: number) {
  if (effectIndex >= 15 && effectIndex <= 20) return '0%';
  return (effectIndex >= 24 && effectIndex <= 34) || effectIndex >= 46 ? '%' : '';
}

/** Texts for the effects of a set, in the order of the server's list. An effect has a section such as "name~!value". */
function effectTexts(sections: readonly string[]): string[] {
  return Config.Suitelementlist.flatMap((effectName, index) => {
    const [foundName, value = ''] = sections.find((section) => section.includes(effectName))?.split('~!') ?? [];
    if (foundName !== effectName) return [];
    return VALUELESS_EFFECTS.includes(effectName) ? effectName : `${effectName}+${value}${effectUnit(index)}`;
  });
}

/** Shows two effects in each line. */
function* effectLines(effects: readonly string[], color: string): Generator<ItemInfoLine> {
  for (let first = 0; first < effects.length; first += 2) {
    const text = effects.slice(first, first + 2).join('  ');
    yield textLine(text, color);
    const isPair = first + 1 < effects.length;
    // An empty line follows a pair that is too wide for one.
    if (isPair && measureWidth(text, TEXT_STYLE) > MAX_LINE_WIDTH) yield textLine('', color);
  }
}

/** Lines for a set of equipment, if the item belongs to it: its pieces, and what they do when all are worn. */
function* scriptedSetLines(text: string, { s }: TClientItem, isInspected: boolean): Generator<ItemInfoLine> {
  const sections = text.split('~@');
  const pieceNames = findPieces(sections, s.DBName);
  if (!pieceNames) return;
  const activeColour = rgbCode.Get2RGB(ACTIVE_COLOUR);
  const wornCount = countWornPieces(pieceNames, isInspected);
  yield textLine(`套装激活条件: ${wornCount} / ${pieceNames.length}`, Config.clWhite);
  const pieceMatcher = createPieceMatcher(isInspected);
  // The only piece is the item itself.
  const shownNames = pieceNames.length === 1 ? [s.Name] : pieceNames;
  for (const name of shownNames) yield pieceMatcher.match(name) ? textLine(name, activeColour) : { text: name };
  yield textLine('激活效果:', Config.clWhite);
  const isComplete = wornCount >= pieceNames.length;
  yield* effectLines(effectTexts(sections), isComplete ? activeColour : Config.clGray);
}

/** Lines for the sets of an item. With `isInspected`, they show the pieces that the inspected player wears. */
export function getLegTZInfo(item: TClientItem, isInspected: boolean): ItemInfoLine[] {
  // The server describes its sets in a list or by scripts.
  if (!Config.SuitTextOpen) return Config.Allsuitlist.flatMap((text) => [...scriptedSetLines(text, item, isInspected)]);
  const hasItem = (pieces: string) => parsePieces(pieces).some(({ name }) => name === item.s.DBName);
  // A set without a name is described on the cards of all items.
  const sets = Config.Suittextlist.filter(({ suitname, suititem }) => !suitname || hasItem(suititem));
  return sets.flatMap((set) => [...listedSetLines(set, isInspected)]);
}
