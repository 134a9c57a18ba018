import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import type { ChatMsgData } from '../../defs/records/chat';
import { check_showItem, checkStrYuanBao } from '../../ui/messages/message-markup';

/** Appended to the first piece of a line if that is the speaker's name. */
export const NAME_MARK = '|name';

/** The ":" after a name has this index at most. */
const MAX_NAME_LENGTH = 9;
/** Lines with one of these texts are notices: what precedes their ":" is no name. */
const NOTICE_MARKS = ['[攻击模式', '公告:'];

/** Where the speaker's name ends, or -1 when the line begins with none, as the player's own whispers do. */
function findNameEnd({ info, type }: ChatMsgData) {
  if (info.startsWith('/')) return -1;
  const colon = info.indexOf(':');
  const arrow = info.indexOf('=>');
  // A whisper begins with "name=>", and a ":" may follow in its text.
  const isWhisper = type === CHAT_TYPE.PRIVATE && arrow >= 0 && (colon < 0 || arrow < colon);
  const isSpeech =
    !isWhisper &&
    colon >= 0 &&
    colon <= MAX_NAME_LENGTH &&
    type !== CHAT_TYPE.SYSTEM &&
    !NOTICE_MARKS.some((word) => info.includes(word));
  // Without an arrow this is -1: the line has no speaker.
  const end = isSpeech ? colon : arrow;
  const name = info.slice(0, Math.max(0, end));
  // A "{" begins a link or a coloured text, never a name.
  return name.includes('{') ? -1 : end;
}

/** Codes in the text of a line: "{…}" and "<…>", such as those of links. */
export const CODE_PATTERN = /\{[^}]*\}|<[^<>]*>/gu;
/** Each code is a piece of its own, and so is the text between them, such as ">_<" before an emoji. */
const PIECE_PATTERN = new RegExp(`${CODE_PATTERN.source}|[\\s\\S][^{<]*`, 'gu');

/** Splits the text of a line into pieces, once for all chat views. */
export function getStrArray(line: ChatMsgData): string[] {
  const { info } = line;
  const nameEnd = findNameEnd(line);
  const name = nameEnd < 0 ? [] : [info.slice(0, nameEnd) + NAME_MARK];
  const speech = info.slice(Math.max(0, nameEnd)).match(PIECE_PATTERN) ?? [];
  // `check_showItem` makes links to items pieces of their own.
  const pieces = [...name, ...check_showItem(speech)];
  // On a phone, messages about the premium currency lose their colours if they have several.
  return info.includes('元宝') && !Config.g_isOnWindows ? [...checkStrYuanBao(pieces)] : pieces;
}
