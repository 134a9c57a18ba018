import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { holdPlayer, holdUntilMapReady, mayAct, releasePlayer } from '../../../src/defs/may-act';

beforeEach(() => Config.resetConfig());

test('a player who is held for two reasons can act only when both have gone', () => {
  const isFreeAtFirst = mayAct('strike');
  holdPlayer('stall');
  releasePlayer('map');
  const isFreeInStall = mayAct('strike');
  const isLocked = Config.Actionlock;
  releasePlayer('stall');
  expect([isFreeAtFirst, isFreeInStall, isLocked, mayAct('strike'), Config.Actionlock]).toEqual([
    false,
    false,
    true,
    true,
    false,
  ]);
});

test('during a charge the player can strike, but not move', () => {
  releasePlayer('map');
  holdPlayer('charge');
  expect([mayAct('move'), mayAct('steer'), mayAct('strike'), mayAct('tap')]).toEqual([false, false, true, true]);
});

test('an open stall stops all actions, and a player who enters again is held only until the map has loaded', () => {
  const acts = ['tap', 'strike', 'cast', 'move', 'travel', 'steer', 'useItem'] as const;
  const possible = () => acts.filter(mayAct);
  releasePlayer('map');
  holdPlayer('stall');
  expect(possible()).toEqual([]);
  for (const reason of ['item', 'death', 'charge', 'attackButton'] as const) holdPlayer(reason);
  holdUntilMapReady();
  expect(possible()).toEqual(['useItem']);
  releasePlayer('map');
  expect(possible()).toEqual(acts);
});
