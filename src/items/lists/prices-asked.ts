import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';
import { Asked } from '../../net/asked';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { asRoutine } from '../../net/under-way';

/** Requests for a price that wait for their answers. The answers don't name the item. */
const questions = new Asked<Packet>();

export function askForPrice(question: Packet) {
  Config.G_Show_Item_Price = '';
  if (send(question)) questions.add(question);
}

/**
 * An NPC has answered with a price. If several requests were waiting, it may be the price of an earlier item: it is
 * ignored, and the price of the last item is requested again. Counting the answers doesn't help, as some never come.
 */
export function receivePrice(price: number) {
  const { waiting } = questions;
  const last = waiting.at(-1);
  questions.takeAnswered();
  const isAmbiguous = waiting.some((one) => one !== last);
  if (last && isAmbiguous) return askForPrice(asRoutine(last));
  Config.G_Show_Item_Price = price;
  EventMgr.raiseEvent('ITEM_PRICED');
}
