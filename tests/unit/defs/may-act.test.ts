import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { hold, lift, mayAct } from '../../../src/defs/may-act';

beforeEach(() => Config.resetConfig());

test('whoever is held for two reasons is free when both have gone', () => {
  const isFreeAtFirst = mayAct('strike');
  hold('stall');
  lift('map');
  const isFreeInStall = mayAct('strike');
  const isLocked = Config.Actionlock;
  lift('stall');
  expect([isFreeAtFirst, isFreeInStall, isLocked, mayAct('strike'), Config.Actionlock]).toEqual([
    false,
    false,
    true,
    true,
    false,
  ]);
});

test('a charge stops steps, not blows', () => {
  lift('map');
  hold('charge');
  expect([mayAct('move'), mayAct('steer'), mayAct('strike'), mayAct('tap')]).toEqual([false, false, true, true]);
});
