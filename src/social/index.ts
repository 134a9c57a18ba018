import { bind } from '../engine/bind';
import { EventMgr } from '../engine/event-bus';
import type { Prefab } from '../engine/tree/prefab';
import type { WindowRow } from '../ui/windows';
import { targetRules } from '../world/registry/targets';
import { keepLine } from './chat/chat-lines';
import { chatWin } from './chat/chat-win';
import { mainChatItem } from './chat/main-chat-item';
import { mainChatPCItem } from './chat/main-chat-pc-item';
import { chatHandlers } from './chat/net/handlers';
import { askForFriend, askForMember } from './friends/applications';
import { RelationManager } from './friends/relation-manager';
import { mailWin } from './mail/mail';
import { askForMails } from './mail/requests';
import { altMainSocialize, MainSocialize, mainSocialize } from './main-socialize';
import { mailHandlers } from './net/mail-handlers';
import { redPacketHandlers } from './net/red-packet-handlers';
import { relationHandlers } from './net/relation-handlers';
import { giveRedPacket } from './red-packet/give-red-packet';
import { redPacketOpen } from './red-packet/red-packet-open';
import { redPacketSend } from './red-packet/red-packet-send';
import { chatConfigWin, endTalk } from './voice/chat-config-win';

export const prefabs: readonly Prefab[] = [mainChatItem, mainChatPCItem];

const opened = { stays: true, guarded: true } as const;

export const windows: readonly WindowRow[] = [
  chatWin,
  {
    ...{ prefab: mainSocialize, alternate: altMainSocialize, ...opened },
    // Whenever it is shown, it asks for what its tabs need.
    ask: (open) => open?.get(MainSocialize)?.lists() ?? [],
    ...{ buttons: ['btn_social', 'pc_social'], key: 'KeyO' },
  },
  { prefab: mailWin, ask: () => [askForMails()], ...opened, buttons: ['btn_mail', 'pc_mail'], key: 'KeyM' },
  { prefab: giveRedPacket },
  { prefab: redPacketOpen, stays: true },
  { prefab: redPacketSend },
  chatConfigWin,
];

export const handlers = [chatHandlers, relationHandlers, mailHandlers, redPacketHandlers];

export function start() {
  bind(targetRules, { team: () => RelationManager.teamGropList.map(({ name }) => name) });
}

export function listen() {
  EventMgr.addEventListener('NEW_CHAT_MSG', ([line, seconds]) => keepLine(line, seconds));
  EventMgr.addEventListener('CREATE_PLAYER', () => RelationManager.enter());
  EventMgr.addEventListener('LEAVES_WORLD', endTalk);
  EventMgr.addEventListener('FRIEND_APPLY', askForFriend);
  EventMgr.addEventListener('SHOW_APPLY_TEAM_TIP', askForMember);
}
