import { Config } from '../../defs/config';
import { getImageSetNameByPath } from '../animation/image-sets';
import { resourcesMgr } from './resources-mgr';

/** Releases pictures by path. For a frame of an image set, its whole sheet is released. */
export function clearResByUrl(url: string | readonly string[] | null | undefined) {
  if (!url) return;
  const isInSheet = typeof url === 'string' && !/^(Animation|map\/)|\.plist$/.test(url);
  resourcesMgr.resClean(isInSheet ? getImageSetNameByPath(url) : url);
}

/** Releases the sheets of the items that lay on the last map. */
export function clearMapItemCacheAssets() {
  const sheets = [...Config.g_item_clearlist];
  Config.g_item_clearlist.clear();
  for (const sheet of sheets) clearResByUrl(sheet);
}
