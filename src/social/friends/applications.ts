import { FRIEND_TIP } from '../../defs/friend-tips';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { handlerAlert } from '../../ui/alert';
import { sendGroupAccept, sendGroupRefuse } from '../team/requests';
import { RelationManager } from './relation-manager';

/** Somebody is the next to be answered, and waits only once. */
const first = (name: string, others: readonly string[]) => [name, ...others.filter((other) => other !== name)];

/** Puts the oldest friend application to the player; who is turned down makes room for the next. */
export function askForFriend() {
  const [name, ...others] = RelationManager.f_friendRequestList;
  if (name === undefined) return;
  RelationManager.f_friendRequestList = others;
  const putBack = () => {
    RelationManager.f_friendRequestList = first(name, RelationManager.f_friendRequestList);
    RelationManager.remind();
  };
  handlerAlert({
    type: 2,
    content: name + FRIEND_TIP.A,
    sF: () => (send(FriendOpition(name)) ? RelationManager.remind() : putBack()),
    cF: askForFriend,
    unanswered: putBack,
  });
}

/** Asks whether the oldest of those who apply may join the team. */
export function askForMember() {
  const [name, ...others] = RelationManager.t_applyTeamList;
  if (name === undefined) return;
  RelationManager.t_applyTeamList = others;
  const putBack = () => {
    RelationManager.t_applyTeamList = first(name, RelationManager.t_applyTeamList);
    RelationManager.remind();
  };
  const answer = (request: typeof sendGroupAccept) => () =>
    send(request(name)) ? RelationManager.remind() : putBack();
  handlerAlert({
    type: 2,
    content: `是否同意${name}加入队伍`,
    sF: answer(sendGroupAccept),
    cF: answer(sendGroupRefuse),
    unanswered: putBack,
  });
}
