import { FRIEND_TIP } from '../../defs/friend-tips';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { ALERT_TYPE, handlerAlert } from '../../ui/alert';
import { sendGroupAccept, sendGroupRefuse } from '../team/requests';
import { RelationManager } from './relation-manager';

type AnswerRequest = (name: string) => Packet;
type ApplicantList = 'f_friendRequestList' | 't_applyTeamList';

interface Application {
  readonly question: (name: string) => string;
  readonly accept: AnswerRequest;
  /** Without it, the server isn't told about a refusal: the question about the next applicant follows directly. */
  readonly refuse?: AnswerRequest;
}

/** The lists for which a question is open at the moment. */
const openQuestions = new Set<ApplicantList>();

/**
 * Asks the player about the oldest applicant. Without an answer, the applicant returns to the front of the list, but
 * never stands in it twice.
 */
function askNextApplicant(listName: ApplicantList, application: Application) {
  const { question, accept, refuse } = application;
  const [name, ...remainingNames] = RelationManager[listName];
  if (name === undefined || openQuestions.has(listName)) return;
  openQuestions.add(listName);
  RelationManager[listName] = remainingNames;
  const putBack = () => {
    RelationManager[listName] = [name, ...RelationManager[listName].filter((otherName) => otherName !== name)];
    RelationManager.showApplicantMark();
  };
  const sendAnswer = (request: AnswerRequest) => {
    if (send(request(name))) RelationManager.showApplicantMark();
    else putBack();
  };
  const closeThen = (next: () => void) => () => {
    openQuestions.delete(listName);
    next();
  };
  handlerAlert({
    type: ALERT_TYPE.QUESTION,
    content: question(name),
    sF: closeThen(() => sendAnswer(accept)),
    cF: closeThen(() => (refuse ? sendAnswer(refuse) : askNextApplicant(listName, application))),
    onUnanswered: closeThen(putBack),
  });
}

const { A: WANTS_FRIENDSHIP } = FRIEND_TIP;

/** Asks whether the player accepts the oldest applicant as a friend. */
export const showFriendApplication = () =>
  askNextApplicant('f_friendRequestList', { question: (name) => name + WANTS_FRIENDSHIP, accept: FriendOpition });

/** Asks whether the oldest applicant may join the team. */
export const showTeamApplication = () =>
  askNextApplicant('t_applyTeamList', {
    question: (name) => `是否同意${name}加入队伍`,
    accept: sendGroupAccept,
    refuse: sendGroupRefuse,
  });
