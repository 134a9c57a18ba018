import { SM } from '../../src/defs/ids';
import { type Packet, packet } from '../../src/net/message';
import type { Cell, GameMap } from '../data/maps';
import { type Item, looksOf } from './items';

const WHITE = 255;

/** An item, or an amount of gold, that lies on the ground. */
export class GroundItem implements Cell {
  readonly id: number;
  readonly x: number;
  readonly y: number;

  constructor(
    readonly map: GameMap,
    { x, y }: Cell,
    readonly item: Item,
    readonly gold = 0,
  ) {
    this.id = item.id;
    this.x = x;
    this.y = y;
  }

  shown(): Packet {
    const { kind } = this.item;
    const place = { record: this.id, param: this.x, tag: this.y, series: looksOf(kind) };
    return packet(SM.ITEMSHOW, { ...place, text: `${WHITE}/${kind.name}` });
  }
}
