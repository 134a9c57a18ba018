import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { RedPackEntry, TRedPacketInfo } from '../../defs/records/red-packet';
import { formatServerDate } from '../../defs/wire/server-date';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { onShowTip } from '../../ui/alert';
import { ObjectRole } from '../../world/actors/object-role';
import { ownName } from '../../world/registry/targets';
import { AUDIENCE_EVERYONE, AUDIENCE_NAMES, AUDIENCE_TEAM, listTakenShares } from '../red-packet/packets';

const MAX_PACKETS = 50;
/** An entry has room for so many shares. */
const MAX_SHARES = 100;
const ANNOUNCEMENT_COLOUR = 218;

const emptyShare = { sUserName: '', nGoldValue: 0, sTime: '', sNote: '' };

/** The chat line that announces a red packet, by who may take a share. */
function announcementText(audience: number, sender: string) {
  if (audience === AUDIENCE_TEAM) return '赶紧猛戳, 红包有限手慢无啊!!';
  if (audience === AUDIENCE_EVERYONE) return `${sender} 土豪玩家, 发出全服红包, 赶紧来抢`;
  return AUDIENCE_NAMES[audience] ? '有一大波红包来袭，赶紧去抢，抢完即止啦!' : '';
}

/** Adds a red packet that the server announces. After a lost connection the server announces it again. */
function GetRedPack({ record: packetId, body }: Message<ReceivedBodies[typeof SM.REDPACK]>) {
  if (Config.g_RedPack_List.some(({ nRedRecog }) => nRedRecog === packetId)) return;
  const { time, shownTime, audience, sender, amount, currency, greeting, job, sex, packets } = body;
  const nType = Number.parseInt(audience, 10);
  const isShown = Config.MainScene?.instanceOfMem('MainSocialize')?.activeInHierarchy ?? false;
  if (!isShown) EventMgr.raiseEvent('REDHINTCHECK', 'red');
  const entry: RedPackEntry = {
    nRedRecog: packetId,
    nType,
    sUserName: sender,
    sMsg: greeting,
    nGoldNum: Number.parseInt(amount, 10),
    nGoldType: Number.parseInt(currency, 10),
    nRedPacketTime: time,
    sRedPacketTime: shownTime,
    ownerJob: job,
    ownerGender: sex,
    redPackNum: packets,
    nRedPacketCount: 0,
    nGoldBalance: 0,
    nRandomGold: 0,
    bOpened: false,
    OpenRedPacket: Array.from({ length: MAX_SHARES }, () => ({ ...emptyShare })),
  };
  Config.g_RedPack_List = [...Config.g_RedPack_List, entry].slice(-MAX_PACKETS);
  const info = announcementText(nType, sender);
  EventMgr.raiseEvent('NEW_CHAT_MSG', [{ info, front: ANNOUNCEMENT_COLOUR, bg: 0, type: CHAT_TYPE.SYSTEM }]);
  EventMgr.raiseEvent('MAIN_GETREDPACKLIST');
}

/** Stores who has taken how much of a red packet, and shows what the player got. */
function UpdateRedPackinf(info: TRedPacketInfo) {
  const packets = Config.g_RedPack_List;
  const index = packets.findIndex(({ nRedRecog }) => nRedRecog === info.nRedRecog);
  const knownEntry = packets[index];
  if (!knownEntry) return;
  const entry: RedPackEntry = {
    ...info,
    bOpened: knownEntry.bOpened,
    sMsg: knownEntry.sMsg,
    nRedPacketTime: formatServerDate(info.nRedPacketTime),
    sRedPacketTime: '',
  };
  Config.g_RedPack_List = packets.with(index, entry);
  if (entry.nRedRecog !== Config.g_RedPackOpen) return;
  EventMgr.raiseEvent('SEND_GETREDPACKLIST');
  EventMgr.raiseEvent('MAIN_GETREDPACKLIST');
  const takenShares = listTakenShares(entry);
  const ownShare = takenShares.find(({ sUserName }) => sUserName === ownName());
  const isSender = ObjectRole.own?.labels?.text.includes(entry.sUserName) ?? false;
  const isAllTaken = takenShares.length >= entry.nRedPacketCount;
  const isOnlyShare = ownShare && takenShares.length === 1;
  if (!ownShare && isAllTaken && !isSender) onShowTip('手太慢，红包已派送完');
  // `openRed` means that the player has just opened this packet. Whoever took the only share sees it in any case.
  else if (Config.openRed || isOnlyShare) EventMgr.raiseEvent('OPENREDPACK', ownShare?.nGoldValue ?? 0);
  Config.openRed = false;
}

export const redPacketHandlers: Handlers = {
  [SM.REDPACK]: GetRedPack,
  [SM.OPENREDPAC]: ({ body }) => UpdateRedPackinf(body),
};
