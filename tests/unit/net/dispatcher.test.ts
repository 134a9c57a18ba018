import { expect, test, vi } from 'vitest';
import { SM } from '../../../src/defs/ids';
import { GameMessage, MessageTable } from '../../../src/net/dispatcher';
import { encodePacket, packet } from '../../../src/net/message';

test('a second handler for the same message id is refused', () => {
  const table = new MessageTable();
  table.add({ [SM.HIT]: () => {} });
  expect(() => table.add({ [SM.WALK]: () => {}, [SM.HIT]: () => {} })).toThrow(String(SM.HIT));
});

test('an error in one message handler does not stop the handling of other messages', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const handled: number[] = [];
  const waiting: number[] = [];
  GameMessage.add({
    [SM.HIT]: ({ record }) => {
      if (record === 3) throw new Error('broken');
      handled.push(record);
    },
  });
  GameMessage.queueForActor = ({ record }) => record === 1 && waiting.push(record) > 0;
  for (const record of [1, 3, 2]) GameMessage.onMsgFromSvr(encodePacket(packet(SM.HIT, { record })));
  expect(waiting).toEqual([1]);
  expect(handled).toEqual([2]);
});

test('a text from the game gate is also read if it stands between "#" and "!"', () => {
  const replies: string[] = [];
  GameMessage.sendresult = (reply) => replies.push(reply);
  for (const text of ['+GOOD!', '#+GOOD!!']) GameMessage.onMsgFromSvr(text);
  expect(replies).toEqual(['+GOOD!', '+GOOD!']);
});
