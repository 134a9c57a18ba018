import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';
import { asRoutine } from '../../net/in-flight';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { UnansweredRequests } from '../../net/unanswered-requests';

/** Requests for a price that wait for their answers. The answers don't name the item. */
const pendingRequests = new UnansweredRequests<Packet>();

/** Sends a request for the price of an item. Until the answer comes, no price is known. */
export function requestPrice(priceRequest: Packet) {
  Config.G_Show_Item_Price = '';
  if (send(priceRequest)) pendingRequests.add(priceRequest);
}

/**
 * Called when an NPC answers with a price. If several requests were waiting, it may be the price of an earlier item: it
 * is ignored, and the price of the last item is requested again. Counting the answers doesn't help, as some never come.
 */
export function receivePrice(price: number) {
  const { pendingSubjects } = pendingRequests;
  const lastRequest = pendingSubjects.at(-1);
  pendingRequests.takeAnswered();
  const isAmbiguous = pendingSubjects.some((request) => request !== lastRequest);
  // A routine request, as the player himself has asked for nothing new.
  if (lastRequest && isAmbiguous) return requestPrice(asRoutine(lastRequest));
  Config.G_Show_Item_Price = price;
  EventMgr.raiseEvent('ITEM_PRICED');
}
