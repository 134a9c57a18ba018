import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { send } from '../../net/send';
import { hasArrived } from '../../net/under-way';
import { userInFriendHMD } from '../../res/rules/texts';
import { sendSay } from '../../scene/net/requests';
import { ObjectRole } from '../../world/actors/object-role';
import { Mapdata } from '../../world/map/map-data';

const [BLUE, WHITE] = [252, 255];

const showWhisper = (info: string) =>
  EventMgr.raiseEvent('NEW_CHAT_MSG', [{ info, front: BLUE, bg: WHITE, type: CHAT_TYPE.PRIVATE }]);

/** The last whispers, which are shown before anybody has read them. */
let whispers: { readonly line: string; readonly at: number }[] = [];
const onTheWay = () => whispers.filter(({ at }) => !hasArrived(at));

export function forgetWhispers() {
  whispers = [];
}

/** The connection has gone, and perhaps what was on its way with it. */
export function tellLostWhispers() {
  const lost = onTheWay();
  forgetWhispers();
  // Behind the name: the address of a picture reaches to the end of the line.
  for (const { line } of lost) showWhisper(line.replace(/^\S+/, '$& （网络中断，可能没有送达）'));
}

/**
 * Says a line. Its first signs tell to whom: "!" shouts, "!!" speaks to the team, "!~" to the guild, "/name " whispers.
 * The server repeats none of the player's whispers, so they are shown at once. False when the line could not leave.
 */
export function say(line: string): boolean {
  const isWhisper = line.startsWith('/');
  const [name = ''] = line.slice(1).split(' ');
  const blocked = Config.G_Friend_HMD_List;
  if (isWhisper && (blocked.includes(name) || userInFriendHMD(blocked, name))) return true;
  if (!send(sendSay(line))) return false;
  if (isWhisper) {
    whispers = [...onTheWay(), { line, at: clock.monotonic() }];
    showWhisper(line);
  }
  return true;
}

/** The mark of the place where the player stands; none out of the world. */
export function ownPlace() {
  const own = ObjectRole.own;
  return own ? `{pos|(${own.grid.x},${own.grid.y})|${Mapdata.cur_id}|${Mapdata.cur_name}}` : '';
}

/** The team is told where the player is. */
export function tellTeamPlace() {
  const place = ownPlace();
  if (place) say(`!!${place}`);
}
