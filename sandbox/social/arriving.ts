import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { askForFriendship, forgetApplicants, tellAcquaintance, tellFriends } from './friends';
import { greet } from './letters';
import { mailState } from './mails';
import { personNamed } from './people';
import { announceOpen, returnRest } from './red-packets';
import { leaveTeam, teamNews } from './teams';

/** Simulated player who offers his friendship to new players. */
const CURIOUS = '小药仙';
const CURIOUS_AFTER = 30_000;
/** Milliseconds after which a player who stays away leaves his team, and requests for his friendship are deleted. */
const PATIENCE = 60_000;

/** Called when a player has entered the world. */
export function arrive(realm: Realm, character: Character) {
  const isNew = !character.parts.social.isGreeted;
  greet(character);
  character.send(mailState(character), ...teamNews(character));
  returnRest(realm, character);
  announceOpen(realm, character);
  tellAcquaintance(realm, character);
  tellFriends(realm, character, { isOnline: true });
  const neighbour = isNew && personNamed(realm, CURIOUS);
  if (!neighbour) return;
  realm.after(CURIOUS_AFTER, () => {
    const { friends, blocked } = character.parts.social;
    if (![...friends, ...blocked].some(({ name }) => name === CURIOUS)) askForFriendship(realm, neighbour, character);
  });
}

/** Called when a player has left the world, perhaps only for a moment. */
export function depart(realm: Realm, character: Character) {
  tellFriends(realm, character, { isOnline: false });
  const { now } = realm;
  character.leftAt = now;
  realm.after(PATIENCE, () => {
    if (character.player || character.leftAt !== now) return;
    leaveTeam(character);
    forgetApplicants(character);
  });
}
