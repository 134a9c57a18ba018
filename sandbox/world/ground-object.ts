import type { Packet } from '../../src/net/message';
import type { Cell, GameMap } from '../data/maps';

/** Something on the ground that everyone near can see. */
export interface GroundObject extends Cell {
  readonly id: number;
  readonly map: GameMap;
  showMessage(): Packet;
  hideMessage(): Packet;
}
