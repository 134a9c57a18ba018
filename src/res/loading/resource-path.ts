export type ResourceType =
  'audio' | 'image' | 'text' | 'json' | 'buffer' | 'otherBuffer' | 'atlas' | 'font' | 'prefab' | 'dragon';

/** Folders of the resource server. Paths of interface pictures may leave out theirs, "resources". */
const REMOTE_FOLDERS = ['data', 'map', 'json', 'imageSetRule', 'graphics', 'wav', 'music', 'resources'];
const isRemote = (path: string) => REMOTE_FOLDERS.some((folder) => path.startsWith(folder));

/** Types of resources, which decide how a file is loaded. Types named "buffer" hold the game's own binary data. */
const TYPES_BY_EXTENSION = new Map<string, ResourceType>([
  ...['ogg', 'mp3', 'wav', 'mp4', 'm4a'].map((extension) => [extension, 'audio'] as const),
  ['jpg', 'image'],
  ['png', 'image'],
  ['txt', 'text'],
  ['json', 'json'],
  ['bin', 'buffer'],
  ['dat', 'otherBuffer'],
  ['tdm', 'otherBuffer'],
  ['plist', 'atlas'],
  ['ttf', 'font'],
  ['prefab', 'prefab'],
  ['dragon', 'dragon'],
]);

/** The full path of a request: interface pictures may leave out their folder. */
export const checkRes = (path: string) =>
  isRemote(path) || path.endsWith('.prefab') || path.endsWith('.font') ? path : `resources/${path}`;

/** Whether a full path is fetched from the resource server. Of a list, only the first path is checked. */
export const checkResPathFromOutside = (path: string | readonly string[]) =>
  isRemote((typeof path === 'string' ? path : path[0]) ?? '');

/** The type of a resource, by the extension of its path. */
export const checkType = (path: string) => TYPES_BY_EXTENSION.get(path.slice(path.lastIndexOf('.') + 1));

export const withoutExtension = (path: string) => path.replace(/\.[^./]*$/, '');

/**
 * Makes a path part of an address; `null` if it would lead out of the resources. Names come from servers and players,
 * so every path has to pass through here.
 */
export function toUrl(path: string): string | null {
  if (path.startsWith('/') || path.includes(':') || path.split(/[/\\]/).includes('..')) return null;
  try {
    return encodeURI(path).replace(/[?#]/g, encodeURIComponent);
  } catch {
    return null;
  }
}
