import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { hold, holdNewcomer, lift, mayAct } from '../../../src/defs/may-act';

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

test('a player can do nothing while his stall is open; after a lost connection only the map still holds him', () => {
  const acts = ['tap', 'strike', 'cast', 'move', 'travel', 'steer', 'useItem'] as const;
  const possible = () => acts.filter(mayAct);
  lift('map');
  hold('stall');
  expect(possible()).toEqual([]);
  for (const reason of ['item', 'death', 'charge', 'attackButton'] as const) hold(reason);
  holdNewcomer();
  expect(possible()).toEqual(['useItem']);
  lift('map');
  expect(possible()).toEqual(acts);
});
