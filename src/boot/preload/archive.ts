import type { ArchiveList } from '../../defs/archive';
import { Config } from '../../defs/config';
import { keepAtHand } from '../../engine/device/loader';
import { clock } from '../../engine/time/clock';
import { toUrl } from '../../res/loading/resource-path';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { SERVER_CONFIG_PATH } from '../config-files/config-files';
import { applyServerConfigText } from '../config-files/server-config-text';
import { platform } from '../native/platform';

/** A connection that brings no data for so many milliseconds is given up. */
const LONGEST_SILENCE = 8000;

/** Archives that are loading or loaded, by address, so that a restarted launch scene does not fetch them again. */
const archives = new Map<string, Promise<void>>();
/** Reports the progress to the launch scene that waits now. */
let tellProgress: (ratio: number) => void = () => {};

/**
 * Fetches the archive that the server's configuration may name: one request in place of hundreds. Files that it lacks,
 * or that do not arrive, are fetched one by one later.
 */
export async function fetchArchive(progress: (ratio: number) => void, done: () => void) {
  const urlPath = toUrl(Config.g_serverconfigtxt['archive'] ?? '');
  // A native build needs no archive, because it stores each single file.
  if (urlPath && !platform.native) {
    tellProgress = progress;
    const url = resourcesMgr.httpUrl + urlPath;
    const loaded = archives.get(url) ?? load(url);
    archives.set(url, loaded);
    await loaded;
  }
  done();
}

const ignore = () => {};

/** Starts the download while the login view is built and the connection is idle. The start-up waits for it later. */
export function fetchArchiveAhead() {
  resourcesMgr.handleLoad(SERVER_CONFIG_PATH, (text) => {
    if (!text) return;
    applyServerConfigText(text);
    fetchArchive(ignore, ignore);
  });
}

async function load(url: string) {
  const controller = new AbortController();
  const inTime = async <T>(answer: Promise<T>) => {
    const cancelTimeout = clock.after(LONGEST_SILENCE, () => controller.abort());
    return answer.finally(cancelTimeout);
  };
  try {
    const answer = await inTime(fetch(url, { signal: controller.signal }));
    if (!answer.ok || !answer.body) throw new Error(`${answer.status} for ${url}`);
    const reader = answer.body.getReader();
    const readNext = async () => (await inTime(reader.read())).value;
    await unpack(readNext);
    // The browser keeps for the next visit only what was read to its end.
    readNext().catch(() => {});
  } catch (error) {
    console.warn('the archive is not whole', error);
    archives.delete(url);
  }
}

/** Each file is at hand as soon as it has arrived. */
async function unpack(readNext: () => Promise<Uint8Array<ArrayBuffer> | undefined>) {
  /** Length of the archive, as soon as it is known. */
  let total = 0;
  let taken = 0;
  let unread = new Uint8Array();
  const take = async (length: number) => {
    while (unread.length < length) {
      const part = await readNext();
      if (!part) throw new Error('cut short');
      const joined = new Uint8Array(unread.length + part.length);
      joined.set(unread);
      joined.set(part, unread.length);
      unread = joined;
      if (total) tellProgress(Math.min(1, (taken + unread.length) / total));
    }
    const content = unread.slice(0, length);
    unread = unread.subarray(length);
    taken += length;
    return content;
  };

  const listLength = new DataView((await take(4)).buffer).getUint32(0, true);
  const list = JSON.parse(new TextDecoder().decode(await take(listLength))) as ArchiveList;
  total = list.reduce((sum, [, length]) => sum + length, taken);
  for (const [path, length] of list) {
    const content = await take(length);
    const urlPath = toUrl(path);
    if (urlPath !== null) keepAtHand(resourcesMgr.httpUrl + urlPath, content);
  }
}
