import { EventMgr } from '../engine/event-bus';

/** A red line in the game log. */
export const logFailure = (txt: string) => EventMgr.raiseEvent('show_log', [{ txt, color: '#ff0000' }]);
