import { asks } from '../engine/bind';
import type { Node } from '../engine/tree/node';

/** What the tools of this folder ask of the world. It binds itself here at the start. */
export const worldView = asks('worldView', {
  /** Node of the player's own actor, while there is one. */
  ownActor: (): Node | null => null,
  /** Builds the pictures of all actors anew. */
  dressActors() {},
  /** Draws the map around the own actor again. */
  redrawMap() {},
});

export const isOwnActor = (node: Node | null) => node !== null && node === worldView.ownActor();
