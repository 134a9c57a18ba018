import { boundLater } from '../../engine/bind';
import type { Cell } from '../map/directions';

/** Functions of the map and the charge trail that actors need but can't import; `world/index.ts` binds them. */
export const surroundings = boundLater('surroundings', {
  /** Flag of a cell; actors are drawn translucent on cells with flag 2. */
  cellFlag: (_cell: Cell): number => 0,
  /** Called when an actor changes its action. One who stands after a charge leaves no more fading copies behind. */
  resetCollisionValueOnStanding(_id: number, _isStanding: boolean) {},
});
