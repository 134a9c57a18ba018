import { refuse } from '../answers';
import type { Requests } from '../world/ask';
import { command } from './commands';
import { notice, say } from './speech';

/** A chat line, with the links that it may hold. */
const LONGEST = 200;

export const talkAnswers: Requests = {
  SAY: {
    grant: (ask) => {
      const line = ask.message.text().replaceAll(/\s+/g, ' ');
      if (line.length > LONGEST) refuse();
      if (line.startsWith('@')) command(ask, line);
      else say(ask.realm, ask.character, line);
    },
    refusal: () => notice('现在不能这样做。'),
  },
};
