/**
 * What is written and drawn over an actor's head: name, health, title, stall. The component that draws it lies on the
 * actor's node and puts itself into the actor's `labels`.
 */
export interface ActorLabels {
  /** The node shows another actor from now on. */
  begin(): void;
  /** The actor stands here now. */
  place(x: number, y: number): void;
  /** A player's look was read again; its title may be another one. */
  updateTitle(): void;
  /** The actor has gone; the node waits for the next one. */
  leave(): void;
}
