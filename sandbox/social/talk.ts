import { refuse, silence } from '../answers';
import type { Ask, Requests } from '../world/ask';
import { runCommand } from './commands';
import { notice, noticeIn, say, shout, speakTo, UNHEARD, whisper } from './speech';

/** Most letters of a chat line, including its links. */
const LONGEST = 200;

/** The first signs of a line, which decide who receives it. Longer signs come first. */
const ways: readonly (readonly [sign: string, speak: (ask: Ask, text: string) => void])[] = [
  ['!!', ({ realm, character }, text) => speakTo(realm, character, 'team', text)],
  ['!~', ({ realm, character }, text) => speakTo(realm, character, 'guild', text)],
  ['!', ({ realm, character }, text) => shout(realm, character, text)],
  [
    '/',
    ({ realm, character }, text) => {
      const [name = '', ...words] = text.split(' ');
      if (!words.join('')) refuse(UNHEARD.toNobody);
      whisper(realm, character, name, words.join(' '));
    },
  ],
  ['', ({ realm, character }, text) => say(realm, character, text)],
];

/** Texts for the reasons why a line was refused. */
const reasons = new Map<number, string>([
  [UNHEARD.tooLong, '这句话太长了，请分几次说。'],
  [UNHEARD.noWords, '你还没有写要说的话。'],
  [UNHEARD.toNobody, '私聊请先写对方的名字，空一格，再写要说的话。'],
  [UNHEARD.noHorse, '先把坐骑穿戴上，才能骑马。'],
  [UNHEARD.poor, '千里传音需要1000金币。'],
]);
/** Texts for refused lines by their first signs, and the channel in which the speaker reads them. */
const unheard = [
  ['/', '对方不在线，听不到你的话。', noticeIn.whispers],
  ['!!', '你还没有加入队伍。', noticeIn.team],
  ['!~', '你还没有加入行会。', noticeIn.guild],
] as const;

export const talkAnswers: Requests = {
  SAY: {
    grant: (ask) => {
      const line = ask.message.text().replaceAll(/\s+/g, ' ').trim();
      if (!line) refuse();
      if (line.length > LONGEST) refuse(UNHEARD.tooLong);
      if (line.startsWith('@')) return runCommand(ask, line);
      const [sign, speak] = ways.find(([sign]) => line.startsWith(sign)) ?? refuse();
      speak(ask, line.slice(sign.length));
    },
    refusal: silence,
    excuse: ({ message }, reason = 0) => {
      const line = message.text();
      const [, why, tellIn] = unheard.find(([sign]) => line.startsWith(sign)) ?? ['', '现在不能这样做。', notice];
      return tellIn(reasons.get(reason) ?? why);
    },
  },
};
