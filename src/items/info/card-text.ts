import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { TClientItem, TUserItemAdd } from '../../defs/records/item';
import type { Run } from '../../engine/text/rich-text';
import { _HIWORD, _LOWORD } from '../../net/words';
import { colours, onLacquer } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { type InfoText, type ItemInfoLine, WHITE } from '../descriptions/info-line';
import { readDescription } from './description';

/** What the item window shows below an item's name. */
export interface CardText {
  readonly runs: readonly Run[];
  /** Number of stars; each is drawn as a picture. */
  readonly stars: number;
  /** Elements of descriptions that play an animation. */
  readonly pictures: readonly string[];
}

/** The second requirement of items that need a rebirth level, by `Need`. */
const AFTER_REBIRTH = new Map([
  [40, '等级：'],
  [41, '攻击力：'],
  [42, '魔法力：'],
  [43, '道术：'],
  [44, '声望点：'],
]);

function wording(text: string, item: TClientItem | null): string {
  const label = AFTER_REBIRTH.get(item?.s.Need ?? -1);
  if (!item || !label || !text.includes('所需转生&')) return text;
  const { NeedLevel } = item.s;
  return `所需转生等级：${_LOWORD(NeedLevel)}&${label}${_HIWORD(NeedLevel)}`;
}

/** In white lines the label is dimmed, so that its value stands out. */
function plainRuns({ text, color = colours.text }: InfoText): Run[] {
  if (text.startsWith('装备评分:')) return [{ text, color: colours.good }];
  const labelled = color === WHITE ? /^([^:：]{1,8}[:：]\s*)(\S.*)$/s.exec(text) : null;
  const [, label, value] = labelled ?? [];
  if (!label) return [{ text, color: onLacquer(color) }];
  return [
    { text: label, color: colours.dim },
    { text: value, color },
  ];
}

/** The rule that is drawn for a line which is only a space. */
const rule: Run = { image: pictures.line, width: 220, height: 4 };

const USUAL_TITLE = '自定义属性';

/** Attributes that the server gave to this very item, a line each. */
function* ownAttributes(own: TUserItemAdd): Generator<Run[]> {
  const { sTitle, nColor, arrAbilType, arrAbilColor, arrAbilValue, arrAbilMethod } = own;
  if (sTitle && sTitle !== USUAL_TITLE) yield [{ text: sTitle, color: onLacquer(rgbCode.Get2RGB(nColor)) }];
  for (const [place, value] of arrAbilValue.entries()) {
    const type = arrAbilType[place];
    if (value <= 0 || !type) continue;
    const name = Config.g_customItemAttr?.CustomItemAttr?.[type - 1] ?? '';
    const text = `${name}${value}${arrAbilMethod[place] ? '%' : ''}`;
    yield [{ text, color: onLacquer(rgbCode.Get2RGB(arrAbilColor[place])) }];
  }
}

/** Turns the lines below the name into what is drawn. `item` is missing for a skill. */
export function cardText(lines: readonly ItemInfoLine[], item: TClientItem | null): CardText {
  const rows: Run[][] = [];
  const animations: string[] = [];
  let stars = 0;
  for (const line of lines) {
    if ('stars' in line) stars += line.stars.length;
    else if ('text' in line) {
      if (line.text === ' ') {
        if (rows.length > 0) rows.push([rule]);
      } else if (line.text) rows.push(plainRuns({ ...line, text: wording(line.text, item) }));
    } else if (line.name === 'custom') rows.push(...ownAttributes(line.obj));
    else {
      const row: Run[] = [];
      for (const piece of readDescription(line.str)) {
        if ('picture' in piece) animations.push(piece.picture);
        else row.push({ ...piece, color: onLacquer(piece.color) });
      }
      if (row.length > 0) rows.push(row);
    }
  }
  const runs: Run[] = [];
  for (const row of rows) {
    const isOnNewLine = runs.length === 0 || runs.at(-1)?.text?.endsWith('\n');
    if (!isOnNewLine) runs.push({ text: '\n' });
    runs.push(...row);
  }
  return { runs, stars, pictures: animations };
}
