import { FRIEND_TIP } from '../../defs/friend-tips';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { handlerAlert } from '../../ui/alert';
import { sendGroupAccept, sendGroupRefuse } from '../team/requests';
import { RelationManager } from './relation-manager';

type Answer = (name: string) => Packet;
type Applicants = 'f_friendRequestList' | 't_applyTeamList';

/** The lists for which a question is open at the moment. */
const asked = new Set<Applicants>();

/**
 * Asks the player about the oldest applicant. Without an answer, the applicant returns to the front of the list, but
 * never stands in it twice.
 */
function ask(list: Applicants, question: (name: string) => string, yes: Answer, no?: Answer) {
  const [name, ...others] = RelationManager[list];
  if (name === undefined || asked.has(list)) return;
  asked.add(list);
  RelationManager[list] = others;
  const then = (act: () => void) => () => {
    asked.delete(list);
    act();
  };
  const putBack = () => {
    RelationManager[list] = [name, ...RelationManager[list].filter((other) => other !== name)];
    RelationManager.remind();
  };
  const answer = (request: Answer) => () => (send(request(name)) ? RelationManager.remind() : putBack());
  handlerAlert({
    type: 2,
    content: question(name),
    sF: then(answer(yes)),
    cF: then(no ? answer(no) : () => ask(list, question, yes, no)),
    unanswered: then(putBack),
  });
}

/** The server isn't told about a refusal: the question about the next applicant follows directly. */
export const askForFriend = () => ask('f_friendRequestList', (name) => name + FRIEND_TIP.A, FriendOpition);

/** Asks whether the oldest applicant may join the team. */
export const askForMember = () =>
  ask('t_applyTeamList', (name) => `是否同意${name}加入队伍`, sendGroupAccept, sendGroupRefuse);
