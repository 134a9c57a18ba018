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

/** Not sooner is the page loaded anew once more: the site itself may lack a script. */
const PAUSE = 60_000;

/**
 * A script that fails twice while the site answers will never come: a new release has replaced it, or the browser
 * remembers the first failure. Then the page is loaded anew.
 */
export function renewWhenStuck() {
  let failures = 0;
  addEventListener('vite:preloadError', async () => {
    failures += 1;
    // The page's place in the history outlasts it.
    if (failures < 2 || clock.now() - Number(history.state) < PAUSE || !(await isReachable().catch(() => false)))
      return;
    history.replaceState(clock.now(), '');
    location.reload();
  });
}
