import { refuse, silence } from '../answers';
import { revivals } from '../play/reviving';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { choices } from './choices';
import { WANTED } from './errands';
import { talkerNear } from './townspeople';

/** Nobody offers a letter who has none. */
const LETTER = /<[^<]*@letter>\\/;
const NOT_NOW = notice('现在不行。');

export const talkingAnswers: Requests = {
  CLICKNPC: {
    grant: ({ realm, character, message: { record } }) => {
      const { says } = talkerNear(realm, character, record).townsman;
      const hasLetter = character.items.bag.some(({ name }) => name === WANTED.name);
      character.send(tell('MERCHANTSAY', { record, body: hasLetter ? says : says.replace(LETTER, '') }));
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
