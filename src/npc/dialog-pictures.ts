import { Config } from '../defs/config';
import { Cutout } from '../engine/pictures/cutout';
import { SpriteFrame } from '../engine/pictures/frame';
import { Sprite } from '../engine/pictures/sprite';
import { director } from '../engine/tree/director';
import { Animationmodule } from '../res/animation/animation-module';
import { loadImgData, saveLoadPath } from '../res/animation/pack-pictures';
import { SpriteAtlas } from '../res/animation/sprite-atlas';
import { resourcesMgr, type SheetPath } from '../res/loading/resources-mgr';
import { onShowTip } from '../ui/alert';
import { checkAndDestroyNewNpcWin } from '../ui/npc-window';
import type { PackPicture } from './markup/instructions';

const MISSING = '该功能自定义NPC资源缺失，请向GM反馈';
const MAY_CLOSE = `${MISSING}\r\n点击【确定】可关闭当前窗口`;

/** The path of a picture, for functions that load by path. */
export function pathOf({ pack, frame }: PackPicture) {
  const { plist, img } = loadImgData(frame, pack);
  return plist.replace(/\.plist$/, `/${img}.png`);
}

/** The picture, or null if its sheet isn't loaded. */
export function findImg({ pack, frame }: PackPicture): SpriteFrame | null {
  const { plist, img } = loadImgData(frame, pack);
  const sheet = plist && resourcesMgr.getRes(plist as SheetPath);
  return sheet ? sheet.getSpriteFrame(img) : null;
}

/**
 * Loads the sheets for all pictures of a page. If some are missing, a notice says so. If all are missing, the page
 * isn't shown, and the player may close the window.
 */
export function loadImgEx(pictures: readonly PackPicture[], done: () => void) {
  const sheets = [...new Set(pictures.map(({ pack, frame }) => loadImgData(frame, pack).plist))].filter(Boolean);
  const missing: string[] = [];
  let left = sheets.length;
  const end = () => {
    if (missing.length === 0) return done();
    console.log(`npc图片缺失：${missing}`);
    if (missing.length === sheets.length) return onShowTip(MAY_CLOSE, 2, checkAndDestroyNewNpcWin);
    onShowTip(MISSING);
    done();
  };
  if (left === 0) return end();
  for (const sheet of sheets) {
    saveLoadPath(sheet);
    resourcesMgr.handleLoad(sheet as SheetPath, (atlas) => {
      if (!atlas) missing.push(sheet);
      left -= 1;
      if (left === 0) end();
    });
  }
}

/** All pictures on the screen. */
const picturesShown = () =>
  new Set(
    [Sprite, Cutout].flatMap((Type) => director.root.all<Sprite | Cutout>(Type).map(({ frame }) => frame?.picture)),
  );

/**
 * Releases the pictures that were loaded for dialogs, once their window is closed. Pictures that are visible elsewhere
 * stay loaded, and so do the sheets of items, because the bag needs them too.
 */
export function cleanNpcDiyRes() {
  const shown = picturesShown();
  const isShown = (path: string) => {
    const copy = resourcesMgr.getRes(path);
    return (copy instanceof SpriteAtlas || copy instanceof SpriteFrame) && shown.has(copy.picture);
  };
  const unseen = Config.npcDiyRes.filter((path) => !path.includes('item') && !isShown(path));
  const inUse = Animationmodule.onReleaseAsset(unseen);
  resourcesMgr.resClean(unseen.filter((path) => !inUse.includes(path)));
  Config.npcDiyRes = [];
}
