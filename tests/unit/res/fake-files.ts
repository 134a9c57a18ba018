import { TextureSource } from 'pixi.js';
import { afterEach, beforeEach, vi } from 'vitest';
import { type FileKind, type FileKinds, useFileLoader } from '../../../src/engine/device/loader';
import { Picture } from '../../../src/engine/pictures/frame';
import { readPlist } from '../../../src/engine/pictures/plist';
import { clock } from '../../../src/engine/time/clock';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';

/** What the loader makes of a file's content. */
const decoders: { [K in FileKind]: (content: unknown) => FileKinds[K] } = {
  text: String,
  json: (value) => value,
  bytes: (bytes) => bytes as Uint8Array,
  picture: () => new Picture(new TextureSource({ width: 64, height: 32 })),
  plist: (text) => readPlist(String(text)),
  sound: () => ({ duration: 1 }),
};

/** A fake resource server. Every file takes ten milliseconds on the test's clock. */
export const files = {
  /** The contents of all files, by path. Any other file is missing. */
  contents: new Map<string, unknown>(),
  /** Load times of files that take longer or shorter than that, in milliseconds. */
  delays: new Map<string, number>(),
  /** Paths of all requested files, in order. */
  requestedPaths: [] as string[],
};

/** The description of a sprite sheet. All frames have the same size; each has its own offset. */
export const createSheetText = (frames: Record<string, string>) =>
  `<?xml version="1.0"?><!DOCTYPE plist><plist version="1.0"><dict>
  <key>frames</key><dict>${Object.entries(frames)
    .map(
      ([name, offset]) => `<key>${name}.png</key><dict><key>frame</key><string>{{2,4},{20,10}}</string>
      <key>offset</key><string>${offset}</string><key>rotated</key><false/></dict>`,
    )
    .join('')}</dict>
  <key>metadata</key><dict><key>format</key><integer>2</integer></dict></dict></plist>`;

/** Gives each test an empty browser storage and a fake resource server, whose files are in `files`. */
export function useFakeFiles() {
  beforeEach(() => {
    for (const area of ['localStorage', 'sessionStorage']) {
      const stored = new Map<string, string>();
      vi.stubGlobal(area, {
        getItem: (key: string) => stored.get(key) ?? null,
        setItem: (key: string, value: string) => stored.set(key, value),
      });
    }
    files.contents = new Map();
    files.delays = new Map();
    files.requestedPaths = [];
    resourcesMgr.cleanLoadList();
    resourcesMgr.httpUrl = 'http://server/';
    useFileLoader((url, kind, done) => {
      const path = url.replace('http://server/', '');
      files.requestedPaths.push(path);
      const [name = ''] = path.split('?');
      clock.after(files.delays.get(name) ?? 10, () => {
        const isMissing = !files.contents.has(name);
        done(isMissing ? undefined : decoders[kind](files.contents.get(name)));
      });
    });
  });
  afterEach(() => {
    // Skeletons are stored as `.dragon`, but their files have other names.
    for (const path of files.requestedPaths) resourcesMgr.resClean(decodeURI(path).replace('_ske.dbbin', '.dragon'));
    useFileLoader();
    vi.unstubAllGlobals();
  });
}
