import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { TClientItem, TUserItemAdd } from '../../defs/records/item';
import type { TextRun } from '../../engine/text/rich-text';
import { _HIWORD, _LOWORD } from '../../net/words';
import { colours, readableColour } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { type InfoText, type ItemInfoLine, WHITE } from '../descriptions/info-line';
import { parseDescription } from './description';

/** What the item window shows below an item's name. */
export interface CardText {
  readonly runs: readonly TextRun[];
  /** Number of stars; each is drawn as a picture. */
  readonly stars: number;
  /** Elements of descriptions that play an animation. */
  readonly pictures: readonly string[];
}

/** Labels for the second requirement of items for reborn players, by `Need`. */
const REBIRTH_LABELS = new Map([
  [40, '等级：'],
  [41, '攻击力：'],
  [42, '魔法力：'],
  [43, '道术：'],
  [44, '声望点：'],
]);

/**
 * Items for reborn players require a number of rebirths and an ability, packed into one number. Their line shows this
 * number as it is: here the two are named apart. All other texts stay unchanged.
 */
function rewordRebirth(text: string, item: TClientItem | null): string {
  const label = REBIRTH_LABELS.get(item?.s.Need ?? -1);
  if (!item || !label || !text.includes('所需转生&')) return text;
  const rebirths = _LOWORD(item.s.NeedLevel);
  const minAbility = _HIWORD(item.s.NeedLevel);
  return `所需转生等级：${rebirths}&${label}${minAbility}`;
}

/** Colours a line of text. In white lines the label is dimmed, so that its value stands out. */
function textRuns({ text, color = colours.text }: InfoText): TextRun[] {
  if (text.startsWith('装备评分:')) return [{ text, color: colours.good }];
  const labelled = color === WHITE ? /^([^:：]{1,8}[:：]\s*)(\S.*)$/s.exec(text) : null;
  const [, label, value] = labelled ?? [];
  if (!label) return [{ text, color: readableColour(color) }];
  return [
    { text: label, color: colours.muted },
    { text: value, color },
  ];
}

/** The horizontal line that is drawn for a text which is only a space. */
const separator: TextRun = { image: pictures.line, width: 220, height: 4 };

const DEFAULT_TITLE = '自定义属性';

/** A row for each attribute that the server gave to this very item. */
function* customAttributeRows(attributes: TUserItemAdd): Generator<TextRun[]> {
  const { sTitle, nColor, arrAbilType, arrAbilColor, arrAbilValue, arrAbilMethod } = attributes;
  if (sTitle && sTitle !== DEFAULT_TITLE) yield [{ text: sTitle, color: readableColour(rgbCode.Get2RGB(nColor)) }];
  for (const [index, value] of arrAbilValue.entries()) {
    const type = arrAbilType[index];
    if (value <= 0 || !type) continue;
    const name = Config.g_customItemAttr?.CustomItemAttr?.[type - 1] ?? '';
    const text = `${name}${value}${arrAbilMethod[index] ? '%' : ''}`;
    yield [{ text, color: readableColour(rgbCode.Get2RGB(arrAbilColor[index])) }];
  }
}

/** Builds the text of a card from the lines below the name. `item` is missing for a skill. */
export function buildCardText(lines: readonly ItemInfoLine[], item: TClientItem | null): CardText {
  const rows: TextRun[][] = [];
  const animations: string[] = [];
  let stars = 0;
  for (const line of lines) {
    if ('stars' in line) stars += line.stars.length;
    else if ('text' in line) {
      // A single space stands for a separator.
      if (line.text === ' ') {
        if (rows.length > 0) rows.push([separator]);
      } else if (line.text) rows.push(textRuns({ ...line, text: rewordRebirth(line.text, item) }));
    } else if (line.name === 'custom') rows.push(...customAttributeRows(line.obj));
    else {
      // A description from the server.
      const row: TextRun[] = [];
      for (const piece of parseDescription(line.str)) {
        if ('picture' in piece) animations.push(piece.picture);
        else row.push({ ...piece, color: readableColour(piece.color) });
      }
      if (row.length > 0) rows.push(row);
    }
  }
  const runs: TextRun[] = [];
  for (const row of rows) {
    const startsNewLine = runs.length === 0 || runs.at(-1)?.text?.endsWith('\n');
    if (!startsNewLine) runs.push({ text: '\n' });
    runs.push(...row);
  }
  return { runs, stars, pictures: animations };
}
