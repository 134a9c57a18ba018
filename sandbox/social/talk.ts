import type { Requests } from '../world/ask';
import { command } from './commands';
import { notice, say } from './speech';

export const talkAnswers: Requests = {
  SAY: {
    grant: (ask) => {
      const line = ask.message.text();
      if (line.startsWith('@')) command(ask, line);
      else say(ask.realm, ask.character, line);
    },
    refusal: () => notice('现在不能这样做。'),
  },
};
