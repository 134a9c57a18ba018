import { CHAT_TYPE } from '../../defs/enums';

/** The channels of the chat. `key` is the prefix of a line that is sent there. */
export const chatTabs = [
  { name: 'public', word: '公 共', type: CHAT_TYPE.PUBLIC, key: '' },
  { name: 'system', word: '系 统', type: CHAT_TYPE.SYSTEM, key: '' },
  { name: 'nearby', word: '附 近', type: CHAT_TYPE.NEARBY, key: '' },
  { name: 'shout', word: '喊 话', type: CHAT_TYPE.SHOUT, key: '!' },
  { name: 'guild', word: '行 会', type: CHAT_TYPE.GUILD, key: '!~' },
  { name: 'team', word: '队 伍', type: CHAT_TYPE.TEAM, key: '!!' },
  { name: 'private', word: '私 聊', type: CHAT_TYPE.PRIVATE, key: '/' },
] as const;

export const PRIVATE_TAB = 6;
