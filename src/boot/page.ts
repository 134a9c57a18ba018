/** Says on the page itself why there is no game. */
export function tellOnPage(text: string) {
  const wait = document.getElementById('wait');
  const reason = wait?.querySelector('span');
  if (!wait || !reason) return;
  reason.textContent = text;
  wait.className = 'over';
}

/** The server has a page that starts with another script than this one. */
async function isOutdated() {
  const answer = await fetch(location.href, { cache: 'no-store' });
  const script = import.meta.url.replace(/^.*\//, '');
  return answer.ok && !(await answer.text()).includes(script);
}

/**
 * After a new release the scripts that this page has yet to load may be gone. Then it is loaded anew; once, for a site
 * that mixes its releases would never come to an end.
 */
export function followReleases() {
  addEventListener('vite:preloadError', async () => {
    if (history.state === import.meta.url || !(await isOutdated().catch(() => false))) return;
    history.replaceState(import.meta.url, '');
    location.reload();
  });
}
