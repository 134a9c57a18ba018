import type { Packet } from '../../src/net/message';
import type { Cell, GameMap } from '../data/maps';
import { tell } from '../tell';
import type { Thing } from '../world/thing';
import { type Item, kindOf, looksOf } from './item';

const WHITE = 255;
export const COINS = '金币';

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

  /** The message that the item has gone, with the id of the player who has picked it up, if any. */
  hidden(picker = 0): Packet {
    return tell('ITEMHIDE', { record: this.id, body: String(picker) });
  }

  shown(): Packet {
    const { id: record, x: param, y: tag, what } = this;
    const isGold = typeof what === 'number';
    const series = looksOf(isGold ? { Name: COINS, StdMode: 0 } : kindOf(what));
    return tell('ITEMSHOW', { record, param, tag, series, body: `${WHITE}/${isGold ? COINS : what.name}` });
  }
}
