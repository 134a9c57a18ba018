import { refuse, silence } from '../answers';
import type { Ask, Requests } from '../world/ask';
import { command } from './commands';
import { notice, noticeIn, say, shout, speakTo, UNHEARD, whisper } from './speech';

/** A chat line, with the links that it may hold. */
const LONGEST = 200;

/** The first signs of a line, the longer ones first, and who is meant by them. */
const ways: readonly (readonly [sign: string, speak: (ask: Ask, text: string) => void])[] = [
  ['!!', ({ realm, character }, text) => speakTo(realm, character, 'team', text)],
  ['!~', ({ realm, character }, text) => speakTo(realm, character, 'guild', text)],
  ['!', ({ realm, character }, text) => shout(realm, character, text)],
  [
    '/',
    ({ realm, character }, text) => {
      const [name = '', ...words] = text.split(' ');
      if (!words.join('')) refuse(UNHEARD.noWords);
      whisper(realm, character, name, words.join(' '));
    },
  ],
  ['', ({ realm, character }, text) => say(realm, character, text)],
];

/** Why nobody hears a line. */
const reasons = new Map<number, string>([
  [UNHEARD.tooLong, '这句话太长了，请分几次说。'],
  [UNHEARD.noWords, '你还没有写要说的话。'],
  [UNHEARD.noHorse, '先把坐骑穿戴上，才能骑马。'],
  [UNHEARD.poor, '千里传音需要1000金币。'],
]);
/** The same by the first signs of the line, and where its speaker is told. */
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
      if (line.startsWith('@')) return command(ask, line);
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
