import { isAtHand, loadFile } from '../../engine/device/loader';
import { toUrl } from '../../res/loading/resource-path';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { platform } from '../native/platform';

/** Addresses that are in the browser's cache since an earlier pass. A native build has its own `downloadCache`. */
const fetched = new Set<string>();

/**
 * Fetches files ahead, so that later loads find them on the device. After each file, even one that failed, `settled` is
 * called with the share that is done; the last share is 1.
 */
export function fetchAll(paths: readonly string[], folder: string, settled: (ratio: number) => void) {
  let count = 0;
  const settle = () => {
    count += 1;
    settled(count / paths.length);
  };
  for (const path of paths) {
    const urlPath = toUrl(folder + path);
    const url = resourcesMgr.httpUrl + urlPath;
    const cache = platform.native?.downloadCache ?? fetched;
    const isThere = cache.has(url) || isAtHand(url);
    if (urlPath === null || url.includes('resources/resources/') || isThere) settle();
    else
      loadFile(url, 'bytes', (bytes) => {
        if (bytes) fetched.add(url);
        settle();
      });
  }
}
