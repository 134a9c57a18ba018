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
const opened = new Map<string, Promise<void>>();
/** Reports the progress to the launch scene that waits now. */
let tell: (ratio: number) => void = () => {};

/**
 * Fetches the archive that the server's configuration may name: one request in place of hundreds. Files that it lacks,
 * or that do not arrive, are fetched one by one later.
 */
export async function fetchArchive(progress: (ratio: number) => void, done: () => void) {
  const place = toUrl(Config.g_serverconfigtxt['archive'] ?? '');
  // A native build needs no archive, because it stores each single file.
  if (place && !platform.native) {
    tell = progress;
    const url = resourcesMgr.httpUrl + place;
    const ended = opened.get(url) ?? open(url);
    opened.set(url, ended);
    await ended;
  }
  done();
}

/** Starts the download while the login view is built and the connection is idle. The start-up waits for it later. */
export function fetchArchiveAhead() {
  resourcesMgr.handleLoad(SERVER_CONFIG_PATH, (text) => {
    if (!text) return;
    applyServerConfigText(text);
    fetchArchive(
      () => {},
      () => {},
    );
  });
}

async function open(url: string) {
  const line = new AbortController();
  const inTime = async <T>(answer: Promise<T>) => {
    const cancel = clock.after(LONGEST_SILENCE, () => line.abort());
    return answer.finally(cancel);
  };
  try {
    const answer = await inTime(fetch(url, { signal: line.signal }));
    if (!answer.ok || !answer.body) throw new Error(`${answer.status} for ${url}`);
    const reader = answer.body.getReader();
    const next = async () => (await inTime(reader.read())).value;
    await unpack(next);
    // The browser keeps for the next visit only what was read to its end.
    next().catch(() => {});
  } catch (error) {
    console.warn('the archive is not whole', error);
    opened.delete(url);
  }
}

/** Each file is at hand as soon as it has arrived. */
async function unpack(next: () => Promise<Uint8Array<ArrayBuffer> | undefined>) {
  let whole = 0;
  let taken = 0;
  let rest = new Uint8Array();
  const take = async (length: number) => {
    while (rest.length < length) {
      const part = await next();
      if (!part) throw new Error('cut short');
      const joined = new Uint8Array(rest.length + part.length);
      joined.set(rest);
      joined.set(part, rest.length);
      rest = joined;
      if (whole) tell(Math.min(1, (taken + rest.length) / whole));
    }
    const content = rest.slice(0, length);
    rest = rest.subarray(length);
    taken += length;
    return content;
  };

  const head = new DataView((await take(4)).buffer).getUint32(0, true);
  const list = JSON.parse(new TextDecoder().decode(await take(head))) as ArchiveList;
  whole = list.reduce((sum, [, length]) => sum + length, taken);
  for (const [path, length] of list) {
    const content = await take(length);
    const place = toUrl(path);
    if (place !== null) keepAtHand(resourcesMgr.httpUrl + place, content);
  }
}
