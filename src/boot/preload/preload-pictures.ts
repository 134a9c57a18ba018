import { storage } from '../../engine/device/storage';
import { type PicturePath, resourcesMgr } from '../../res/loading/resources-mgr';
import { altPreloadLists } from '../preload-list.data';

/**
 * Loads what the windows for servers of an older kind need: their pictures, and the list of monsters that have an icon
 * of their own.
 */
export function altPreLoad() {
  resourcesMgr.handleLoad(Object.values(altPreloadLists).flat() as PicturePath[], () => {});
  resourcesMgr.handleLoad('data/json/temp.json', (value) => {
    if (value) storage.set('monster_class', JSON.stringify(value));
  });
}
