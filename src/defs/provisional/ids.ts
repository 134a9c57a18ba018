// Provisional: replace when the real value is known.

/** Client to server. */
export const CM_PROVISIONAL = {
  /** Answers the notice that follows the run-login line. */
  NOTICE_REPLY: 60001,
  /** Asks for the actors and items in view once more. */
  REFRESHVIEWRANGE: 45204,
  /** Asks for the sets of items once more. */
  QUERYSUITS: 60002,
} as const;

/** Server to client. */
export const SM_PROVISIONAL = {
  /** Moves the own actor to another cell of the same map. */
  SELF_TELEPORT: 60001,
  /** The player's gold, in the record field. */
  GOLDCHANGED: 60002,
  /** The price that an NPC pays for an item or asks for its repair, in the record field; -1 when he refuses. */
  ITEMPRICE: 60003,
  /** An NPC has bought an item. The record field holds its `MakeIndex`. */
  USERSELLITEM_OK: 60004,
  /** The id by which the host app knows the character, as text. */
  ROLEID: 60005,
} as const;
