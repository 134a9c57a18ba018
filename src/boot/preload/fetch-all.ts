import { isFileCached, loadFile } from '../../engine/device/loader';
import { toUrl } from '../../res/loading/resource-path';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { platform } from '../native/platform';

/** Addresses that are in the browser's cache since an earlier pass. A native build has its own `downloadCache`. */
const fetchedUrls = new Set<string>();

/**
 * Fetches files ahead, so that later loads find them on the device. After each file, even one that failed, `onProgress`
 * is called with the share that is done; the last share is 1.
 */
export function prefetchFiles(paths: readonly string[], folder: string, onProgress: (ratio: number) => void) {
  let settledCount = 0;
  const countFile = () => {
    settledCount += 1;
    onProgress(settledCount / paths.length);
  };
  for (const path of paths) {
    const urlPath = toUrl(folder + path);
    const url = resourcesMgr.httpUrl + urlPath;
    // If an address holds the folder twice, the entry of the list is taken to be wrong.
    const hasRepeatedFolder = url.includes('resources/resources/');
    const cache = platform.native?.downloadCache ?? fetchedUrls;
    const isCached = cache.has(url) || isFileCached(url);
    if (urlPath === null || hasRepeatedFolder || isCached) countFile();
    else
      loadFile(url, 'bytes', (bytes) => {
        if (bytes) fetchedUrls.add(url);
        countFile();
      });
  }
}
