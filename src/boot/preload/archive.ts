import type { ArchiveList } from '../../defs/archive';
import { Config } from '../../defs/config';
import { keepAtHand } from '../../engine/loader';
import { toUrl } from '../../res/resource-path';
import { resourcesMgr } from '../../res/resources-mgr';
import { platform } from '../native/platform';

/**
 * A server that names an archive in its configuration saves the start hundreds of requests. What it lacks, or all of
 * it when it cannot be had, is fetched file by file.
 */
export async function fetchArchive(progress: (ratio: number) => void, done: () => void) {
  const place = toUrl(Config.g_serverconfigtxt['archive'] ?? '');
  // A device keeps each file by itself.
  if (place && !platform.native)
    try {
      await unpack(await download(resourcesMgr.httpUrl + place, progress));
    } catch (error) {
      console.warn('no archive', error);
    }
  done();
}

async function download(url: string, progress: (ratio: number) => void): Promise<Blob> {
  const answer = await fetch(url);
  const length = Number(answer.headers.get('Content-Length'));
  if (!answer.ok || !answer.body) throw new Error(`${answer.status} for ${url}`);
  const parts: Uint8Array<ArrayBuffer>[] = [];
  let got = 0;
  for (const reader = answer.body.getReader(); ; ) {
    const { value } = await reader.read();
    if (!value) return new Blob(parts);
    parts.push(value);
    got += value.length;
    if (length > got) progress(got / length);
  }
}

async function unpack(archive: Blob) {
  const start = new DataView(await archive.slice(0, 4).arrayBuffer()).getUint32(0, true) + 4;
  const list = JSON.parse(await archive.slice(4, start).text()) as ArchiveList;
  let at = start;
  for (const [path, length] of list) {
    const place = toUrl(path);
    const content = archive.slice(at, at + length);
    at += length;
    // One that was cut short is fetched by itself.
    if (place !== null && content.size === length) keepAtHand(resourcesMgr.httpUrl + place, content);
  }
}
