import { FRIEND_TIP } from '../../defs/friend-tips';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { handlerAlert } from '../../ui/alert';
import { sendGroupAccept, sendGroupRefuse } from '../team/requests';
import { RelationManager } from './relation-manager';

/** Puts the oldest friend application to the player; who is turned down makes room for the next. */
export function askForFriend() {
  const [name, ...others] = RelationManager.f_friendRequestList;
  if (name === undefined) return;
  RelationManager.f_friendRequestList = others;
  handlerAlert({
    type: 2,
    content: name + FRIEND_TIP.A,
    sF: () => {
      send(FriendOpition(name));
      RelationManager.remind();
    },
    cF: askForFriend,
    unanswered: () => {
      RelationManager.f_friendRequestList = [name, ...RelationManager.f_friendRequestList];
      RelationManager.remind();
    },
  });
}

/** Asks whether the oldest of those who apply may join the team. */
export function askForMember() {
  const [name, ...others] = RelationManager.t_applyTeamList;
  if (name === undefined) return;
  RelationManager.t_applyTeamList = others;
  const answer = (request: typeof sendGroupAccept) => () => {
    send(request(name));
    RelationManager.remind();
  };
  handlerAlert({
    type: 2,
    content: `是否同意${name}加入队伍`,
    sF: answer(sendGroupAccept),
    cF: answer(sendGroupRefuse),
    unanswered: () => {
      RelationManager.t_applyTeamList = [name, ...RelationManager.t_applyTeamList];
      RelationManager.remind();
    },
  });
}
