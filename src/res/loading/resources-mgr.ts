import type { Sound } from '../../engine/device/audio';
import { type FileKind, type FileKinds, loadFile } from '../../engine/device/loader';
import type { Picture, SpriteFrame } from '../../engine/pictures/frame';
import type { SkeletonRecord } from '../../engine/pictures/skeleton';
import { SkeletonAtlas } from '../../engine/pictures/skeleton-atlas';
import { clock } from '../../engine/time/clock';
import { type Prefab, prefabs } from '../../engine/tree/prefab';
import { parsePlist } from '../animation/sheet';
import { SpriteAtlas } from '../animation/sprite-atlas';
import { EarlyFiles } from './early-files';
import { LoadQueues } from './load-queues';
import { checkRes, checkResPathFromOutside, checkType, toUrl, withoutExtension } from './resource-path';

export type PicturePath = `${string}.png` | `${string}.jpg`;
export type SheetPath = `${string}.plist`;

type Stored = SpriteFrame | SpriteAtlas | SkeletonRecord;
/** Type of a loaded resource by its path's extension; `unknown` if the path is only known as `string`. */
export type ResourceOf<P extends string> = string extends P
  ? unknown
  : P extends PicturePath
    ? SpriteFrame
    : P extends SheetPath
      ? SpriteAtlas
      : P extends `${string}.dragon`
        ? SkeletonRecord
        : P extends `${string}.txt`
          ? string
          : P extends `${string}.prefab`
            ? Prefab
            : P extends `${string}.${'bin' | 'dat' | 'tdm'}`
              ? Uint8Array
              : P extends `${string}.${'ogg' | 'mp3' | 'wav' | 'mp4' | 'm4a'}`
                ? Sound
                : unknown;
type ResultOf<R> = R extends string
  ? ResourceOf<R>
  : R extends readonly (infer P extends string)[]
    ? ResourceOf<P>[]
    : never;
export type Request = string | readonly string[];
/** Receives `false` if the request failed. For texts, JSON and data files, also receives the path. */
export type Done<R> = (result: ResultOf<R> | false, path?: string) => void;
type AnyDone = (result: unknown, path?: string) => void;

/** The desktop shell's own copy of the resource package. */
export interface ShellFiles {
  /** Address of the copy. */
  readonly folder: string;
  holds(path: string): boolean;
  save(url: string): void;
}

interface Entry {
  copy: Stored;
  /** The picture that a release frees. Everything that still shows it then shows nothing. */
  picture: Picture;
}

/** Texts and JSON are never kept, nor are the files that ship with the client. */
const isKept = (paths: readonly string[]) => checkResPathFromOutside(paths) && !/\.(json|txt)/.test(paths[0] ?? '');
const normalise = (request: Request) => (typeof request === 'string' ? [request] : request).map(checkRes);

/** The files that a picture or sheet consists of, and their kinds. */
const picturesOf = (path: string): [string, FileKind][] => {
  const type = checkResPathFromOutside(path) && checkType(path);
  if (type === 'image') return [[path, 'picture']];
  if (type !== 'atlas') return [];
  return [
    [path, 'plist'],
    [`${withoutExtension(path)}.png`, 'picture'],
  ];
};

/** The files behind one address. */
function filesOf(url: string) {
  const base = withoutExtension(url);
  if (url.endsWith('.plist')) return [url, `${base}.png`];
  if (url.endsWith('.dragon')) return [`${base}_ske.dbbin`, `${base}_tex.json`, `${base}_tex.png`];
  return [url];
}

/**
 * Loads every file that isn't part of a scene. Pictures, sheets and skeletons are kept until they are released by path.
 * Everything that still shows them then goes blank at once.
 */
class ResourcesMgr {
  /** Address of the resource package, ending in "/". */
  httpUrl = (import.meta.env['VITE_RESOURCE_URL'] || '.').replace(/\/?$/, '/');
  /** Tells the player of a file without content. */
  onEmptyFile: (path: string) => void = () => {};
  shell: ShellFiles | null = null;
  /** Addresses that the shell has yet to save. */
  readonly saveMark = new Set<string>();
  private readonly stored = new Map<string, Entry>();
  private readonly early = new EarlyFiles();
  private readonly queues = new LoadQueues({
    load: (request, done) => this.handleLoad(request, done),
    fetchEarly: (request) => {
      if (this.getRes(request)) return;
      for (const path of normalise(request)) {
        const base = this.chooseBase(path);
        for (const [file, kind] of picturesOf(path))
          this.early.fetch(file, (done) => this.fetchNow(base, file, kind, done));
      }
    },
    dropEarly: (request) => {
      for (const [file] of normalise(request).flatMap(picturesOf)) this.early.drop(file);
    },
  });

  /** Gives the stored copy at once, or loads the files now, without waiting in the queues. */
  handleLoad<const R extends Request>(request: R, done: Done<R>) {
    if (request.length === 0) return done(false);
    const copy = this.getRes(request);
    if (copy) done(copy);
    else this.loadRes(request, done);
  }

  /** The stored copy; of a list all of them or none. */
  getRes<const R extends Request>(request: R): ResultOf<R> | false {
    const paths = normalise(request);
    if (!isKept(paths)) return false;
    const copies = paths.map((path) => this.find(path)?.copy);
    if (copies.length === 0 || copies.includes(undefined)) return false;
    return (typeof request === 'string' ? copies[0] : copies) as ResultOf<R>;
  }

  /** Loads without a look at the stored copies. */
  loadRes<const R extends Request>(request: R, done: Done<R>) {
    const answer = done as AnyDone;
    const paths = normalise(request);
    const [path = ''] = paths;
    const type = checkType(path);
    if (typeof request !== 'string') this.loadList(paths, answer);
    else if (checkResPathFromOutside(path)) this.loadRemote(path, answer);
    else if (type === 'prefab') prefabs.load(withoutExtension(path), (prefab) => answer(prefab ?? false));
    else answer(false);
  }

  /**
   * Gives the stored copy at once, or queues the request. When the map changes, a queued request is dropped, unless it
   * is for an NPC, and `done` is never called.
   */
  resLoad<const R extends string | string[]>(request: R, done: (result: ResultOf<R> | false) => void) {
    const copy = this.getRes(request);
    if (copy) done(copy);
    else this.queues.add(request, done);
  }

  /** Called once a frame. */
  update() {
    this.queues.next();
    const [url] = this.saveMark;
    if (url === undefined || !this.shell) return;
    this.saveMark.delete(url);
    for (const file of filesOf(url)) this.shell.save(file);
  }

  /** Drops the waiting requests of the old map. */
  cleanLoadList() {
    this.queues.clear();
  }

  /** Compares records by a member for `sort`: as numbers if both are numeric, otherwise as they are. */
  objectCompare<K extends string>(key: K) {
    return (a: Record<K, string | number>, b: Record<K, string | number>) => {
      const areNumeric = !Number.isNaN(Number(a[key])) && !Number.isNaN(Number(b[key]));
      const x = areNumeric ? Number(a[key]) : a[key];
      const y = areNumeric ? Number(b[key]) : b[key];
      if (x < y) return -1;
      return x > y ? 1 : 0;
    };
  }

  /** Releases stored copies. Everything that still shows them shows nothing from now on. */
  resClean(request: Request) {
    const paths = normalise(request);
    if (!isKept(paths)) return;
    for (const path of paths) {
      this.stored.get(path)?.picture.release();
      this.stored.delete(path);
    }
  }

  private find(path: string) {
    return this.stored.get(path) ?? this.stored.get(`resources/${path}`);
  }

  /** If a file was loaded twice, the first copy is kept. */
  private keep(path: string, picture: Picture, make: () => Stored): Stored {
    const known = this.find(path);
    if (known) {
      picture.release();
      return known.copy;
    }
    const copy = make();
    this.stored.set(path, { copy, picture });
    return copy;
  }

  /** Chooses where the files of a request come from. If the shell lacks them, it is told to save them. */
  private chooseBase(path: string) {
    const { shell, httpUrl } = this;
    if (!shell || toUrl(path) === null) return httpUrl;
    if (shell.holds(path)) return shell.folder;
    // Not encoded: the shell saves the file under the path for which it is asked here.
    this.saveMark.add(httpUrl + path);
    return httpUrl;
  }

  /** Only for texts, JSON and data files, `done` also receives the path, as `Done` promises. */
  private loadRemote(path: string, done: AnyDone) {
    const base = this.chooseBase(path);
    switch (checkType(path)) {
      case 'image':
        return this.loadPicture(base, path, done);
      case 'atlas':
        return this.loadSheet(base, path, done);
      case 'dragon':
        return this.loadSkeleton(base, path, done);
      case 'text':
        return this.fetch(base, path, 'text', (text) => done(text ?? false, path));
      case 'json':
        return this.fetch(base, path, 'json', (value) => {
          if (value === undefined) return done(false);
          done(value, path);
          if (!value) this.onEmptyFile(path);
        });
      case 'audio':
        return this.fetch(base, path, 'sound', (sound) => done(sound ?? false));
      case 'buffer':
        return this.fetch(base, path, 'bytes', (bytes) => done(bytes ?? false));
      case 'otherBuffer':
        return this.fetch(base, path, 'bytes', (bytes) => (bytes ? done(bytes, path) : done(false)));
      default:
        done(false);
    }
  }

  private loadPicture(base: string, path: string, done: AnyDone) {
    this.fetch(base, path, 'picture', (picture) =>
      done(picture ? this.keep(path, picture, () => picture.frame()) : false),
    );
  }

  private loadSheet(base: string, path: string, done: AnyDone) {
    this.fetch(base, path, 'plist', (description) => {
      const frames = description && parsePlist(description);
      if (!frames) return done(false);
      this.fetch(base, `${withoutExtension(path)}.png`, 'picture', (picture) =>
        done(picture ? this.keep(path, picture, () => new SpriteAtlas(path, picture, frames)) : false),
      );
    });
  }

  /** Three files under one name: bones, picture, and where the parts lie in it. */
  private loadSkeleton(base: string, path: string, done: AnyDone) {
    const name = withoutExtension(path);
    this.fetch(base, `${name}_ske.dbbin`, 'bytes', (asset) => {
      if (!asset) return done(false);
      this.fetch(base, `${name}_tex.png`, 'picture', (picture) => {
        if (!picture) return done(false);
        this.fetch(base, `${name}_tex.json`, 'json', (atlas) => {
          if (atlas) {
            const make = () => ({ asset, atlasAsset: new SkeletonAtlas(JSON.stringify(atlas), picture) });
            return done(this.keep(path, picture, make));
          }
          picture.release();
          done(false);
        });
      });
    });
  }

  /** Loads all paths at once. `done` receives the results in the order of the paths, or `false` if one fails. */
  private loadList(paths: readonly string[], done: AnyDone) {
    const type = checkType(paths[0] ?? '');
    if (!checkResPathFromOutside(paths) || (type !== 'image' && type !== 'atlas')) {
      console.log(`该资源类型不支持批量加载：${paths}`);
      return done(false);
    }
    const results: unknown[] = [];
    let left = paths.length;
    paths.forEach((path, index) => {
      const take: AnyDone = (result) => {
        if (left === 0) return;
        if (result === false) {
          left = 0;
          return done(false);
        }
        results[index] = result;
        left -= 1;
        if (left === 0) done(results);
      };
      if (type === 'image') this.loadPicture(this.chooseBase(path), path, take);
      else this.loadSheet(this.chooseBase(path), path, take);
    });
  }

  private fetch<K extends FileKind>(
    base: string,
    path: string,
    kind: K,
    done: (content: FileKinds[K] | undefined) => void,
  ) {
    const wasFetchedEarly = this.early.take(path, done as (content: unknown) => void);
    if (!wasFetchedEarly) this.fetchNow(base, path, kind, done);
  }

  private fetchNow<K extends FileKind>(
    base: string,
    path: string,
    kind: K,
    done: (content: FileKinds[K] | undefined) => void,
  ) {
    const urlPath = toUrl(path);
    if (urlPath === null) return done(undefined);
    // Lists and settings change without notice: no cache may answer for them.
    const isSetting = (kind === 'text' || kind === 'json') && !this.shell;
    const query = isSetting ? `?t=${clock.now()}` : '';
    loadFile(`${base}${urlPath}${query}`, kind, done);
  }
}

export const resourcesMgr = new ResourcesMgr();
