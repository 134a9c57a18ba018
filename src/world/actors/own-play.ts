import { boundLater } from '../../engine/bind';
import type { Cell } from '../map/directions';

/** Functions of `play` that actors call; `play/index.ts` binds them. */
export interface OwnPlay {
  /** Starts the own actor's next action when one has ended or he stands. */
  actionEndChain(): void;
  /** Redraws the map around the own actor's new cell; hunting goes on unless another action interrupted the step. */
  onStepEnd(cell: Cell, isInterrupted?: boolean): void;
  /** Minimum time between two attacks in milliseconds. */
  attackIntervalMs(): number;
  /** Whether a spell waits until the player is ready to cast it. */
  isSpellPending(): boolean;
  /** Releases the locked target. */
  delhalo(id: number): void;
  /** Ends the fight and the walk after the own actor has been teleported. */
  onTeleported(): void;
  /** Attacks without a skill if `text`, a system message, says that the server could not arm it. */
  attackIfSkillFailed(text: string): void;
  /** Stops the path walk and drops its goal. */
  stopmove(): void;
  /** Plays the magic-shield loop of a spell on an actor; null removes it. */
  showMagicShield(id: number, magicId: number | null): void;
}

/** Functions of the folder `play` that this one needs but can't import. `OwnPlay` explains them; `play` binds them. */
export const ownPlay = boundLater<OwnPlay>('ownPlay', {
  actionEndChain() {},
  onStepEnd() {},
  attackIntervalMs: () => Number.POSITIVE_INFINITY,
  isSpellPending: () => false,
  delhalo() {},
  onTeleported() {},
  attackIfSkillFailed() {},
  stopmove() {},
  showMagicShield() {},
});
