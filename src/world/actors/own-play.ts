import { asks } from '../../engine/bind';
import type { Cell } from '../map/directions';

/** What actors ask of the player's own control. It binds itself here at the start. */
export interface OwnPlay {
  /** The own actor's action is over, or it stands: what comes next? */
  actionEndChain(): void;
  /** The own actor has arrived on a cell: the map is drawn around it, and hunting goes on unless he does already. */
  onStepEnd(cell: Cell, isBrokenOff?: boolean): void;
  /** Least time between two blows, in milliseconds. */
  swingInterval(): number;
  /** The locked target goes. */
  delhalo(id: number): void;
  /** The frames of the own blow or spell have run out. */
  actionOver(): void;
  /** The walk to a goal ends, and the goal is forgotten. */
  stopmove(): void;
  /** The loop of a magic shield around an actor: the id of its spell, or null for none. */
  showMagicShield(id: number, magic: number | null): void;
}

export const ownPlay = asks<OwnPlay>('ownPlay', {
  actionEndChain() {},
  onStepEnd() {},
  swingInterval: () => Number.POSITIVE_INFINITY,
  delhalo() {},
  actionOver() {},
  stopmove() {},
  showMagicShield() {},
});
