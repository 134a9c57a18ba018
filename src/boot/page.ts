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

/** Milliseconds that the largest script may take on a slow connection. */
const LONGEST_LOAD = 60_000;
/** Milliseconds for a second attempt. It only joins the first request: if that stays silent, the page is reloaded. */
const LONGEST_JOIN = 1000;
/** The first script's name: each release has its own. */
const release = import.meta.url;
let failures = 0;
let wasSilent = false;

/** Whether this release has been loaded anew already. `history.state` is still there after a reload. */
const wasReloaded = () => history.state === release;

/**
 * Loads a script of the program. If it fails twice although the site answers, it will never load: a new release has
 * replaced it, or the browser remembers the first failure. The page is then loaded anew, but only once: if the same
 * release fails again, the script is missing on the site.
 */
export async function loadScript<M>(load: () => Promise<M>): Promise<M> {
  let cancel = () => {};
  const silence = new Promise<never>((_done, fail) => {
    const longest = wasSilent && !wasReloaded() ? LONGEST_JOIN : LONGEST_LOAD;
    cancel = clock.after(longest, () => {
      wasSilent = true;
      fail(new Error('a script stays away'));
    });
  });
  try {
    const script = await Promise.race([load(), silence]);
    if (wasReloaded()) history.replaceState(null, '');
    return script;
  } catch (error) {
    failures += 1;
    if (failures > 1 && !wasReloaded() && (await isReachable().catch(() => false))) {
      history.replaceState(release, '');
      location.reload();
    }
    throw error;
  } finally {
    cancel();
  }
}
