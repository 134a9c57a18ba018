export type ResourceType =
  'audio' | 'image' | 'text' | 'json' | 'buffer' | 'otherBuffer' | 'atlas' | 'font' | 'prefab' | 'dragon';

/** What lies on the resource server outside of the folder of interface pictures. */
const FOLDERS = ['data', 'map', 'json', 'imageSetRule', 'graphics', 'wav', 'music', 'resources'];
const isRemote = (path: string) => FOLDERS.some((folder) => path.startsWith(folder));

const TYPES = new Map<string, ResourceType>([
  ...['ogg', 'mp3', 'wav', 'mp4', 'm4a'].map((end) => [end, 'audio'] as const),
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

/** Whether a full path, for a list its first one, is fetched from the resource server. */
export const checkResPathFromOutside = (path: string | readonly string[]) =>
  isRemote((typeof path === 'string' ? path : path[0]) ?? '');

export const checkType = (path: string) => TYPES.get(path.slice(path.lastIndexOf('.') + 1));

export const withoutExtension = (path: string) => path.replace(/\.[^./]*$/, '');

/**
 * A path as part of an address; null when it would lead out of the resources.
 * Names come from servers and players: every one of them passes here.
 */
export function toUrl(path: string): string | null {
  if (path.startsWith('/') || path.includes(':') || path.split(/[/\\]/).includes('..')) return null;
  try {
    return encodeURI(path).replace(/[?#]/g, encodeURIComponent);
  } catch {
    return null;
  }
}
