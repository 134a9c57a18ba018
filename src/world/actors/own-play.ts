import { boundLater } from '../../engine/bind';
import type { Cell } from '../map/directions';

/** Functions of `play` that actors call; `play/index.ts` binds them. */
export interface OwnPlay {
  /** Starts the own actor's next action when one has ended or he stands. */
  actionEndChain(): void;
  /** Redraws the map around the own actor's new cell; hunting goes on unless another action broke off the step. */
  onStepEnd(cell: Cell, isBrokenOff?: boolean): void;
  /** Minimum time between two attacks in milliseconds. */
  swingInterval(): number;
  /** Whether a spell waits until the player is ready to cast it. */
  castWaits(): boolean;
  /** Releases the locked target. */
  delhalo(id: number): void;
  /** Ends the fight and the walk after the own actor has been teleported. */
  teleported(): void;
  /** Attacks without a skill if `text`, a system message, says that the server could not arm it. */
  fightUnarmed(text: string): void;
  /** Stops the path walk and drops its goal. */
  stopmove(): void;
  /** Plays the magic-shield loop of a spell on an actor; null removes it. */
  showMagicShield(id: number, magic: number | null): void;
}

export const ownPlay = boundLater<OwnPlay>('ownPlay', {
  actionEndChain() {},
  onStepEnd() {},
  swingInterval: () => Number.POSITIVE_INFINITY,
  castWaits: () => false,
  delhalo() {},
  teleported() {},
  fightUnarmed() {},
  stopmove() {},
  showMagicShield() {},
});
