import { download } from '../engine/device/download';
import { clock } from '../engine/time/clock';

/** Says on the page itself why the game did not start. */
export function showStartError(reason: string) {
  const loadingScreen = document.getElementById('wait');
  const message = loadingScreen?.querySelector('span');
  if (!loadingScreen || !message) return;
  message.textContent = reason;
  loadingScreen.className = 'over';
}

const isReachable = async () => (await download(location.href, { cache: 'no-store' })).ok;

/** Time that the largest script may take on a slow connection. */
const MAX_LOAD_MS = 60_000;
/** Time for an attempt after a timeout. */
const MAX_RETRY_MS = 1000;
/** The first script's address: each release has its own. */
const releaseUrl = import.meta.url;
let failureCount = 0;
let hasTimedOut = false;

/** Whether this release has been loaded anew already. `history.state` is still there after a reload. */
const wasReloaded = () => history.state === releaseUrl;

/**
 * Loads a script of the program. If it fails twice although the site answers, it will never load: a new release has
 * replaced it, or the browser remembers the first failure. The page is then loaded anew, but only once: if the same
 * release fails again, the script is missing on the site.
 */
export async function loadScript<Script>(load: () => Promise<Script>): Promise<Script> {
  let cancelTimeout = () => {};
  const timeout = new Promise<never>((_resolve, reject) => {
    // After a timeout, another attempt only joins the same silent request. It gets little time, so that the page is
    // reloaded soon. After that, nothing else can help, and each attempt gets the full time.
    const maxWaitMs = hasTimedOut && !wasReloaded() ? MAX_RETRY_MS : MAX_LOAD_MS;
    cancelTimeout = clock.after(maxWaitMs, () => {
      hasTimedOut = true;
      reject(new Error('a script stays away'));
    });
  });
  try {
    const script = await Promise.race([load(), timeout]);
    if (wasReloaded()) history.replaceState(null, '');
    return script;
  } catch (error) {
    failureCount += 1;
    if (failureCount > 1 && !wasReloaded() && (await isReachable().catch(() => false))) {
      history.replaceState(releaseUrl, '');
      location.reload();
    }
    throw error;
  } finally {
    cancelTimeout();
  }
}
