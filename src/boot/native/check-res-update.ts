import { storage } from '../../engine/device/storage';
import { isRecord } from '../../engine/json';
import { clock } from '../../engine/time/clock';
import { toUrl } from '../../res/loading/resource-path';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { md5Text } from './md5';
import { platform } from './platform';
import { sendHttp } from './save-res-to-device';

const LIST_FILE = 'resPathList.json';

/** The paths in a list of resources. Throws if the value is not such a list. */
export function readResourcePaths(value: unknown): string[] {
  const paths = isRecord(value) && value['resPathList'];
  if (!Array.isArray(paths)) throw new TypeError('no list of resources');
  return paths.filter((path) => typeof path === 'string');
}

/** Forgets the device's copies of files that the server has changed since the last start. Never fails. */
export async function checkResUpdate(next: () => void) {
  const { native } = platform;
  const baseUrl = resourcesMgr.httpUrl.replace(/\/?$/, '/');
  const listUrl = `${baseUrl}hotupdate/${LIST_FILE}`;
  try {
    const bytes = await sendHttp(`${listUrl}?t=${clock.monotonic()}`, 'GET');
    const digest = md5Text(bytes);
    if (native && bytes.length > 0 && storage.get(listUrl) !== digest) {
      const file = native.writablePath + LIST_FILE;
      native.writeFile(file, bytes);
      for (const path of readResourcePaths(JSON.parse(native.readFile(file)))) {
        // Files were fetched under their encoded names.
        const urlPath = toUrl(path);
        if (urlPath !== null) native.downloadCache.drop(baseUrl + urlPath);
      }
      // Last, so that a run that failed half-way is done again at the next start.
      storage.set(listUrl, digest);
    }
  } catch {
    // Without a list of changes, the copies on the device are used.
  }
  next();
}
