import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { askForFriendship, forgetApplicants, tellAcquaintance, tellFriends } from './friends';
import { greet } from './letters';
import { mailState } from './mails';
import { personNamed } from './people';
import { announceOpen, returnRest } from './red-packets';
import { leaveTeam, teamNews } from './teams';

/** One of the townspeople is curious about newcomers. */
const CURIOUS = '小药仙';
const CURIOUS_AFTER = 30_000;
/** Whoever stays away for so long has left his team, and turned down those who wait for his answer. */
const PATIENCE = 60_000;

/** A player has come into the world. */
export function arrive(realm: Realm, character: Character) {
  const isNew = !character.parts.social.isGreeted;
  greet(character);
  character.send(mailState(character), ...teamNews(character));
  returnRest(realm, character);
  announceOpen(realm, character);
  tellAcquaintance(realm, character);
  tellFriends(realm, character, true);
  const neighbour = isNew && personNamed(realm, CURIOUS);
  if (!neighbour) return;
  realm.after(CURIOUS_AFTER, () => {
    const { friends, blocked } = character.parts.social;
    if (![...friends, ...blocked].some(({ name }) => name === CURIOUS)) askForFriendship(realm, neighbour, character);
  });
}

/** He has gone, perhaps for a moment. */
export function depart(realm: Realm, character: Character) {
  tellFriends(realm, character, false);
  const { now } = realm;
  character.leftAt = now;
  realm.after(PATIENCE, () => {
    if (character.player || character.leftAt !== now) return;
    leaveTeam(character);
    forgetApplicants(character);
  });
}
