import { asks } from '../../engine/bind';
import type { Cell } from '../map/directions';

/** What an actor asks of the map and the list that it stands in. They bind themselves here at the start. */
export const surroundings = asks('surroundings', {
  /** Flag of a cell; on those with 2 actors are drawn half hidden. */
  flagOf: (_cell: Cell): number => 0,
  /** An actor begins another action. */
  resetCollisionValueOnStanding(_id: number, _toStand: boolean) {},
});
