import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';

/** Buttons beyond the ten of the upper rows. */
const FIRST_SIDE_BUTTON = 10;

/** What the server tells the buttons of the main screen. */
export const hudHandlers: Handlers = {
  [SM.ATTATCKMODE]: ({ record }) => EventMgr.raiseEvent('UPDATE_ATT_MODE', record),
  [SM.SENDH5TOPEFFECT]: ({ record, param, series }) =>
    EventMgr.raiseEvent(record < FIRST_SIDE_BUTTON ? 'TOPEFFECT' : 'OTHERBTNHANDLER', [record, param, series]),
  [SM.HANGUP]: () => EventMgr.raiseEvent('ONHOOK', '1'),
  [SM.HANGUPCLOSE]: () => EventMgr.raiseEvent('ONHOOK', '0'),
};
