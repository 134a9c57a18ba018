import { CHAT_TYPE } from '../../defs/enums';

/** The channels of the chat. A line that begins with `prefix` is sent there. */
export const chatTabs = [
  { name: 'public', label: '公 共', type: CHAT_TYPE.PUBLIC, prefix: '' },
  { name: 'system', label: '系 统', type: CHAT_TYPE.SYSTEM, prefix: '' },
  { name: 'nearby', label: '附 近', type: CHAT_TYPE.NEARBY, prefix: '' },
  { name: 'shout', label: '喊 话', type: CHAT_TYPE.SHOUT, prefix: '!' },
  { name: 'guild', label: '行 会', type: CHAT_TYPE.GUILD, prefix: '!~' },
  { name: 'team', label: '队 伍', type: CHAT_TYPE.TEAM, prefix: '!!' },
  { name: 'private', label: '私 聊', type: CHAT_TYPE.PRIVATE, prefix: '/' },
] as const;

export const PRIVATE_TAB_INDEX = 6;
