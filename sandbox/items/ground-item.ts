import { SM } from '../../src/defs/ids';
import { type Packet, packet } from '../../src/net/message';
import type { Cell, GameMap } from '../data/maps';
import type { Thing } from '../world/thing';
import { type Item, kindOf, looksOf } from './item';

const WHITE = 255;
const COINS = '金币';

/** An item, or an amount of gold, that lies on the ground. */
export class GroundItem implements Thing {
  readonly x: number;
  readonly y: number;

  constructor(
    readonly id: number,
    readonly map: GameMap,
    { x, y }: Cell,
    readonly what: Item | number,
  ) {
    this.x = x;
    this.y = y;
  }

  /** Tells who has picked it up, if anyone. */
  hidden(picker = 0): Packet {
    return packet(SM.ITEMHIDE, { record: this.id, text: String(picker) });
  }

  shown(): Packet {
    const { id: record, x: param, y: tag, what } = this;
    const isGold = typeof what === 'number';
    const series = looksOf(isGold ? { Name: COINS, StdMode: 0 } : kindOf(what));
    return packet(SM.ITEMSHOW, { record, param, tag, series, text: `${WHITE}/${isGold ? COINS : what.name}` });
  }
}
