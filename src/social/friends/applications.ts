import { FRIEND_TIP } from '../../defs/friend-tips';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { handlerAlert } from '../../ui/alert';
import { sendGroupAccept, sendGroupRefuse } from '../team/requests';
import { RelationManager } from './relation-manager';

type Answer = (name: string) => Packet;
type Applicants = 'f_friendRequestList' | 't_applyTeamList';

interface Application {
  readonly question: (name: string) => string;
  readonly accept: Answer;
  /** Without it, the server isn't told about a refusal: the question about the next applicant follows directly. */
  readonly refuse?: Answer;
}

/** The lists for which a question is open at the moment. */
const openQuestions = new Set<Applicants>();

/**
 * Asks the player about the oldest applicant. Without an answer, the applicant returns to the front of the list, but
 * never stands in it twice.
 */
function ask(list: Applicants, application: Application) {
  const { question, accept, refuse } = application;
  const [name, ...others] = RelationManager[list];
  if (name === undefined || openQuestions.has(list)) return;
  openQuestions.add(list);
  RelationManager[list] = others;
  const putBack = () => {
    RelationManager[list] = [name, ...RelationManager[list].filter((other) => other !== name)];
    RelationManager.remindOfApplicants();
  };
  const answer = (request: Answer) => {
    if (send(request(name))) RelationManager.remindOfApplicants();
    else putBack();
  };
  const closeAnd = (next: () => void) => () => {
    openQuestions.delete(list);
    next();
  };
  handlerAlert({
    type: 2,
    content: question(name),
    sF: closeAnd(() => answer(accept)),
    cF: closeAnd(() => (refuse ? answer(refuse) : ask(list, application))),
    unanswered: closeAnd(putBack),
  });
}

/** Asks whether the player accepts the oldest applicant as a friend. */
export const askForFriend = () =>
  ask('f_friendRequestList', { question: (name) => name + FRIEND_TIP.A, accept: FriendOpition });

/** Asks whether the oldest applicant may join the team. */
export const askForMember = () =>
  ask('t_applyTeamList', {
    question: (name) => `是否同意${name}加入队伍`,
    accept: sendGroupAccept,
    refuse: sendGroupRefuse,
  });
