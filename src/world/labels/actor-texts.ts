import { OBJECT_Type } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import { isRecord, parseJson } from '../../engine/json';
import { makeBigNum } from '../../res/rules/numbers';

/** The health over an actor's head, as a percentage where the map hides the real numbers. */
export function healthText(hp: number, maxHp: number, isPercent: boolean) {
  if (isPercent) return `${maxHp > 0 ? Math.ceil((100 * hp) / maxHp) : 0}/100`;
  return `${makeBigNum(hp)}/${makeBigNum(maxHp)}`;
}

/** How far a bar is filled, from 0 to 1 in steps of a hundredth. */
export const barLength = (value: number, max: number) =>
  max > 0 ? Math.min(1, Math.round((100 * value) / max) / 100) : 0;

/** Adds job and level to a player's health, such as "1200/1500/F35"; a monster has none. */
export function addJobAndLevel(text: string, job: number | undefined, level: number | undefined) {
  if (job === undefined || level === undefined) return text;
  const suffix = `${'ZFD'[job] ?? ''}${level}`;
  return text ? `${text}/${suffix}` : suffix;
}

/** A name as the server sends it: "line\line/colour#0{…}". */
export interface ActorName {
  /** The name itself comes first. Without lines the label stays empty. */
  lines: string[];
  /** Text colour, when the name brings its own. */
  color?: string;
  /** Id of the player who owns this actor. */
  OwnerID?: number;
  /** The name in parentheses: that of a pet's owner. */
  master?: string;
  /** The actor has no name at all, and so needs a click area of a fixed size. */
  isNameless: boolean;
}

const CASTLE_PARTS = new Set(['maindoor', 'leftwall', 'centerwall', 'rightwall']);

function readOwner(tail: string) {
  const owner = parseJson(tail);
  const id = isRecord(owner) ? Number(owner['OwnerID']) : Number.NaN;
  return Number.isNaN(id) ? undefined : id;
}

function inParentheses(text: string) {
  const start = text.indexOf('(');
  if (start < 0) return undefined;
  const end = text.indexOf(')', start);
  return end < 0 ? undefined : text.slice(start + 1, end);
}

/** Whether a name has an empty part, written "//" or "\/", and no Chinese character. */
const isPlaceholder = (text: string) => /\\\/|\/\//.test(text) && !/[\u4e00-\u9fa5]/.test(text);

export function readActorName(text: string | undefined): ActorName {
  if (!text || isPlaceholder(text)) return { lines: [], isNameless: true };
  const first = text.split(/[/\\]/)[0] ?? '';
  if (CASTLE_PARTS.has(first.toLowerCase())) return { lines: [], isNameless: false };

  const [name = '', tail = ''] = text.startsWith('#0') ? [text] : text.split('#0');
  const [lines = '', colour] = name.split('/');
  const index = Number(colour);
  const OwnerID = tail.includes('{') ? readOwner(tail) : undefined;
  const master = inParentheses(text);
  return {
    lines: lines.split('\\').filter((line) => line !== '' && line !== '#0'),
    ...(index ? { color: rgbCode.Get2RGB(index) } : {}),
    ...(OwnerID !== undefined && { OwnerID }),
    ...(master !== undefined && { master }),
    isNameless: false,
  };
}

/** The name label of an actor, top line first. A player can be reduced to the bare name. */
export function nameLabel(kind: OBJECT_Type, lines: readonly string[], { isNameOnly } = { isNameOnly: false }) {
  const [name = '', ...others] = lines;
  if (kind === OBJECT_Type.PLAYER) return isNameOnly ? name : [...others, name].join('\n');
  if (kind !== OBJECT_Type.NPC) return lines.toReversed().join('\n');
  const third = lines.at(-3);
  const second = lines.at(-2);
  const last = lines.at(-1);
  return [second, last, third].filter((line) => line !== undefined).join('\n');
}

/** A player's guild, which stands in brackets on the last line. */
export const guildOfName = (lines: readonly string[]) => {
  const last = lines.at(-1) ?? '';
  return last.includes('[') ? last : '';
};
