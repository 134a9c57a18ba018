import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { readDiyNpcs } from '../../defs/records/diy-npc';
import type { Handlers } from '../../net/dispatcher';

/** Messages that define looks: names of image packs and server-made NPCs. */
export const lookHandlers: Handlers = {
  [SM.EFFECTIMAGELIST]: (message) => {
    if (!message.lengthMatches()) return;
    const names = message.inflatedText().split('\r\n');
    Config.g_pak_list = names.map((name) => name.replace(/\..*/, '').toLowerCase());
  },

  /** The list may take several messages; the one numbered 0 begins it anew. */
  [SM.BIGDATA]: (message) => {
    const { record, series: count } = message;
    const looks = count && message.lengthMatches() ? readDiyNpcs(message.inflated(), count) : [];
    Config.g_DiyNPCList = record === 0 ? looks : [...Config.g_DiyNPCList, ...looks];
  },
};
