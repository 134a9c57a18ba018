import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { cacheItems } from '../../items/lists/item-list';
import type { Handlers } from '../../net/dispatcher';

/** Items that the server sends before the page that shows them. */
export const shownItemHandlers: Handlers = {
  [SM.NPCITEMSHOW]: ({ body }) => cacheItems(Config.g_Showitem, body),
  [SM.NEWGUIITEMSHOW]: ({ body }) => cacheItems(Config.g_fleixbleItemShow, body),
};
