import { SM } from '../../src/defs/ids';
import { packet } from '../../src/net/message';
import { silence } from '../answers';
import type { Requests } from '../world/ask';

export const generalAnswers: Requests = {
  HEROLIST: { grant: ({ character }) => character.send(packet(SM.HEROLIST, { text: '[]' })), refusal: silence },
};
