import { expect, test, vi } from 'vitest';
import { clock } from '../../../src/engine/time/clock';

test('the game clock follows the system clock when that is set forward, but not when it is set back', () => {
  vi.useFakeTimers({ toFake: ['Date', 'performance'] });
  const start = clock.now();
  const minutes = [0, -60, 0, 90].map((minutesSet) => {
    vi.setSystemTime(Date.now() + 60_000 * minutesSet);
    vi.advanceTimersByTime(60_000);
    return (clock.now() - start) / 60_000;
  });
  vi.useRealTimers();
  expect(minutes).toEqual([1, 2, 3, 34]);
});

test('a timer of a month does not run at once', () => {
  vi.useFakeTimers();
  const run = vi.fn();
  clock.after(30 * 86_400_000, run);
  vi.advanceTimersByTime(86_400_000);
  vi.useRealTimers();
  expect(run).not.toHaveBeenCalled();
});
