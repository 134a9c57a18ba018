import { noReply, refuse } from '../answers';
import type { WorldHandlers, WorldRequest } from '../world/request';
import {
  CHAT_ERROR,
  channelMessage,
  sayInChannel,
  sayNearby,
  shoutToAll,
  systemMessage,
  whisper,
} from './chat-messages';
import { runCommand } from './commands';

/** Most letters of a chat line, including its links. */
const MAX_LINE_LENGTH = 200;

/** Who receives a line depends on how it begins. Longer prefixes come first. */
const chatPrefixes: readonly (readonly [prefix: string, speak: (request: WorldRequest, text: string) => void])[] = [
  ['!!', ({ realm, character }, text) => sayInChannel(realm, character, 'team', text)],
  ['!~', ({ realm, character }, text) => sayInChannel(realm, character, 'guild', text)],
  ['!', ({ realm, character }, text) => shoutToAll(realm, character, text)],
  [
    '/',
    ({ realm, character }, text) => {
      const [name = '', ...words] = text.split(' ');
      if (!words.join('')) refuse(CHAT_ERROR.noReceiver);
      whisper(realm, character, name, words.join(' '));
    },
  ],
  ['', ({ realm, character }, text) => sayNearby(realm, character, text)],
];

/** Texts for the reasons why a line was refused. */
const errorTexts = new Map<number, string>([
  [CHAT_ERROR.tooLong, '这句话太长了，请分几次说。'],
  [CHAT_ERROR.noWords, '你还没有写要说的话。'],
  [CHAT_ERROR.noReceiver, '私聊请先写对方的名字，空一格，再写要说的话。'],
  [CHAT_ERROR.noHorse, '先把坐骑穿戴上，才能骑马。'],
  [CHAT_ERROR.noGold, '千里传音需要1000金币。'],
]);
/** Texts for refused lines by their prefixes, and the channel in which the speaker reads them. */
const errorsByPrefix = [
  ['/', '对方不在线，听不到你的话。', channelMessage.whispers],
  ['!!', '你还没有加入队伍。', channelMessage.team],
  ['!~', '你还没有加入行会。', channelMessage.guild],
] as const;

export const chatAnswers: WorldHandlers = {
  SAY: {
    handle: (request) => {
      const line = request.message.decodeText().replaceAll(/\s+/g, ' ').trim();
      if (!line) refuse();
      if (line.length > MAX_LINE_LENGTH) refuse(CHAT_ERROR.tooLong);
      if (line.startsWith('@')) return runCommand(request, line);
      const [prefix, speak] = chatPrefixes.find(([start]) => line.startsWith(start)) ?? refuse();
      speak(request, line.slice(prefix.length));
    },
    refusal: noReply,
    explanation: ({ message }, reason = 0) => {
      const line = message.decodeText();
      const [, text, createMessage] = errorsByPrefix.find(([start]) => line.startsWith(start)) ?? [
        '',
        '现在不能这样做。',
        systemMessage,
      ];
      return createMessage(errorTexts.get(reason) ?? text);
    },
  },
};
