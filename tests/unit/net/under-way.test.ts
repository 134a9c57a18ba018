import { beforeEach, expect, test } from 'vitest';
import { CM } from '../../../src/defs/ids';
import { TNakedAbility } from '../../../src/defs/records/ability';
import { packet } from '../../../src/net/message';
import { forgetSent, isUnderWay, noteReceived, noteSent } from '../../../src/net/under-way';
import { faults, Visitor } from '../sandbox/visitor';

beforeEach(forgetSent);

/** All requests that `send` holds back while the same request waits for its answer. */
const heldBack = Object.entries(CM).filter(([, ident]) => {
  noteSent(packet(ident));
  const isHeld = isUnderWay(packet(ident));
  forgetSent();
  return isHeld;
});

/** Bodies of requests that can't be read without one. All others may have an empty body. */
const records: Readonly<Record<number, { bytes: Uint8Array }>> = {
  [CM.ADJUST_BONUS]: { bytes: new Uint8Array(TNakedAbility.size) },
};

/** Every number that a refusal may give as its reason, and no reason at all. */
const reasons = [undefined, ...Array.from({ length: 41 }, (_, index) => index - 20)];

test.each(heldBack)('the request %s can be sent again as soon as it has been refused', (_name, ident) => {
  const visitor = new Visitor();
  const isAnswered = () => {
    const from = visitor.received.length;
    noteSent(packet(ident));
    visitor.ask(ident, records[ident]);
    for (const message of visitor.received.slice(from)) noteReceived(message.ident);
    const isOpen = isUnderWay(packet(ident));
    forgetSent();
    return !isOpen;
  };
  const unheard = reasons.filter((reason) => {
    faults.refuse([ident], reason === undefined ? {} : { reason });
    return !isAnswered();
  });
  expect(unheard).toEqual([]);
  // Without an ordered refusal, the sandbox answers an empty request too, from a living and from a dead player.
  const living = isAnswered();
  visitor.world.order({ hurt: { power: 1e9 } });
  expect({ living, dead: isAnswered() }).toEqual({ living: true, dead: true });
});
