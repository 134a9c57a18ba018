import { clock } from '../engine/time/clock';

/** Says on the page itself why there is no game. */
export function tellOnPage(text: string) {
  const wait = document.getElementById('wait');
  const reason = wait?.querySelector('span');
  if (!wait || !reason) return;
  reason.textContent = text;
  wait.className = 'over';
}

const isReachable = async () => (await fetch(location.href, { cache: 'no-store' })).ok;

/** For the largest script on a slow line. */
const LONGEST_LOAD = 60_000;
/** Not sooner is the page loaded anew once more: the site itself may lack a script. */
const PAUSE = 60_000;
let failures = 0;

/**
 * Loads a script of the program. One that fails twice while the site answers will never come: a new release has
 * replaced it, or the browser remembers the first failure. Then the page is loaded anew.
 */
export async function loadScript<M>(load: () => Promise<M>): Promise<M> {
  let cancel = () => {};
  const silence = new Promise<never>((_done, fail) => {
    cancel = clock.after(LONGEST_LOAD, () => fail(new Error('a script stays away')));
  });
  try {
    return await Promise.race([load(), silence]);
  } catch (error) {
    failures += 1;
    // The page's place in the history outlasts it.
    const isFresh = clock.now() - Number(history.state) < PAUSE;
    if (failures > 1 && !isFresh && (await isReachable().catch(() => false))) {
      history.replaceState(clock.now(), '');
      location.reload();
    }
    throw error;
  } finally {
    cancel();
  }
}
