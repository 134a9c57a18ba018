import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { cacheItems } from '../../items/lists/item-list';
import { hasReachedServer } from '../../net/in-flight';
import { send } from '../../net/send';
import { userInFriendHMD } from '../../res/rules/texts';
import { sendSay } from '../../scene/net/requests';
import { ObjectRole } from '../../world/actors/object-role';
import { Mapdata } from '../../world/map/map-data';

/** Colours of the palette: blue on white. */
const WHISPER_COLOUR = 252;
const WHISPER_BACKGROUND = 255;

const showWhisper = (info: string) =>
  EventMgr.raiseEvent('NEW_CHAT_MSG', [
    { info, front: WHISPER_COLOUR, bg: WHISPER_BACKGROUND, type: CHAT_TYPE.PRIVATE },
  ]);

/** The player's latest whispers. They are shown before the server has received them. */
let recentWhispers: { readonly line: string; readonly sentAt: number }[] = [];
const unconfirmedWhispers = () => recentWhispers.filter(({ sentAt }) => !hasReachedServer(sentAt));

/** Keeps the items that a line of the player links to, so that his own line can show them. */
function cacheLinkedItems(line: string) {
  const ownItems = Config.g_BagItemsList.filter((item) => item !== null);
  const linkedItems = ownItems.filter(({ MakeIndex }) => line.includes(`\\${MakeIndex}]>`));
  cacheItems(Config.g_showChatItem, linkedItems);
}

export function clearWhispers() {
  recentWhispers = [];
}

/** After a lost connection, repeats the whispers that may not have arrived, with a warning. */
export function showLostWhispers() {
  const lostWhispers = unconfirmedWhispers();
  clearWhispers();
  // The warning follows the name directly, because the URL of a picture reaches to the end of the line.
  for (const { line } of lostWhispers) showWhisper(line.replace(/^\S+/, '$& （网络中断，可能没有送达）'));
}

/**
 * Sends a chat line. Its prefix names the receivers: "!" shouts, "!!" speaks to the team, "!~" to the guild, "/name "
 * whispers. The server doesn't send the player's whispers back, so they are shown at once. Returns false if the line
 * couldn't be sent; a whisper to a blocked player is dropped and returns true.
 */
export function sendChatLine(line: string): boolean {
  const isWhisper = line.startsWith('/');
  const [name = ''] = line.slice(1).split(' ');
  const blockedNames = Config.G_Friend_HMD_List;
  // `userInFriendHMD` finds entries of the form "name:…".
  const isBlocked = blockedNames.includes(name) || userInFriendHMD(blockedNames, name);
  if (isWhisper && isBlocked) return true;
  if (!send(sendSay(line))) return false;
  if (isWhisper) {
    recentWhispers = [...unconfirmedWhispers(), { line, sentAt: clock.monotonic() }];
    // The server sends them only to the receiver.
    cacheLinkedItems(line);
    showWhisper(line);
  }
  return true;
}

/** The player's position as a code for a chat line. Empty outside the world. */
export function ownPositionCode() {
  const ownActor = ObjectRole.own;
  return ownActor ? `{pos|(${ownActor.grid.x},${ownActor.grid.y})|${Mapdata.cur_id}|${Mapdata.cur_name}}` : '';
}

/** Sends the player's position to his team. */
export function sendPositionToTeam() {
  const positionCode = ownPositionCode();
  if (positionCode) sendChatLine(`!!${positionCode}`);
}
