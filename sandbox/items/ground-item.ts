import type { Packet } from '../../src/net/message';
import type { Cell, GameMap } from '../data/maps';
import { serverPacket } from '../server-packet';
import type { GroundObject } from '../world/ground-object';
import { type Item, iconNumberOf, kindOf } from './item';

/** Number of the colour in the palette. */
const COLOUR_WHITE = 255;
export const GOLD_NAME = '金币';

/** An item, or an amount of gold, that lies on the ground. */
export class GroundItem implements GroundObject {
  readonly x: number;
  readonly y: number;

  constructor(
    readonly id: number,
    readonly map: GameMap,
    { x, y }: Cell,
    readonly itemOrGold: Item | number,
  ) {
    this.x = x;
    this.y = y;
  }

  /** The message that the item has gone, with the id of the player who has picked it up, if any. */
  hideMessage(pickerId = 0): Packet {
    return serverPacket('ITEMHIDE', { record: this.id, body: String(pickerId) });
  }

  /** The message for a player who comes near it. */
  showMessage(): Packet {
    const { id: record, x: param, y: tag, itemOrGold } = this;
    const isGold = typeof itemOrGold === 'number';
    const series = iconNumberOf(isGold ? { Name: GOLD_NAME, StdMode: 0 } : kindOf(itemOrGold));
    return serverPacket('ITEMSHOW', {
      record,
      param,
      tag,
      series,
      body: `${COLOUR_WHITE}/${isGold ? GOLD_NAME : itemOrGold.name}`,
    });
  }
}
