import { asks } from '../engine/bind';
import type { Cell } from '../world/map/directions';

/** What the player can do besides walking. Those who bring it bind it at the start. */
export interface PlayerActions {
  /** A blow at the locked target. Answers whether the player did anything. */
  fight(silent?: boolean): boolean;
  /** A blow in the direction that the player faces. */
  storm(): boolean;
  /** Answers whether the spell was cast. */
  useskill(effect: number, magic: number, cell?: Cell | null, level?: number, isDouble?: boolean): boolean;
  /** The next decision of automatic hunting. */
  autoflow(): void;
  /** Goes for an item on the ground, at most `range` cells away. Answers whether there was any. */
  getMapItem(range: number, monsterFirst: boolean): boolean;
  /** Hunting may call its creature again at once. */
  summonAgain(): void;
}

export const playerActions = asks<PlayerActions>('playerActions', {
  fight: () => false,
  storm: () => false,
  useskill: () => false,
  autoflow() {},
  getMapItem: () => false,
  summonAgain() {},
});
