import { expect, test, vi } from 'vitest';
import { SM } from '../../../src/defs/ids';
import { GameMessage, MessageTable } from '../../../src/net/dispatcher';
import { messageText, packet } from '../../../src/net/message';

test('an id has one owner', () => {
  const table = new MessageTable();
  table.add({ [SM.HIT]: () => {} });
  expect(() => table.add({ [SM.WALK]: () => {}, [SM.HIT]: () => {} })).toThrow(String(SM.HIT));
});

test('a message waits in its actor’s queue or is handled at once; a handler that throws harms no other', () => {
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
  for (const record of [1, 3, 2]) GameMessage.onMsgFromSvr(messageText(packet(SM.HIT, { record })));
  expect(waiting).toEqual([1]);
  expect(handled).toEqual([2]);
});
