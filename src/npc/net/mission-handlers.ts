import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { packet } from '../../net/message';
import { send } from '../../net/send';
import { UpGlobaInf } from '../../ui/mission-globals';

/** Values of `tag` in the mission NPC's message: it holds the captions, or tells the client to request the missions. */
const TAG_CAPTIONS = 0;
const TAG_REQUEST_MISSIONS = 11;
/** The server knows two kinds of mission lists. */
const LIST_KIND = 10;
const OTHER_LIST_KIND = 11;
const DEFAULT_CAPTIONS = ['成长任务', '日常任务', '每日任务', '节日任务', '其他任务'];

/** Requests the missions under each caption from the mission NPC. */
function requestMissions(listKind: number) {
  for (const { sTabName } of Config.g_MissCaptionList)
    send(packet(CM.GETMISSITEM, { record: Config.rw_recog, param: listKind, text: `@${sTabName}` }));
}

/** Missions, grouped by caption. The server's messages may also set mission globals. */
export const missionHandlers: Handlers = {
  [SM.MISSIONNPC]: (message) => {
    const { record, tag } = message;
    if (tag === TAG_REQUEST_MISSIONS) requestMissions(LIST_KIND);
    if (tag !== TAG_CAPTIONS) return;
    const text = message.body;
    UpGlobaInf(text);
    Config.rw_recog = record;
    const names = text ? text.split('\r\n').filter((name) => name !== '') : DEFAULT_CAPTIONS;
    Config.g_MissCaptionList = names.map((sTabName) => ({ sTabName, sShowtxt: '', sList: [] }));
  },
  [SM.OPENMISSIONWINDOW]: (message) => UpGlobaInf(message.body),
  [SM.OPENMISSIONWINDOWEX]: (message) => {
    const { record } = message;
    UpGlobaInf(message.body);
    if (record === LIST_KIND || record === OTHER_LIST_KIND) requestMissions(record);
  },
};
