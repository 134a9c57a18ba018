import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import type { ChatData, ChatMsgData } from '../../defs/records/chat';
import { EventMgr } from '../../engine/event-bus';
import { getStrArray } from './split';

const MAX_LINES = 153;

/** Whether a message with this text has been pinned above the chat. */
const isTopInfo = ({ info }: ChatMsgData) => Config.topInfoList.some((pinnedLine) => pinnedLine.info === info);

/** Stores a chat line and shows it in all chat views. With `pinnedSeconds`, it stays above the others for so long. */
export function addChatLine(message: ChatMsgData, pinnedSeconds?: number) {
  const { front, bg, type } = message;
  const line: ChatData = {
    strArray: getStrArray(message),
    front,
    bg,
    type,
    isTopInfo: isTopInfo(message),
    args: message,
    ...(pinnedSeconds && { time: pinnedSeconds }),
  };
  Config.all_chat_data.push(line);
  if (Config.all_chat_data.length > MAX_LINES) Config.all_chat_data.shift();
  EventMgr.raiseEvent('CHAT_LINE', line);
}

/** Remembers a pinned line. Later lines with the same text aren't listed again when the public channel is redrawn. */
export function addTopInfoToList(message: ChatMsgData | undefined) {
  if (!message?.info || isTopInfo(message)) return;
  Config.topInfoList.push(message);
  if (Config.topInfoList.length > MAX_LINES) Config.topInfoList.shift();
}

export const isInChannel = (channel: CHAT_TYPE, { type }: ChatData) => channel === CHAT_TYPE.PUBLIC || type === channel;
