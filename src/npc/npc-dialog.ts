import { Config } from '../defs/config';
import { director } from '../engine/tree/director';
import type { Node, Point } from '../engine/tree/node';
import { loadImg } from '../res/animation/pack-pictures';
import { loadPicture } from '../res/loading/pictures';
import { checkAndDestroyNewNpcWin } from '../ui/npc-window';
import { type DiyNpcWindowInfo, findNpcWindow, NewNpcWin } from './new-npc-win';

/** Returns the open dialog window, or opens one. */
function openDialog() {
  // Kept for its name: nothing reads it.
  Config.itemShowPlist = [];
  const open = findNpcWindow();
  if (open) return open;
  const win = Config.MainScene?.open('NewNpcWin')?.getComponent(NewNpcWin) ?? null;
  // There is nothing to close before the background comes.
  if (win) win.but_Close.active = false;
  return win;
}

/**
 * Where the server wants the window, from the middle of the screen. `toLocal` is needed because windows are smaller on
 * narrow screens.
 */
function windowPosition({ nShowType, nWindowsX, nWindowsY }: DiyNpcWindowInfo, { parent, width, height }: Node): Point {
  const edge = parent?.toLocal({ x: director.root.width, y: director.root.height }) ?? { x: 0, y: 0 };
  const x = edge.x - width / 2;
  const y = edge.y - height / 2;
  const corner = [
    // Upper left, upper right, lower left, lower right.
    [-x, y],
    [x, y],
    [-x, -y],
    [x, -y],
    // The middle.
    [0, 0],
  ][nShowType];
  if (!corner) return { x: 0, y: 0 };
  const [left = 0, top = 0] = corner;
  return { x: left + nWindowsX, y: top - nWindowsY };
}

/** Opens the window of an NPC that brings its own background; the page follows. */
export function npcDiyWinPreLoad(info: DiyNpcWindowInfo) {
  const win = openDialog();
  if (!win) return;
  win.npcBgPosObj = { isDiyNpc: true, obj: info };
  // These three are kept for their names: nothing reads them.
  Config.g_Changerpak = -1;
  Config.g_ChangerIndex = -1;
  Config.g_TempNPCLabe = false;
  const onFailed = (reason: string) => {
    console.log(reason);
    if (!win.isValid) return;
    // The common window replaces this one. Otherwise the pages of all NPCs would wait for this background for ever.
    const { pendingPage } = win;
    checkAndDestroyNewNpcWin();
    if (pendingPage !== null) npcResWinLoad(pendingPage);
  };
  const { num: packIndex, xid: pictureNumber, btnShow } = info;
  const packName = Config.g_pak_list[Number.parseInt(`${packIndex}`, 10)];
  if (packName === undefined) return onFailed('自定义npc背景图不存在');
  const setBackground = win.requestBackground();
  const onLoaded = (image?: { imgUrl: Parameters<typeof setBackground>[0] }) => {
    if (!image) return;
    if (!image.imgUrl) return onFailed('自定义npc背景图不存在');
    if (!setBackground(image.imgUrl)) return;
    win.but_Close.active = btnShow !== 0;
    const { pendingPage } = win;
    win.pendingPage = null;
    if (pendingPage !== null) win.showContent(pendingPage);
    const { x, y } = windowPosition(info, win.node);
    win.node.setPosition(x, y);
  };
  const isReleasedWithDialog = true;
  loadImg(pictureNumber, packName, onLoaded, onFailed, isReleasedWithDialog);
}

/** Shows a page in the window that the server has described, as soon as its background has been loaded. */
export function npcDiyWinContent(page: string) {
  const win = findNpcWindow();
  if (!win) return;
  if (win.hasBackground) win.showContent(page);
  else win.pendingPage = page;
}

/** Shows a page in the common window. */
export function npcResWinLoad(page: string) {
  const win = openDialog();
  if (!win) return;
  const setBackground = win.requestBackground();
  loadPicture(Config.npc_img_name, (frame) => {
    if (!frame) console.log('对话框背景图不存在');
    else if (setBackground(frame)) win.showContent(page);
  });
}
