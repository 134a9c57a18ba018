import { CHAT_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { _HIBYTE, _LOBYTE } from '../../net/words';
import { showChatTxt } from '../registry/actor-news';

/** Pictures, places and links to items only make sense in the chat itself. */
const isForChatOnly = (text: string) =>
  ['</:', '{pos|', '<img src='].some((mark) => text.includes(mark)) ||
  ['<[', ']>', '\\'].every((mark) => text.includes(mark));

/** Messages with spoken text. */
export const speechHandlers: Handlers = {
  [SM.HEAR]: (message) => {
    const info = message.text();
    const { record, param } = message;
    const type = info.includes('(!)') ? CHAT_TYPE.SHOUT : CHAT_TYPE.NEARBY;
    EventMgr.raiseEvent('NEW_CHAT_MSG', [{ info, front: _LOBYTE(param), bg: _HIBYTE(param), type }]);
    if (!isForChatOnly(info)) showChatTxt(record, info);
  },
};
