import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { deleteFriendRequests, notifyFriends, requestFriendship, sendFriendLists } from './friends';
import { sendWelcomeMail } from './letters';
import { mailStateMessage } from './mails';
import { findPlayerActor } from './people';
import { refundExpiredPackets, sendOpenPackets } from './red-packets';
import { leaveTeam, teamMessages } from './teams';

/** Simulated player who offers his friendship to new players. */
const GREETER_NAME = '小药仙';
const GREETING_DELAY_MS = 30_000;
/** Milliseconds after which a player who stays away leaves his team, and requests for his friendship are deleted. */
const AWAY_TIMEOUT_MS = 60_000;

/**
 * Called when a player has entered the world: he gets the news about his mails, team, red packets and friends. A
 * simulated player greets a new player by asking for his friendship.
 */
export function onEnterWorld(realm: Realm, character: Character) {
  const isNew = !character.savedData.social.isGreeted;
  sendWelcomeMail(character);
  character.send(mailStateMessage(character), ...teamMessages(character));
  refundExpiredPackets(realm, character);
  sendOpenPackets(realm, character);
  sendFriendLists(realm, character);
  notifyFriends(realm, character, { isOnline: true });
  const greeter = isNew && findPlayerActor(realm, GREETER_NAME);
  if (!greeter) return;
  realm.after(GREETING_DELAY_MS, () => {
    const { friends, blocked } = character.savedData.social;
    if (![...friends, ...blocked].some(({ name }) => name === GREETER_NAME))
      requestFriendship(realm, greeter, character);
  });
}

/** Called when a player has left the world, perhaps only for a moment. */
export function onLeaveWorld(realm: Realm, character: Character) {
  notifyFriends(realm, character, { isOnline: false });
  const { now } = realm;
  character.lastLeftAt = now;
  realm.after(AWAY_TIMEOUT_MS, () => {
    if (character.session || character.lastLeftAt !== now) return;
    leaveTeam(character);
    deleteFriendRequests(character);
  });
}
