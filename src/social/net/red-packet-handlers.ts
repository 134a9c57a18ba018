import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { RedPackEntry, TRedPacketInfo } from '../../defs/records/red-packet';
import { serverDateText } from '../../defs/wire/server-date';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { onShowTip } from '../../ui/alert';
import { ObjectRole } from '../../world/actors/object-role';
import { ownName } from '../../world/registry/targets';
import { AUDIENCES, EVERYONE, grabsOf, TEAM } from '../red-packet/packets';

const MOST_PACKETS = 50;
const SHARES = 100;
const CHAT_COLOUR = 218;

const freeShare = { sUserName: '', nGoldValue: 0, sTime: '', sNote: '' };

function invitation(audience: number, sender: string) {
  if (audience === TEAM) return '赶紧猛戳, 红包有限手慢无啊!!';
  if (audience === EVERYONE) return `${sender} 土豪玩家, 发出全服红包, 赶紧来抢`;
  return AUDIENCES[audience] ? '有一大波红包来袭，赶紧去抢，抢完即止啦!' : '';
}

/** The server announces a red packet. After a lost connection it does so again. */
function GetRedPack({ record, body }: Message<ReceivedBodies[typeof SM.REDPACK]>) {
  if (Config.g_RedPack_List.some(({ nRedRecog }) => nRedRecog === record)) return;
  const { time, shownTime, audience, sender, amount, currency, greeting, job, sex, packets } = body;
  const nType = Number.parseInt(audience, 10);
  const isShown = Config.MainScene?.instanceOfMem('MainSocialize')?.activeInHierarchy ?? false;
  if (!isShown) EventMgr.raiseEvent('REDHINTCHECK', 'red');
  const entry: RedPackEntry = {
    nRedRecog: record,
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
    OpenRedPacket: Array.from({ length: SHARES }, () => ({ ...freeShare })),
  };
  Config.g_RedPack_List = [...Config.g_RedPack_List, entry].slice(-MOST_PACKETS);
  const info = invitation(nType, sender);
  EventMgr.raiseEvent('NEW_CHAT_MSG', [{ info, front: CHAT_COLOUR, bg: 0, type: CHAT_TYPE.SYSTEM }]);
  EventMgr.raiseEvent('MAIN_GETREDPACKLIST');
}

/** Stores who has taken how much of a red packet, and shows what the player got. */
function UpdateRedPackinf(info: TRedPacketInfo) {
  const list = Config.g_RedPack_List;
  const index = list.findIndex(({ nRedRecog }) => nRedRecog === info.nRedRecog);
  const before = list[index];
  if (!before) return;
  const entry: RedPackEntry = {
    ...info,
    bOpened: before.bOpened,
    sMsg: before.sMsg,
    nRedPacketTime: serverDateText(info.nRedPacketTime),
    sRedPacketTime: '',
  };
  Config.g_RedPack_List = list.with(index, entry);
  if (entry.nRedRecog !== Config.g_RedPackOpen) return;
  EventMgr.raiseEvent('SEND_GETREDPACKLIST');
  EventMgr.raiseEvent('MAIN_GETREDPACKLIST');
  const grabs = grabsOf(entry);
  const mine = grabs.find(({ sUserName }) => sUserName === ownName());
  const isSender = ObjectRole.own?.labels?.text.includes(entry.sUserName) ?? false;
  const isAllTaken = grabs.length >= entry.nRedPacketCount;
  const isFirstGrab = mine && grabs.length === 1;
  if (!mine && isAllTaken && !isSender) onShowTip('手太慢，红包已派送完');
  else if (Config.openRed || isFirstGrab) EventMgr.raiseEvent('OPENREDPACK', mine?.nGoldValue ?? 0);
  Config.openRed = false;
}

export const redPacketHandlers: Handlers = {
  [SM.REDPACK]: GetRedPack,
  [SM.OPENREDPAC]: ({ body }) => UpdateRedPackinf(body),
};
