import { boundLater } from '../engine/bind';
import type { Node } from '../engine/tree/node';

/** Functions of `world` that this folder needs. `world` gives the real ones at start. */
export const worldView = boundLater('worldView', {
  /** Node of the player's own actor, while there is one. */
  ownActor: (): Node | null => null,
  /** Builds the pictures of all actors anew. */
  dressActors() {},
  /** Draws the map around the own actor again. */
  redrawMap() {},
});

export const isOwnActor = (node: Node | null) => node !== null && node === worldView.ownActor();
