import { boundLater } from '../../engine/bind';
import type { Cell } from '../map/directions';

/** Functions of map and registry that actors call; `world/index.ts` binds them. */
export const surroundings = boundLater('surroundings', {
  /** Flag of a cell; actors are drawn translucent on cells with flag 2. */
  cellFlag: (_cell: Cell): number => 0,
  /** Called when an actor changes its action. Ends the trail of a charge when the actor stands. */
  resetCollisionValueOnStanding(_id: number, _isStanding: boolean) {},
});
