import { SM } from '../../src/defs/ids';
import { packet } from '../../src/net/message';
import type { Requests } from '../world/ask';
import { command } from './commands';
import { say } from './speech';

export const talkAnswers: Requests = {
  SAY: {
    grant: (ask) => {
      const line = ask.message.text();
      if (line.startsWith('@')) command(ask, line);
      else say(ask.realm, ask.character, line);
    },
    refusal: () => packet(SM.SYSMESSAGE, { text: '现在不能这样做。' }),
  },
};
