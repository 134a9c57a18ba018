import { refuse, silence } from '../answers';
import { runCommand } from '../social/commands';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';

const MODES = 7;
/** `record` of requests from buttons of the main screen. */
const BUTTON = -1;

/** Requests of the main screen's buttons. */
export const hudAnswers: Requests = {
  H5ATTACKMODE: {
    grant: ({ character, message: { record } }) => {
      if (record < 0 || record >= MODES) refuse();
      character.parts.scene.attackMode = record;
      character.send(tell('ATTATCKMODE', { record }));
    },
    refusal: ({ character }) => tell('ATTATCKMODE', { record: character.parts.scene.attackMode }),
  },

  GUI: {
    grant: (ask) => {
      const text = ask.message.text();
      // The client has closed the page on which a dead player chooses, so it is sent again.
      if (ask.character.dead && ask.message.record === BUTTON) return ask.character.askToRise();
      if (text === 'openhook') return ask.character.send(tell('HANGUP'));
      if (text === 'stophook') return ask.character.send(tell('HANGUPCLOSE'));
      runCommand(ask, text);
    },
    refusal: silence,
    excuse: () => notice('此功能尚未开放。'),
  },

  SOFTCLOSE: { grant: ({ character }) => character.remember(), refusal: silence },
};
