import { Config } from '../../defs/config';
import { getImageSetNameByPath } from '../animation/image-sets';
import { resourcesMgr } from './resources-mgr';

/** Releases pictures by path. For one picture out of a sheet, releases the whole sheet. A list has to name files. */
export function clearResByUrl(url: string | readonly string[] | null | undefined) {
  if (!url) return;
  // These folders hold pictures in files of their own, and a ".plist" is the sheet itself.
  const isInSheet = typeof url === 'string' && !/^(Animation|map\/)|\.plist$/.test(url);
  resourcesMgr.resClean(isInSheet ? getImageSetNameByPath(url) : url);
}

/** Releases the sheets of the items that lay on the last map. */
export function clearMapItemCacheAssets() {
  const sheets = [...Config.g_item_clearlist];
  Config.g_item_clearlist.clear();
  for (const sheet of sheets) clearResByUrl(sheet);
}
