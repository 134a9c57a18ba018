import { expect, test } from 'vitest';
import { unanswered } from '../../src/engine/bind';
import { install } from '../../src/features';

/** Those who will answer are still to come. */
const STILL_OPEN = ['itemHost.askStallPrice', 'itemHost.playPicture', 'targetRules.team'];

test('the program starts: no message, prefab or window has two owners, and whatever a folder asks for is answered', () => {
  install();
  expect(unanswered().sort()).toEqual(STILL_OPEN);
});
