import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';

/** Messages that define looks: names of image packs and custom NPCs. */
export const lookHandlers: Handlers = {
  [SM.EFFECTIMAGELIST]: ({ body }) => {
    Config.g_pak_list = body.split('\r\n').map((name) => name.replace(/\..*/, '').toLowerCase());
  },

  /** The list may take several messages; the one numbered 0 begins it anew. */
  [SM.BIGDATA]: ({ record, body: looks }) => {
    Config.g_DiyNPCList = record === 0 ? looks : [...Config.g_DiyNPCList, ...looks];
  },
};
