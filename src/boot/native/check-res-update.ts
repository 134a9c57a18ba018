import { storage } from '../../engine/device/storage';
import { isRecord } from '../../engine/json';
import { clock } from '../../engine/time/clock';
import { toUrl } from '../../res/loading/resource-path';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { md5Text } from './md5';
import { platform } from './platform';
import { sendHttp } from './save-res-to-device';

const LIST = 'resPathList.json';

/** The paths in a list of resources. Throws if the value is not such a list. */
export function pathsOf(value: unknown): string[] {
  const list = isRecord(value) && value['resPathList'];
  if (!Array.isArray(list)) throw new TypeError('no list of resources');
  return list.filter((path) => typeof path === 'string');
}

/** Forgets the device's copies of files that the server has changed since the last start. Never fails. */
export async function checkResUpdate(next: () => void) {
  const { native } = platform;
  const base = resourcesMgr.httpUrl.replace(/\/?$/, '/');
  const address = `${base}hotupdate/${LIST}`;
  try {
    const bytes = await sendHttp(`${address}?t=${clock.monotonic()}`, 'GET');
    const digest = md5Text(bytes);
    if (native && bytes.length > 0 && storage.get(address) !== digest) {
      const file = native.writablePath + LIST;
      native.writeFile(file, bytes);
      for (const path of pathsOf(JSON.parse(native.readFile(file)))) {
        // Files were fetched under their encoded names.
        const urlPath = toUrl(path);
        if (urlPath !== null) native.downloadCache.drop(base + urlPath);
      }
      // Last, so that a run that failed half-way is done again at the next start.
      storage.set(address, digest);
    }
  } catch {
    // Without a list of changes, the copies on the device are used.
  }
  next();
}
