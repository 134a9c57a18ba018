import { Config } from '../../defs/config';
import { CHAT_CLICK_TYPE, CHAT_TYPE } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import type { ChatData } from '../../defs/records/chat';
import type { TextRun } from '../../engine/text/rich-text';
import { findEmoji } from '../../res/emojis';
import { type ChatLinks, openLink } from './links';
import { NAME_MARK } from './split';

const LINK_COLOUR = '#fd1313';
const FACE_PATTERN = /^<img src='(.+)'\/>$/;
const FACE_SIZE = 22;
/** Begins a picture, together with its URL. */
const PICTURE_MARK = 'IMG:HTTP';
/** An NPC that trains newcomers, and can't receive whispers. */
const TRAINER_NAME = '练功师';

/** A piece of a line as it is drawn. */
interface Piece {
  readonly text: string;
  readonly color?: string;
  /** Key of a face that is drawn instead of the text. */
  readonly face?: string;
  /** URL of a picture that follows the text. */
  readonly picture?: string;
  readonly link?: CHAT_CLICK_TYPE;
  /** The server gave the colour. */
  readonly isColoured?: boolean;
}

const textBetween = (text: string, start: string, end: string) => {
  const from = text.indexOf(start) + start.length;
  const to = text.indexOf(end, from);
  return text.slice(from, to < 0 ? undefined : to);
};

/** Reads the speaker's name. A tap on it starts a whisper, unless nobody would receive it. */
function readName(piece: string, { type }: ChatData, links: ChatLinks): Piece {
  const text = piece.slice(0, -NAME_MARK.length);
  // Without the mark of the channel before the name, and the level behind it.
  const playerName = text
    .replace(/^(?:\(!\)|组队：)/, '')
    .replace(/\[Lv.*$/, '')
    .trim();
  links.privateUserName = playerName;
  // The trainer is an NPC, and system lines have no speaker. Only the desktop makes links of these names too.
  const hasLink = Config.g_isOnWindows || (playerName !== TRAINER_NAME && type !== CHAT_TYPE.SYSTEM);
  return hasLink ? { text, link: CHAT_CLICK_TYPE.NAME } : { text };
}

/** Reads a link to a place: "{pos|(x,y)|map id|map name}". */
function readPlace(piece: string, links: ChatLinks): Piece {
  const [, cell = '', map = '', name = ''] = piece.split('|');
  links.pos_info = [cell, map, name];
  const placeName = name.slice(0, -'}'.length);
  return { text: placeName && cell ? placeName + cell : piece, color: LINK_COLOUR, link: CHAT_CLICK_TYPE.POS };
}

/** Reads a link to an item: "<[name\id]>". */
function readItem(piece: string, links: ChatLinks): Piece {
  const [name = '', makeIndex = ''] = piece.split('\\');
  const id = Number(makeIndex.slice(0, -']>'.length));
  const item = Config.g_showChatItem.find(({ MakeIndex }) => MakeIndex === id);
  links.show_item = item ?? null;
  return { text: name.slice('<['.length), link: CHAT_CLICK_TYPE.ITEM, ...(item && { color: LINK_COLOUR }) };
}

/** Finds out what a piece of a chat line is: a face, a picture, a link, a coloured or an ordinary text. */
function readPiece(piece: string, index: number, line: ChatData, links: ChatLinks): Piece {
  const face = FACE_PATTERN.exec(piece)?.[1];
  if (face && Config.g_face_list.includes(face)) return { text: '', face };
  const markIndex = piece.indexOf(PICTURE_MARK);
  // The URL begins within the mark.
  if (markIndex >= 0) return { text: piece, picture: piece.slice(markIndex + PICTURE_MARK.length - 'HTTP'.length) };
  if (index === 0 && piece.endsWith(NAME_MARK)) return readName(piece, line, links);
  if (piece.includes('{pos|')) return readPlace(piece, links);
  if (['<[', ']>', '\\'].every((mark) => piece.includes(mark))) return readItem(piece, links);
  if (['{', '}', '|'].every((mark) => piece.includes(mark))) {
    const color = rgbCode.Get2RGB(textBetween(piece, '|', '}').split(':')[0]);
    return { text: textBetween(piece, '{', '|'), color, isColoured: true };
  }
  return { text: piece };
}

/** A piece as a code for `CanvasText`: its colour, then its text or face. */
function canvasCode({ text, face, color }: Piece, defaultColour: string) {
  const content = face ? `\\iAtlas/emoji/${face}\\i` : text;
  return `\\c${(color ?? defaultColour).slice(1)}\\c${content}`;
}

const facePicture = (key: string): TextRun => ({ image: findEmoji(key) ?? '', width: FACE_SIZE, height: FACE_SIZE });

/** `canvas` is a text with codes for `CanvasText`, for lines in several colours. `runs` holds everything else. */
interface DrawnLine {
  readonly runs: readonly TextRun[];
  readonly canvas?: string;
}

/** Turns a chat line into what is drawn. `thumbnail` returns the small picture for a URL. */
export function readLine(line: ChatData, thumbnail: (address: string) => TextRun | null): DrawnLine {
  const links: ChatLinks = {};
  const defaultColour = rgbCode.Get2RGB(line.front);
  const pieces = line.strArray.map((piece, index) => readPiece(piece, index, line, links));
  const serverColours = new Set(pieces.filter(({ isColoured }) => isColoured).map(({ color }) => color));
  const pictures = pieces
    .map(({ picture }) => (picture ? thumbnail(picture) : null))
    .filter((picture) => picture !== null);
  const isColouredOnPhone = serverColours.size > 0 && !Config.g_isOnWindows;
  // On a phone, `CanvasText` draws lines in several colours. A line with only one takes the colour of its last piece.
  if (isColouredOnPhone && serverColours.size > 1)
    return { runs: pictures, canvas: pieces.map((piece) => canvasCode(piece, defaultColour)).join('') };
  const singleColour = isColouredOnPhone ? (pieces.at(-1)?.color ?? defaultColour) : undefined;
  const runs = pieces.map(({ text, face, color = defaultColour, link }): TextRun => {
    if (face) return facePicture(face);
    const run = { text, color: singleColour ?? color };
    // On a phone, nothing can be tapped in a line for which the server chose colours.
    if (link === undefined || isColouredOnPhone) return run;
    return { ...run, tap: () => openLink(link, links) };
  });
  return { runs: [...runs, ...pictures] };
}
