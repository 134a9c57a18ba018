import { setTimeout } from 'node:timers/promises';

/**
 * Runs `act`, which moves or removes files that were just written. Windows refuses that while a virus scanner still
 * reads them, so it is tried again for half a minute.
 */
export async function whenFree(act: () => void) {
  for (let tries = 1; ; tries++)
    try {
      return act();
    } catch (error) {
      if (tries === 300) throw error;
      await setTimeout(100);
    }
}
