import { Config } from '../../../defs/config';
import { SM } from '../../../defs/ids';
import { EventMgr } from '../../../engine/event-bus';
import { cacheItems } from '../../../items/lists/item-list';
import type { Handlers } from '../../../net/dispatcher';

export const chatHandlers: Handlers = {
  /** The server sends the item before the chat line that links to it. */
  [SM.GETITEMINFO]: ({ body: item }) => cacheItems(Config.g_showChatItem, [item]),
  /** The chat commands that the player can choose from a list. */
  [SM.SPECIALCMD]: ({ series: count, body: commands }) => {
    if (count > 0) Config.g_CMDlist = commands;
    EventMgr.raiseEvent('SETCMDLIST');
  },
};
