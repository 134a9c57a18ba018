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

const BLUE = 252;
const WHITE = 255;

const showWhisper = (info: string) =>
  EventMgr.raiseEvent('NEW_CHAT_MSG', [{ info, front: BLUE, bg: WHITE, type: CHAT_TYPE.PRIVATE }]);

/** The player's latest whispers. They are shown before the server has received them. */
let whispers: { readonly line: string; readonly at: number }[] = [];
const unconfirmedWhispers = () => whispers.filter(({ at }) => !hasArrived(at));

export function forgetWhispers() {
  whispers = [];
}

/** After a lost connection, repeats the whispers that may not have arrived, with a warning. */
export function tellLostWhispers() {
  const lost = unconfirmedWhispers();
  forgetWhispers();
  // The warning follows the name directly, because the URL of a picture reaches to the end of the line.
  for (const { line } of lost) showWhisper(line.replace(/^\S+/, '$& （网络中断，可能没有送达）'));
}

/**
 * Sends a chat line. Its prefix names the receivers: "!" shouts, "!!" speaks to the team, "!~" to the guild, "/name "
 * whispers. The server doesn't send the player's whispers back, so they are shown at once. Returns false if the line
 * couldn't be sent; a whisper to a blocked player is dropped and returns true.
 */
export function say(line: string): boolean {
  const isWhisper = line.startsWith('/');
  const [name = ''] = line.slice(1).split(' ');
  const blackList = Config.G_Friend_HMD_List;
  const isBlocked = blackList.includes(name) || userInFriendHMD(blackList, name);
  if (isWhisper && isBlocked) return true;
  if (!send(sendSay(line))) return false;
  if (isWhisper) {
    whispers = [...unconfirmedWhispers(), { line, at: clock.monotonic() }];
    showWhisper(line);
  }
  return true;
}

/** The player's position as a code for a chat line. Empty outside the world. */
export function ownPlace() {
  const own = ObjectRole.own;
  return own ? `{pos|(${own.grid.x},${own.grid.y})|${Mapdata.cur_id}|${Mapdata.cur_name}}` : '';
}

/** Sends the player's position to his team. */
export function tellTeamPlace() {
  const place = ownPlace();
  if (place) say(`!!${place}`);
}
