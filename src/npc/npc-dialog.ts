import { Config } from '../defs/config';
import { director } from '../engine/tree/director';
import type { Node, Point } from '../engine/tree/node';
import { loadImg } from '../res/animation/pack-pictures';
import { loadPicture } from '../res/loading/pictures';
import { checkAndDestroyNewNpcWin } from '../ui/npc-window';
import { type DiyNpcWindowInfo, findNpcWindow, NewNpcWin } from './new-npc-win';

/** The open window, or a new one. */
function openDialog() {
  Config.itemShowPlist = [];
  const open = findNpcWindow();
  if (open) return open;
  const win = Config.MainScene?.open('NewNpcWin')?.get(NewNpcWin) ?? null;
  // There is nothing to close before the background comes.
  if (win) win.but_Close.active = false;
  return win;
}

/** Position from the middle of the screen. `toLocal` is needed because windows are smaller on narrow screens. */
function placeOf({ nShowType, nWindowsX, nWindowsY }: DiyNpcWindowInfo, { parent, width, height }: Node): Point {
  const edge = parent?.toLocal({ x: director.root.width, y: director.root.height }) ?? { x: 0, y: 0 };
  const x = edge.x - width / 2;
  const y = edge.y - height / 2;
  const corner = [
    [-x, y],
    [x, y],
    [-x, -y],
    [x, -y],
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
  Config.g_Changerpak = -1;
  Config.g_ChangerIndex = -1;
  Config.g_TempNPCLabe = false;
  const failed = (why: string) => {
    console.log(why);
    if (!win.isValid) return;
    // The common window replaces this one. Otherwise the pages of all NPCs would wait for this background for ever.
    const { waiting } = win;
    checkAndDestroyNewNpcWin();
    if (waiting !== null) npcResWinLoad(waiting);
  };
  const pack = Config.g_pak_list[Number.parseInt(`${info.num}`, 10)];
  if (pack === undefined) return failed('自定义npc背景图不存在');
  const setBackground = win.expectBackground();
  const loaded = (image?: { imgUrl: Parameters<typeof setBackground>[0] }) => {
    if (!image) return;
    if (!image.imgUrl) return failed('自定义npc背景图不存在');
    if (!setBackground(image.imgUrl)) return;
    win.but_Close.active = info.btnShow !== 0;
    const { waiting } = win;
    win.waiting = null;
    if (waiting !== null) win.showContent(waiting);
    const { x, y } = placeOf(info, win.node);
    win.node.setPosition(x, y);
  };
  loadImg(info.xid, pack, loaded, failed, true);
}

/** Shows a page in the window that the server has described, as soon as its background has been loaded. */
export function npcDiyWinContent(page: string) {
  const win = findNpcWindow();
  if (!win) return;
  if (win.isReady) win.showContent(page);
  else win.waiting = page;
}

/** Shows a page in the common window. */
export function npcResWinLoad(page: string) {
  const win = openDialog();
  if (!win) return;
  const setBackground = win.expectBackground();
  loadPicture(Config.npc_img_name, (frame) => {
    if (!frame) console.log('对话框背景图不存在');
    else if (setBackground(frame)) win.showContent(page);
  });
}
