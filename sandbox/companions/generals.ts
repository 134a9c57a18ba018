import { silence } from '../answers';
import { tell } from '../tell';
import type { Requests } from '../world/ask';

export const generalAnswers: Requests = {
  HEROLIST: { grant: ({ character }) => character.send(tell('HEROLIST', { body: [] })), refusal: silence },
};
