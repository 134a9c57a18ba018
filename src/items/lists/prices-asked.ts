import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';
import { Asked } from '../../net/asked';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { routine } from '../../net/under-way';

/** Questions for a price: the answers don't name the thing. */
const questions = new Asked<Packet>();

export function askForPrice(question: Packet) {
  Config.G_Show_Item_Price = '';
  if (send(question)) questions.add(question);
}

/**
 * An NPC names a price. What may be that of an earlier thing doesn't count, and the last is asked about again: nobody
 * knows which questions are never answered.
 */
export function hearPrice(price: number) {
  const { waiting } = questions;
  const last = waiting.at(-1);
  questions.answered();
  if (last && waiting.some((one) => one !== last)) return askForPrice(routine(last));
  Config.G_Show_Item_Price = price;
  EventMgr.raiseEvent('ITEM_PRICED');
}
