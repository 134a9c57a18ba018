import { storage } from '../../engine/device/storage';
import { isRecord, parseJson } from '../../engine/json';
import { getprefixname } from '../rules/texts';

/** Nested folders. The innermost one maps ranges of frames ("0-1199") to the number of frames in one sheet. */
type ImageSetRule = { readonly [segment: string]: ImageSetRule | number };

const isRule = (value: unknown): value is ImageSetRule => isRecord(value);

let rule: ImageSetRule | undefined;

/** The rule tree that the start-up stored; it is read once. */
function readRule() {
  if (rule) return rule;
  const stored = parseJson(storage.get('g_atlasRule'));
  // Without a tree no frame has a sheet; the next start-up stores it again.
  if (isRule(stored)) rule = stored;
  return rule;
}

/** With the rule `{ data: { hum: { '0-1199': 60 } } }`, each sheet of "data/hum" holds 60 of the frames 0 to 1199. */
function findSheet(path: string) {
  const folders = path.split('/');
  const frame = Number.parseInt(folders.pop() ?? '', 10);
  let pack: ImageSetRule | number | undefined = readRule();
  for (const folder of folders) pack = isRule(pack) && Object.hasOwn(pack, folder) ? pack[folder] : undefined;
  if (folders.length === 0 || !isRule(pack)) return '';
  for (const [range, size] of Object.entries(pack)) {
    const [from = Number.NaN, to = Number.NaN] = range.split('-').map(Number);
    if (!(frame >= from && frame <= to)) continue;
    const sheetSize = Number(size);
    if (!(sheetSize > 0)) return '';
    const first = Math.floor((frame - from) / sheetSize) * sheetSize + from;
    return `${folders.join('/')}/${getprefixname(first, 6)}.plist`;
  }
  return '';
}

/** Sheets that were already found, by frame path: every drawn frame asks for its sheet, many times a second. */
const known = new Map<string, string>();

/** The sprite sheet that holds a frame, such as "data/hum/000720.plist" for "data/hum/000725"; empty for none. */
export function getImageSetNameByPath(path: string) {
  let sheet = known.get(path);
  if (sheet === undefined) {
    sheet = findSheet(path);
    if (sheet) known.set(path, sheet);
  }
  return sheet;
}

/** Forgets the found sheets, at every change of map. With `all`, also the rule, after a new one was stored. */
export function forgetImageSets(all = false) {
  known.clear();
  if (all) rule = undefined;
}
