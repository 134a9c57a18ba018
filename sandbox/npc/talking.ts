import { refuse, silence } from '../answers';
import { revivals } from '../play/reviving';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { choices } from './choices';
import { talkerNear } from './townspeople';

const NOT_NOW = tell('SYSMESSAGE', { body: '现在不行。' });

export const talkingAnswers: Requests = {
  CLICKNPC: {
    grant: ({ realm, character, message: { record } }) => {
      const { townsman } = talkerNear(realm, character, record);
      character.send(tell('MERCHANTSAY', { record, body: townsman.says }));
    },
    refusal: silence,
  },

  MERCHANTDLGSELECT: {
    grant: (ask) => {
      const { realm, character, message } = ask;
      const text = message.text();
      const revive = revivals.get(text);
      if (revive) return character.dead ? revive(realm, character) : refuse();
      const talker = talkerNear(realm, character, message.record);
      const [word = '', what = ''] = text.split(' ');
      const choice = choices.get(word) ?? refuse();
      if (character.dead) refuse();
      character.send(tell('MERCHANTDLGCLOSE', { record: talker.id }));
      choice(ask, talker, what);
    },
    refusal: () => NOT_NOW,
  },
};
