import type { Sound } from '../../engine/device/audio';
import { type FileKind, type FileKinds, loadFile } from '../../engine/device/loader';
import type { Picture, SpriteFrame } from '../../engine/pictures/frame';
import type { SkeletonRecord } from '../../engine/pictures/skeleton';
import { SkeletonAtlas } from '../../engine/pictures/skeleton-atlas';
import { clock } from '../../engine/time/clock';
import { type Prefab, prefabs } from '../../engine/tree/prefab';
import { parsePlist } from '../animation/sheet';
import { SpriteAtlas } from '../animation/sprite-atlas';
import { LoadQueues } from './load-queues';
import { PrefetchedFiles } from './prefetched-files';
import { checkRes, checkResPathFromOutside, checkType, toUrl, withoutExtension } from './resource-path';

export type PicturePath = `${string}.png` | `${string}.jpg`;
export type SheetPath = `${string}.plist`;

type CachedResource = SpriteFrame | SpriteAtlas | SkeletonRecord;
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
export type ResourceRequest = string | readonly string[];
/** Receives `false` if the request failed. For texts, JSON and data files, also receives the path. */
export type LoadCallback<R> = (result: ResultOf<R> | false, path?: string) => void;
type AnyCallback = (result: unknown, path?: string) => void;
/** The result of a request that failed. */
const FAILED = false;

/** The desktop shell's own copy of the resource package. */
export interface ShellFiles {
  /** Address of the copy. */
  readonly baseUrl: string;
  has(path: string): boolean;
  save(url: string): void;
}

interface CacheEntry {
  resource: CachedResource;
  /** The picture that a release frees. Everything that still shows it then shows nothing. */
  picture: Picture;
}

/** Texts and JSON are never kept, nor are the files that ship with the client. */
const isCacheable = (paths: readonly string[]) =>
  checkResPathFromOutside(paths) && !/\.(json|txt)/.test(paths[0] ?? '');
const toFullPaths = (request: ResourceRequest) => (typeof request === 'string' ? [request] : request).map(checkRes);

/** The files that a picture or sheet consists of, and their kinds. */
const pictureFilesOf = (path: string): [string, FileKind][] => {
  const type = checkResPathFromOutside(path) && checkType(path);
  if (type === 'image') return [[path, 'picture']];
  if (type !== 'atlas') return [];
  return [
    [path, 'plist'],
    [`${withoutExtension(path)}.png`, 'picture'],
  ];
};

/** The addresses of all files that belong to a resource. */
function filesOf(url: string) {
  const name = withoutExtension(url);
  if (url.endsWith('.plist')) return [url, `${name}.png`];
  if (url.endsWith('.dragon')) return [`${name}_ske.dbbin`, `${name}_tex.json`, `${name}_tex.png`];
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
  /** Set in the desktop application. */
  localCopy: ShellFiles | null = null;
  /** Addresses of files that the desktop application has yet to save. */
  readonly saveMark = new Set<string>();
  private readonly cache = new Map<string, CacheEntry>();
  private readonly prefetched = new PrefetchedFiles();
  private readonly queues = new LoadQueues({
    load: (request, onLoad) => this.handleLoad(request, onLoad),
    prefetch: (request) => {
      if (this.getRes(request)) return;
      for (const path of toFullPaths(request)) {
        const baseUrl = this.chooseBaseUrl(path);
        for (const [file, kind] of pictureFilesOf(path))
          this.prefetched.prefetch(file, (onLoad) => this.requestFile(baseUrl, file, kind, onLoad));
      }
    },
    discardPrefetched: (request) => {
      for (const [file] of toFullPaths(request).flatMap(pictureFilesOf)) this.prefetched.discard(file);
    },
  });

  /** Gives the stored copy at once, or loads the files now, without waiting in the queues. */
  handleLoad<const R extends ResourceRequest>(request: R, onLoad: LoadCallback<R>) {
    if (request.length === 0) return onLoad(FAILED);
    const cached = this.getRes(request);
    if (cached) onLoad(cached);
    else this.loadRes(request, onLoad);
  }

  /** The stored copy; of a list all of them or none. */
  getRes<const R extends ResourceRequest>(request: R): ResultOf<R> | false {
    const paths = toFullPaths(request);
    if (!isCacheable(paths)) return false;
    const resources = paths.map((path) => this.findCached(path)?.resource);
    if (resources.length === 0 || resources.includes(undefined)) return false;
    return (typeof request === 'string' ? resources[0] : resources) as ResultOf<R>;
  }

  /** Loads the files now, even if a copy is stored. What doesn't come from the resource server can only be a prefab. */
  loadRes<const R extends ResourceRequest>(request: R, onLoad: LoadCallback<R>) {
    const callback = onLoad as AnyCallback;
    const paths = toFullPaths(request);
    const [path = ''] = paths;
    const type = checkType(path);
    if (typeof request !== 'string') this.loadList(paths, callback);
    else if (checkResPathFromOutside(path)) this.loadRemote(path, callback);
    else if (type === 'prefab') prefabs.load(withoutExtension(path), (prefab) => callback(prefab ?? FAILED));
    else callback(FAILED);
  }

  /**
   * Gives the stored copy at once, or queues the request. When the map changes, a queued request is dropped, unless it
   * is for an NPC, and `onLoad` is never called.
   */
  resLoad<const R extends string | string[]>(request: R, onLoad: (result: ResultOf<R> | false) => void) {
    const cached = this.getRes(request);
    if (cached) onLoad(cached);
    else this.queues.add(request, onLoad);
  }

  /** Called by the scene in every frame, and also by the login view and role select while they are shown. */
  update() {
    this.queues.loadNext();
    // In each frame, the desktop application saves one of the resources that it lacks.
    const [url] = this.saveMark;
    if (url === undefined || !this.localCopy) return;
    this.saveMark.delete(url);
    for (const file of filesOf(url)) this.localCopy.save(file);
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

  /** Releases stored resources. Everything that still shows them shows nothing from now on. */
  resClean(request: ResourceRequest) {
    const paths = toFullPaths(request);
    if (!isCacheable(paths)) return;
    for (const path of paths) {
      this.cache.get(path)?.picture.release();
      this.cache.delete(path);
    }
  }

  private findCached(path: string) {
    return this.cache.get(path) ?? this.cache.get(`resources/${path}`);
  }

  /** If a file was loaded twice, the first copy is kept. */
  private addToCache(path: string, picture: Picture, createResource: () => CachedResource): CachedResource {
    const existing = this.findCached(path);
    if (existing) {
      picture.release();
      return existing.resource;
    }
    const resource = createResource();
    this.cache.set(path, { resource, picture });
    return resource;
  }

  /**
   * Chooses where a file comes from: the desktop application's copy or the resource server. What the application lacks, it
   * saves later.
   */
  private chooseBaseUrl(path: string) {
    const { httpUrl } = this;
    // An unsafe path is never requested, and must not be saved either.
    if (!this.localCopy || toUrl(path) === null) return httpUrl;
    if (this.localCopy.has(path)) return this.localCopy.baseUrl;
    // Not encoded: the application saves the file under the path for which it is asked here.
    this.saveMark.add(httpUrl + path);
    return httpUrl;
  }

  /** Only for texts, JSON and data files, `onLoad` also receives the path, as `LoadCallback` promises. */
  private loadRemote(path: string, onLoad: AnyCallback) {
    const baseUrl = this.chooseBaseUrl(path);
    switch (checkType(path)) {
      case 'image':
        return this.loadPicture(baseUrl, path, onLoad);
      case 'atlas':
        return this.loadSheet(baseUrl, path, onLoad);
      case 'dragon':
        return this.loadSkeleton(baseUrl, path, onLoad);
      case 'text':
        return this.fetchFile(baseUrl, path, 'text', (text) => onLoad(text ?? FAILED, path));
      case 'json':
        return this.fetchFile(baseUrl, path, 'json', (value) => {
          if (value === undefined) return onLoad(FAILED);
          onLoad(value, path);
          // The caller receives the empty value, and the player a notice.
          if (!value) this.onEmptyFile(path);
        });
      case 'audio':
        return this.fetchFile(baseUrl, path, 'sound', (sound) => onLoad(sound ?? FAILED));
      case 'buffer':
        return this.fetchFile(baseUrl, path, 'bytes', (bytes) => onLoad(bytes ?? FAILED));
      case 'otherBuffer':
        return this.fetchFile(baseUrl, path, 'bytes', (bytes) => (bytes ? onLoad(bytes, path) : onLoad(FAILED)));
      default:
        onLoad(FAILED);
    }
  }

  /** Loads a single picture and keeps it for later requests. */
  private loadPicture(baseUrl: string, path: string, onLoad: AnyCallback) {
    this.fetchFile(baseUrl, path, 'picture', (picture) =>
      onLoad(picture ? this.addToCache(path, picture, () => picture.createFrame()) : FAILED),
    );
  }

  /** Loads a sprite sheet: first the description of its frames, then the picture that contains them. */
  private loadSheet(baseUrl: string, path: string, onLoad: AnyCallback) {
    this.fetchFile(baseUrl, path, 'plist', (description) => {
      const frames = description && parsePlist(description);
      if (!frames) return onLoad(FAILED);
      this.fetchFile(baseUrl, `${withoutExtension(path)}.png`, 'picture', (picture) =>
        onLoad(picture ? this.addToCache(path, picture, () => new SpriteAtlas(path, picture, frames)) : FAILED),
      );
    });
  }

  /** Three files under one name: bones, picture, and where the parts lie in it. */
  private loadSkeleton(baseUrl: string, path: string, onLoad: AnyCallback) {
    const name = withoutExtension(path);
    this.fetchFile(baseUrl, `${name}_ske.dbbin`, 'bytes', (asset) => {
      if (!asset) return onLoad(FAILED);
      this.fetchFile(baseUrl, `${name}_tex.png`, 'picture', (picture) => {
        if (!picture) return onLoad(FAILED);
        this.fetchFile(baseUrl, `${name}_tex.json`, 'json', (atlas) => {
          if (atlas) {
            const createSkeleton = () => ({ asset, atlasAsset: new SkeletonAtlas(JSON.stringify(atlas), picture) });
            return onLoad(this.addToCache(path, picture, createSkeleton));
          }
          picture.release();
          onLoad(FAILED);
        });
      });
    });
  }

  /**
   * Loads all paths at once, which must be pictures or sheets of the resource server. `onLoad` receives the results in
   * the order of the paths, or `false` if one fails.
   */
  private loadList(paths: readonly string[], onLoad: AnyCallback) {
    const type = checkType(paths[0] ?? '');
    if (!checkResPathFromOutside(paths) || (type !== 'image' && type !== 'atlas')) {
      console.log(`该资源类型不支持批量加载：${paths}`);
      return onLoad(FAILED);
    }
    const results: unknown[] = [];
    let remainingCount = paths.length;
    paths.forEach((path, index) => {
      const onResult: AnyCallback = (result) => {
        if (remainingCount === 0) return;
        if (result === FAILED) {
          remainingCount = 0;
          return onLoad(FAILED);
        }
        results[index] = result;
        remainingCount -= 1;
        if (remainingCount === 0) onLoad(results);
      };
      if (type === 'image') this.loadPicture(this.chooseBaseUrl(path), path, onResult);
      else this.loadSheet(this.chooseBaseUrl(path), path, onResult);
    });
  }

  /** Takes a file that was fetched early, or requests it. */
  private fetchFile<K extends FileKind>(
    baseUrl: string,
    path: string,
    kind: K,
    onLoad: (content: FileKinds[K] | undefined) => void,
  ) {
    const wasFetchedEarly = this.prefetched.take(path, onLoad as (content: unknown) => void);
    if (!wasFetchedEarly) this.requestFile(baseUrl, path, kind, onLoad);
  }

  /** Loads a file from the resource server or the desktop application's copy. */
  private requestFile<K extends FileKind>(
    baseUrl: string,
    path: string,
    kind: K,
    onLoad: (content: FileKinds[K] | undefined) => void,
  ) {
    const urlPath = toUrl(path);
    if (urlPath === null) return onLoad(undefined);
    // Lists and settings change without notice: no cache may answer for them.
    const isSetting = (kind === 'text' || kind === 'json') && !this.localCopy;
    const query = isSetting ? `?t=${clock.now()}` : '';
    loadFile(`${baseUrl}${urlPath}${query}`, kind, onLoad);
  }
}

export const resourcesMgr = new ResourcesMgr();
