import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { packet } from '../../net/message';
import { send } from '../../net/send';
import { UpGlobaInf } from '../../ui/mission-globals';

const CAPTIONS = ['成长任务', '日常任务', '每日任务', '节日任务', '其他任务'];

/** Requests the missions under each caption from the mission NPC. */
function askForMissions(param: number) {
  for (const { sTabName } of Config.g_MissCaptionList)
    send(packet(CM.GETMISSITEM, { record: Config.rw_recog, param, text: `@${sTabName}` }));
}

/** Missions, grouped by caption. The server's messages may also set mission globals. */
export const missionHandlers: Handlers = {
  [SM.MISSIONNPC]: (message) => {
    const { record, tag } = message;
    if (tag === 11) askForMissions(10);
    if (tag !== 0) return;
    const text = message.body;
    UpGlobaInf(text);
    Config.rw_recog = record;
    const names = text ? text.split('\r\n').filter((name) => name !== '') : CAPTIONS;
    Config.g_MissCaptionList = names.map((sTabName) => ({ sTabName, sShowtxt: '', sList: [] }));
  },
  [SM.OPENMISSIONWINDOW]: (message) => UpGlobaInf(message.body),
  [SM.OPENMISSIONWINDOWEX]: (message) => {
    const { record } = message;
    UpGlobaInf(message.body);
    if (record === 10 || record === 11) askForMissions(record);
  },
};
