import { Config } from '../defs/config';
import { SpriteFrame } from '../engine/pictures/frame';
import { OffsetSprite } from '../engine/pictures/offset-sprite';
import { Sprite } from '../engine/pictures/sprite';
import { director } from '../engine/tree/director';
import { Animationmodule } from '../res/animation/animation-module';
import { loadImgData, saveLoadPath } from '../res/animation/pack-pictures';
import { SpriteAtlas } from '../res/animation/sprite-atlas';
import { resourcesMgr, type SheetPath } from '../res/loading/resources-mgr';
import { ALERT_TYPE, onShowTip } from '../ui/alert';
import { checkAndDestroyNewNpcWin } from '../ui/npc-window';
import type { PackPicture } from './markup/instructions';

const MISSING_NOTICE = '该功能自定义NPC资源缺失，请向GM反馈';
const CLOSABLE_NOTICE = `${MISSING_NOTICE}\r\n点击【确定】可关闭当前窗口`;

/** Finds the path of a picture in a pack, for functions that load by path. */
export function picturePath({ pack, frame }: PackPicture) {
  const { plist, img } = loadImgData(frame, pack);
  return plist.replace(/\.plist$/, `/${img}.png`);
}

/** Finds a picture that has been loaded. Null if its sheet isn't loaded. */
export function findImg({ pack, frame }: PackPicture): SpriteFrame | null {
  const { plist, img } = loadImgData(frame, pack);
  const sheet = plist && resourcesMgr.getRes(plist as SheetPath);
  return sheet ? sheet.getSpriteFrame(img) : null;
}

/**
 * Loads the sheets with the pictures of an NPC's page. If some are missing, a notice says so. If all are missing, the
 * page isn't shown, and the player may close the window.
 */
export function loadImgEx(pictures: readonly PackPicture[], onLoaded: () => void) {
  const sheets = [...new Set(pictures.map(({ pack, frame }) => loadImgData(frame, pack).plist))].filter(Boolean);
  const missingSheets: string[] = [];
  let pendingCount = sheets.length;
  const finish = () => {
    if (missingSheets.length === 0) return onLoaded();
    console.log(`npc图片缺失：${missingSheets}`);
    if (missingSheets.length === sheets.length)
      return onShowTip(CLOSABLE_NOTICE, ALERT_TYPE.QUESTION, checkAndDestroyNewNpcWin);
    onShowTip(MISSING_NOTICE);
    onLoaded();
  };
  if (pendingCount === 0) return finish();
  for (const sheet of sheets) {
    // Notes the sheet, which is released when the dialog closes.
    saveLoadPath(sheet);
    resourcesMgr.handleLoad(sheet as SheetPath, (atlas) => {
      if (!atlas) missingSheets.push(sheet);
      pendingCount -= 1;
      if (pendingCount === 0) finish();
    });
  }
}

/** All pictures on the screen, which must not be released. */
const findVisiblePictures = () =>
  new Set(
    [Sprite, OffsetSprite].flatMap((Type) =>
      director.root.findComponents<Sprite | OffsetSprite>(Type).map(({ frame }) => frame?.picture),
    ),
  );

/**
 * Releases the pictures that were loaded for dialogs, once their window is closed. Pictures that are visible elsewhere
 * stay loaded, and so do the sheets of items, because the bag needs them too.
 */
export function cleanNpcDiyRes() {
  const visiblePictures = findVisiblePictures();
  const isVisible = (path: string) => {
    const asset = resourcesMgr.getRes(path);
    return (asset instanceof SpriteAtlas || asset instanceof SpriteFrame) && visiblePictures.has(asset.picture);
  };
  const hiddenPaths = Config.npcDiyRes.filter((path) => !path.includes('item') && !isVisible(path));
  const animatedPaths = Animationmodule.onReleaseAsset(hiddenPaths);
  resourcesMgr.resClean(hiddenPaths.filter((path) => !animatedPaths.includes(path)));
  Config.npcDiyRes = [];
}
