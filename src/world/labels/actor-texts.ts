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
export const filledShare = (value: number, max: number) =>
  max > 0 ? Math.min(1, Math.round((100 * value) / max) / 100) : 0;

/** Initials of warrior, wizard and Taoist. */
const JOB_LETTERS = 'ZFD';

/** Adds job and level to a player's health, such as "1200/1500/F35"; a monster has none. */
export function addJobAndLevel(text: string, job: number | undefined, level: number | undefined) {
  if (job === undefined || level === undefined) return text;
  const suffix = `${JOB_LETTERS[job] ?? ''}${level}`;
  return text ? `${text}/${suffix}` : suffix;
}

/** What the name of an actor contains. */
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

const CASTLE_PART_NAMES = new Set(['maindoor', 'leftwall', 'centerwall', 'rightwall']);

/** Reads the id of an actor's owner from the data after its name. */
function parseOwnerId(json: string) {
  const owner = parseJson(json);
  const id = isRecord(owner) ? Number(owner['OwnerID']) : Number.NaN;
  return Number.isNaN(id) ? undefined : id;
}

function textInParentheses(text: string) {
  const start = text.indexOf('(');
  if (start < 0) return undefined;
  const end = text.indexOf(')', start);
  return end < 0 ? undefined : text.slice(start + 1, end);
}

/** Whether a name has an empty part, written "//" or "\/", and no Chinese character. */
const isNamelessText = (text: string) => /\\\/|\/\//.test(text) && !/[\u4e00-\u9fa5]/.test(text);

/** Parses a name such as "line\line/colour#0{…}". The braces contain the id of the actor's owner. */
export function parseActorName(text: string | undefined): ActorName {
  if (!text || isNamelessText(text)) return { lines: [], isNameless: true };
  // The internal names of the parts of a castle are not shown.
  const [firstPart = ''] = text.split(/[/\\]/);
  if (CASTLE_PART_NAMES.has(firstPart.toLowerCase())) return { lines: [], isNameless: false };

  // At the very start, "#0" separates nothing.
  const [name = '', ownerData = ''] = text.startsWith('#0') ? [text] : text.split('#0');
  const [lines = '', colour] = name.split('/');
  const colourIndex = Number(colour);
  const OwnerID = ownerData.includes('{') ? parseOwnerId(ownerData) : undefined;
  const master = textInParentheses(text);
  return {
    lines: lines.split('\\').filter((line) => line !== '' && line !== '#0'),
    ...(colourIndex ? { color: rgbCode.Get2RGB(colourIndex) } : {}),
    ...(OwnerID !== undefined && { OwnerID }),
    ...(master !== undefined && { master }),
    isNameless: false,
  };
}

/** The name label of an actor, top line first. A player can be reduced to the bare name. */
export function formatNameLabel(type: OBJECT_Type, lines: readonly string[], { isNameOnly } = { isNameOnly: false }) {
  const [name = '', ...titles] = lines;
  if (type === OBJECT_Type.PLAYER) return isNameOnly ? name : [...titles, name].join('\n');
  if (type !== OBJECT_Type.NPC) return lines.toReversed().join('\n');
  // An NPC shows three lines at most: the last two in their order, and below them the one before these.
  const shownLines = [lines.at(-2), lines.at(-1), lines.at(-3)];
  return shownLines.filter((line) => line !== undefined).join('\n');
}

/** The line of a player's name with his guild and, in brackets, his rank in it; empty if he has no guild. */
export const findGuildLine = (nameLines: readonly string[]) => {
  const lastLine = nameLines.at(-1) ?? '';
  return lastLine.includes('[') ? lastLine : '';
};
