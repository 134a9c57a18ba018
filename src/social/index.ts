import { EventMgr } from '../engine/event-bus';
import type { Prefab } from '../engine/prefab';
import type { WindowRow } from '../ui/windows';
import { keepLine } from './chat/chat-lines';
import { chatWin } from './chat/chat-win';
import { mainChatItem } from './chat/main-chat-item';
import { mainChatPCItem } from './chat/main-chat-pc-item';
import { chatHandlers } from './chat/net/handlers';
import { sendPlaceToTeam } from './chat/say';

export const prefabs: readonly Prefab[] = [mainChatItem, mainChatPCItem];

export const windows: readonly WindowRow[] = [chatWin];

export const handlers = [chatHandlers];

export function listen() {
  EventMgr.addEventListener('NEW_CHAT_MSG', ([line, seconds]) => keepLine(line, seconds));
  EventMgr.addEventListener('SEND_CAPTAIN_POS_IN_TEAM', sendPlaceToTeam);
}
