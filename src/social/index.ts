import { bind } from '../engine/bind';
import { EventMgr } from '../engine/event-bus';
import type { Prefab } from '../engine/tree/prefab';
import type { WindowDefinition } from '../ui/windows';
import { targetRules } from '../world/registry/targets';
import { addChatLine } from './chat/chat-lines';
import { chatWin } from './chat/chat-win';
import { mainChatItem } from './chat/main-chat-item';
import { mainChatPCItem } from './chat/main-chat-pc-item';
import { chatHandlers } from './chat/net/handlers';
import { clearWhispers, showLostWhispers } from './chat/say';
import { showFriendApplication, showTeamApplication } from './friends/applications';
import { RelationManager } from './friends/relation-manager';
import { mailWin } from './mail/mail';
import { mainSocialize } from './main-socialize';
import { mailHandlers } from './net/mail-handlers';
import { redPacketHandlers } from './net/red-packet-handlers';
import { relationHandlers } from './net/relation-handlers';
import { giveRedPacket } from './red-packet/give-red-packet';
import { redPacketOpen } from './red-packet/red-packet-open';
import { redPacketSend } from './red-packet/red-packet-send';
import { chatConfigWin, leaveVoiceChat } from './voice/chat-config-win';

export const prefabs: readonly Prefab[] = [mainChatItem, mainChatPCItem];

export const windows: readonly WindowDefinition[] = [
  chatWin,
  mainSocialize,
  mailWin,
  chatConfigWin,
  giveRedPacket,
  redPacketOpen,
  redPacketSend,
];

export const handlers = [chatHandlers, relationHandlers, mailHandlers, redPacketHandlers];

export function start() {
  bind(targetRules, { team: () => RelationManager.teamGropList.map(({ name }) => name) });
}

export function listen() {
  EventMgr.addEventListener('NEW_CHAT_MSG', ([line, seconds]) => addChatLine(line, seconds));
  EventMgr.addEventListener('CREATE_PLAYER', () => RelationManager.onEnterWorld());
  // A lost connection may lose the last whispers. So may a new one, until the player has entered the world again.
  for (const event of ['GATE_CHANGED', 'ENTERS_ANEW'] as const) EventMgr.addEventListener(event, showLostWhispers);
  EventMgr.addEventListener('LEAVES_WORLD', leaveVoiceChat);
  EventMgr.addEventListener('LEAVES_WORLD', clearWhispers);
  EventMgr.addEventListener('FRIEND_APPLY', showFriendApplication);
  EventMgr.addEventListener('SHOW_APPLY_TEAM_TIP', showTeamApplication);
}
