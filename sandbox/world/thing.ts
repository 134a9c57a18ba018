import type { Packet } from '../../src/net/message';
import type { Cell, GameMap } from '../data/maps';

/** Something on the ground that everyone near can see. */
export interface Thing extends Cell {
  readonly id: number;
  readonly map: GameMap;
  shown(): Packet;
  hidden(): Packet;
}
