import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';

/** What the server tells the buttons of the main screen. */
export const hudHandlers: Handlers = {
  [SM.ATTATCKMODE]: ({ record }) => EventMgr.raiseEvent('UPDATE_ATT_MODE', record),
  [SM.HANGUP]: () => EventMgr.raiseEvent('ONHOOK', '1'),
  [SM.HANGUPCLOSE]: () => EventMgr.raiseEvent('ONHOOK', '0'),
};
