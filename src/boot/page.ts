import { download } from '../engine/device/download';
import { clock } from '../engine/time/clock';

/** Says on the page itself why there is no game. */
export function tellOnPage(text: string) {
  const wait = document.getElementById('wait');
  const reason = wait?.querySelector('span');
  if (!wait || !reason) return;
  reason.textContent = text;
  wait.className = 'over';
}

const isReachable = async () => (await download(location.href, { cache: 'no-store' })).ok;

/** For the largest script on a slow line. */
const LONGEST_LOAD = 60_000;
/** To ask again only joins a request that was silent: its script is there by now, or a new page is needed. */
const LONGEST_JOIN = 1000;
/** The first script's name: each release has its own. */
const release = import.meta.url;
let failures = 0;
let wasSilent = false;

/**
 * Loads a script of the program. One that fails twice while the site answers will never come: a new release has
 * replaced it, or the browser remembers the first failure. Then the page is loaded anew, once: when that brings the same
 * release, and it fails again, the site itself lacks the script.
 */
export async function loadScript<M>(load: () => Promise<M>): Promise<M> {
  let cancel = () => {};
  const silence = new Promise<never>((_done, fail) => {
    const longest = wasSilent && history.state !== release ? LONGEST_JOIN : LONGEST_LOAD;
    cancel = clock.after(longest, () => {
      wasSilent = true;
      fail(new Error('a script stays away'));
    });
  });
  try {
    const script = await Promise.race([load(), silence]);
    if (history.state === release) history.replaceState(null, '');
    return script;
  } catch (error) {
    failures += 1;
    // The page's place in the history outlasts it.
    if (failures > 1 && history.state !== release && (await isReachable().catch(() => false))) {
      history.replaceState(release, '');
      location.reload();
    }
    throw error;
  } finally {
    cancel();
  }
}
