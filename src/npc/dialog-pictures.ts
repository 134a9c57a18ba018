import { Config } from '../defs/config';
import { getImageSetNameByPath } from '../res/image-sets';
import { resourcesMgr, type SheetPath } from '../res/resources-mgr';
import { onShowTip } from '../ui/alert';

const MISSING = '该功能自定义NPC资源缺失，请向GM反馈\r\n点击【确定】可关闭当前窗口';

/**
 * Loads the sheets of an NPC dialog's pictures ("data/" + pack + "/" + frame) and gives the pictures' paths.
 * When they are not there, the player may close the window.
 */
export function loadImgEx(paths: readonly string[], done: (pictures: string[]) => void, closeWindow: () => void) {
  const sheets = new Set<SheetPath>();
  const pictures: string[] = [];
  for (const path of paths) {
    const sheet = getImageSetNameByPath(path);
    if (sheet) sheets.add(sheet as SheetPath);
    const frame = path.split('/')[2];
    if (frame !== undefined) pictures.push(sheet.replace(/\.plist$/, `/${frame}.png`));
  }
  const wanted = [...sheets];
  for (const sheet of wanted) if (!Config.npcDiyRes.includes(sheet)) Config.npcDiyRes.push(sheet);
  resourcesMgr.handleLoad(wanted, (atlases) => {
    if (!atlases) return onShowTip(MISSING, 2, closeWindow);
    for (const { name } of atlases) if (!Config.itemShowPlist.includes(name)) Config.itemShowPlist.push(name);
    done(pictures);
  });
}
