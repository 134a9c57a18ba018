import { Config } from '../../defs/config';
import type { imageData } from '../../defs/records/ui';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { resourcesMgr, type SheetPath } from '../loading/resources-mgr';
import { getprefixname } from '../rules/texts';
import { getImageSetNameByPath } from './image-sets';
import type { SpriteAtlas } from './sprite-atlas';

/** A picture out of a numbered pack, with the sheet that it lies in. */
export interface LoadedImage {
  data: SpriteAtlas;
  imgUrl: SpriteFrame | null;
  nOffset: { atlas: string; img: string };
  path: string;
}

/** Where picture `id` of a pack lies; nothing is loaded. */
export function loadImgData(id: number, kind: string): imageData {
  const group = id >= 10000 ? Math.floor(id / 10000) : '';
  const img = getprefixname(id % 10000, 6);
  return { plist: getImageSetNameByPath(`data/${kind}${group}/${img}`), img };
}

/** Notes, before it is loaded, a path to release with the NPC dialog. What others have loaded stays. */
export function saveLoadPath(path: string) {
  if (!Config.npcDiyRes.includes(path) && !resourcesMgr.getRes(path)) Config.npcDiyRes.push(path);
}

/** Loads picture `id` of a pack. With `isNpc`, its sheet is released when the NPC dialog closes. */
export function loadImg(
  id: number,
  kind: string,
  loaded: (image?: LoadedImage) => void,
  failed?: (why: string) => void,
  isNpc = false,
) {
  const { plist, img } = loadImgData(id, kind);
  if (!plist) {
    if (!failed) return;
    failed('图集路径不匹配');
    loaded();
    return;
  }
  if (isNpc) saveLoadPath(plist);
  resourcesMgr.handleLoad(plist as SheetPath, (data) => {
    if (!data) {
      console.log('npc背景图不存在');
      failed?.('npc背景图不存在');
      return;
    }
    const imgUrl = data.getSpriteFrame(img);
    loaded({ data, imgUrl, nOffset: { atlas: plist, img }, path: plist.replace(/\.plist$/, '.png') });
  });
}
