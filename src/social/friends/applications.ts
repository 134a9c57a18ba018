import { FRIEND_TIP } from '../../defs/friend-tips';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { handlerAlert } from '../../ui/alert';
import { sendGroupAccept, sendGroupRefuse } from '../team/requests';
import { RelationManager } from './relation-manager';

type Answer = (name: string) => Packet;
type Applicants = 'f_friendRequestList' | 't_applyTeamList';

/** Lists of which somebody is before the player at this moment. */
const asked = new Set<Applicants>();

/** Puts the oldest of those who wait to the player. Whoever gets no answer is the next again, and waits only once. */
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

/** Who is turned down makes room for the next. */
export const askForFriend = () => ask('f_friendRequestList', (name) => name + FRIEND_TIP.A, FriendOpition);

/** Asks whether the oldest of those who apply may join the team. */
export const askForMember = () =>
  ask('t_applyTeamList', (name) => `是否同意${name}加入队伍`, sendGroupAccept, sendGroupRefuse);
