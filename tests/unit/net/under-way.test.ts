import { beforeEach, expect, test } from 'vitest';
import { CM } from '../../../src/defs/ids';
import { TNakedAbility } from '../../../src/defs/records/ability';
import { clearInFlight, isInFlight, settleRequests, trackRequest } from '../../../src/net/in-flight';
import { packet } from '../../../src/net/message';
import { faults, Visitor } from '../sandbox/visitor';

beforeEach(clearInFlight);

/** All requests that `send` holds back while the same request waits for its answer. */
const trackedRequests = Object.entries(CM).filter(([, ident]) => {
  trackRequest(packet(ident));
  const isHeld = isInFlight(packet(ident));
  clearInFlight();
  return isHeld;
});

/** Bodies of requests that can't be read without one. All others may have an empty body. */
const requiredBodies: Readonly<Record<number, { bytes: Uint8Array }>> = {
  [CM.ADJUST_BONUS]: { bytes: new Uint8Array(TNakedAbility.size) },
};

/** Every number that a refusal may give as its reason, and no reason at all. */
const reasons = [undefined, ...Array.from({ length: 41 }, (_, index) => index - 20)];

test.each(trackedRequests)('the request %s can be sent again as soon as it has been refused', (_name, ident) => {
  const visitor = new Visitor();
  const isAnswered = () => {
    const from = visitor.received.length;
    trackRequest(packet(ident));
    visitor.ask(ident, requiredBodies[ident]);
    for (const message of visitor.received.slice(from)) settleRequests(message.ident);
    const isOpen = isInFlight(packet(ident));
    clearInFlight();
    return !isOpen;
  };
  const unansweredReasons = reasons.filter((reason) => {
    faults.refuseRequests([ident], reason === undefined ? {} : { reason });
    return !isAnswered();
  });
  expect(unansweredReasons).toEqual([]);
  // Without an ordered refusal, the sandbox answers an empty request too, from a living and from a dead player.
  const living = isAnswered();
  visitor.world.carryOutOrders({ hurt: { power: 1e9 } });
  expect({ living, dead: isAnswered() }).toEqual({ living: true, dead: true });
});
