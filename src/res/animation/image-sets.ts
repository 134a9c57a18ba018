import { storage } from '../../engine/device/storage';
import { isRecord, parseJson } from '../../engine/json';
import { getprefixname } from '../rules/texts';

/** Nested folders. The innermost one maps ranges of frames ("0-1199") to the number of frames in one sheet. */
type ImageSetRule = { readonly [segment: string]: ImageSetRule | number };

const isRule = (value: unknown): value is ImageSetRule => isRecord(value);

let ruleTree: ImageSetRule | undefined;

/** The rules by which frames are grouped into sheets, as the start-up stored them. They are read once. */
function readRuleTree() {
  if (ruleTree) return ruleTree;
  const stored = parseJson(storage.get('g_atlasRule'));
  // Without rules no frame has a sheet; the next start-up stores it again.
  if (isRule(stored)) ruleTree = stored;
  return ruleTree;
}

/** With the rule `{ data: { hum: { '0-1199': 60 } } }`, each sheet of "data/hum" holds 60 of the frames 0 to 1199. */
function findSheetPath(path: string) {
  const folders = path.split('/');
  const frameNumber = Number.parseInt(folders.pop() ?? '', 10);
  let pack: ImageSetRule | number | undefined = readRuleTree();
  for (const folder of folders) pack = isRule(pack) && Object.hasOwn(pack, folder) ? pack[folder] : undefined;
  if (folders.length === 0 || !isRule(pack)) return '';
  for (const [rangeText, size] of Object.entries(pack)) {
    const [from = Number.NaN, to = Number.NaN] = rangeText.split('-').map(Number);
    if (!(frameNumber >= from && frameNumber <= to)) continue;
    const sheetSize = Number(size);
    if (!(sheetSize > 0)) return '';
    const firstFrame = Math.floor((frameNumber - from) / sheetSize) * sheetSize + from;
    return `${folders.join('/')}/${getprefixname(firstFrame, 6)}.plist`;
  }
  return '';
}

/** Sheets that were already found, by frame path: every drawn frame asks for its sheet, many times a second. */
const sheetPathCache = new Map<string, string>();

/** Path of the sprite sheet that holds a frame, such as "data/hum/000720.plist" for "data/hum/000725"; empty for none. */
export function getImageSetNameByPath(path: string) {
  let sheetPath = sheetPathCache.get(path);
  if (sheetPath === undefined) {
    sheetPath = findSheetPath(path);
    if (sheetPath) sheetPathCache.set(path, sheetPath);
  }
  return sheetPath;
}

/** Forgets the found sheets, at every change of map. With `includeRules`, also the rules, after new ones were stored. */
export function clearImageSetCache(includeRules = false) {
  sheetPathCache.clear();
  if (includeRules) ruleTree = undefined;
}
