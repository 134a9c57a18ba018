import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { packet } from '../../net/message';
import { send } from '../../net/send';
import { UpGlobaInf } from '../../ui/mission-globals';

/** Purposes of the mission NPC's message: it brings the captions, or tells the client to request the missions. */
const SHOW_CAPTIONS = 0;
const REQUEST_MISSIONS = 11;
/** The server knows two kinds of mission lists. */
const LIST_KIND = 10;
const OTHER_LIST_KIND = 11;
const DEFAULT_CAPTIONS = ['成长任务', '日常任务', '每日任务', '节日任务', '其他任务'];

/** Requests the missions under each caption from the mission NPC. */
function requestMissions(listKind: number) {
  for (const { sTabName } of Config.g_MissCaptionList)
    send(packet(CM.GETMISSITEM, { record: Config.rw_recog, param: listKind, text: `@${sTabName}` }));
}

/**
 * Requests the missions under each caption when an NPC announces them. The client shows no missions: it only reads
 * the "mission globals" in these messages and in the answers, values that dialog pages show.
 */
export const missionHandlers: Handlers = {
  [SM.MISSIONNPC]: (message) => {
    const { record: npcId, tag: purpose } = message;
    if (purpose === REQUEST_MISSIONS) requestMissions(LIST_KIND);
    if (purpose !== SHOW_CAPTIONS) return;
    const text = message.body;
    UpGlobaInf(text);
    Config.rw_recog = npcId;
    const names = text ? text.split('\r\n').filter((name) => name !== '') : DEFAULT_CAPTIONS;
    Config.g_MissCaptionList = names.map((sTabName) => ({ sTabName, sShowtxt: '', sList: [] }));
  },
  [SM.OPENMISSIONWINDOW]: ({ body: text }) => UpGlobaInf(text),
  [SM.OPENMISSIONWINDOWEX]: ({ record: listKind, body: text }) => {
    UpGlobaInf(text);
    if (listKind === LIST_KIND || listKind === OTHER_LIST_KIND) requestMissions(listKind);
  },
};
