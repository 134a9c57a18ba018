import { Config } from '../../defs/config';
import type { imageData } from '../../defs/records/ui';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { resourcesMgr, type SheetPath } from '../loading/resources-mgr';
import { getprefixname, PICTURES_PER_FOLDER } from '../rules/texts';
import { getImageSetNameByPath } from './image-sets';
import type { SpriteAtlas } from './sprite-atlas';

/** A picture out of a numbered pack, with the sheet that it lies in. */
export interface LoadedImage {
  data: SpriteAtlas;
  imgUrl: SpriteFrame | null;
  /** Path of the sheet, and the picture's name in it. */
  nOffset: { atlas: string; img: string };
  path: string;
}

/** Finds the sheet with picture `id` of a pack (a folder of numbered pictures), and its name there. Loads nothing. */
export function loadImgData(id: number, packName: string): imageData {
  const folderNumber = id >= PICTURES_PER_FOLDER ? Math.floor(id / PICTURES_PER_FOLDER) : '';
  const img = getprefixname(id % PICTURES_PER_FOLDER, 6);
  return { plist: getImageSetNameByPath(`data/${packName}${folderNumber}/${img}`), img };
}

/** Notes, before it is loaded, a path to release with the NPC dialog. What others have loaded stays. */
export function saveLoadPath(path: string) {
  if (!Config.npcDiyRes.includes(path) && !resourcesMgr.getRes(path)) Config.npcDiyRes.push(path);
}

/**
 * Loads picture `id` of a pack. With `isNpc`, its sheet is released when the NPC dialog closes. If there is no sheet for
 * the picture, `onLoad` is called without an image, but only if there is an `onError` too.
 */
export function loadImg(
  id: number,
  packName: string,
  onLoad: (image?: LoadedImage) => void,
  onError?: (reason: string) => void,
  isNpc = false,
) {
  const { plist, img } = loadImgData(id, packName);
  if (!plist) {
    if (!onError) return;
    onError('图集路径不匹配');
    onLoad();
    return;
  }
  if (isNpc) saveLoadPath(plist);
  resourcesMgr.handleLoad(plist as SheetPath, (data) => {
    if (!data) {
      console.log('npc背景图不存在');
      onError?.('npc背景图不存在');
      return;
    }
    const imgUrl = data.getSpriteFrame(img);
    onLoad({ data, imgUrl, nOffset: { atlas: plist, img }, path: plist.replace(/\.plist$/, '.png') });
  });
}
