import { setTimeout } from 'node:timers/promises';

const MAX_TRIES = 300;
const RETRY_DELAY_MS = 100;

/**
 * Runs `changeFiles`, which moves or removes files that were just written. Windows refuses that while a virus scanner
 * still reads them, so it is tried again for half a minute.
 */
export async function retryWhileLocked(changeFiles: () => void) {
  for (let tries = 1; ; tries++)
    try {
      return changeFiles();
    } catch (error) {
      if (tries === MAX_TRIES) throw error;
      await setTimeout(RETRY_DELAY_MS);
    }
}
