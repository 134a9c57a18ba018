import { Config } from '../defs/config';
import type { SpriteFrame } from '../engine/pictures/frame';
import { Sprite } from '../engine/pictures/sprite';
import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { closeButton } from '../ui/kit/index';
import { WindowTouchMove } from '../ui/kit/window-touch-move';
import { npcWindow } from '../ui/npc-window';
import type { WindowRow } from '../ui/windows';
import { updateHybirdUI } from './hybrid/hybrid-ui';
import { DialogPage } from './page/dialog-page';
import { topLeftPointToCenterPoint } from './page/place';
import { closeBubbles } from './talk/bubble';
import { closeDialog } from './talk/closing';

/** Distance of the close button from the position that the server gives. */
const closeOffestX = 30;
const closeOffestY = 30;
/** The button's upper left corner, from the upper right corner of the window. All windows have it there. */
const CLOSE = { right: 44, top: 8 } as const;
/** Width of the window that NPCs share. */
const COMMON_WIDTH = 518;

/** The server's description of a window that belongs to a single NPC. */
export interface DiyNpcWindowInfo {
  /** Image pack and number of the background. */
  num: string | number;
  xid: number;
  /** If not 0, the window has a close button. */
  btnShow: number;
  /** 0 upper left, 1 upper right, 2 lower left, 3 lower right, 4 middle. */
  nShowType: number;
  /** Distance from that position, to the right and downwards. */
  nWindowsX: number;
  nWindowsY: number;
}

/** The dialog window. All NPCs use the same one. */
export class NewNpcWin extends Component {
  declare readonly Show_gb: Node;
  declare readonly but_Close: Node;
  /** Only set if the server describes the window. */
  npcBgPosObj: { isDiyNpc: true; obj: DiyNpcWindowInfo } | null = null;
  /** A page that waits for the background. */
  waiting: string | null = null;
  /** Whether the background has been loaded. */
  isReady = false;
  /** Identifies the latest request for a background. The results of earlier ones are ignored. */
  private latestRequest: object | null = null;

  protected override onLoad() {
    const { node } = this;
    node.need(WindowTouchMove);
    this.onPointer(node, 'touch-start', ({ target }) => target === node && closeBubbles());
    // An open bubble could cover the box into which the player drags the item.
    this.listen('dragItemHandle', closeBubbles);
  }

  /** Returns a function that sets the background. It returns false if the window no longer wants this background. */
  expectBackground() {
    const request = {};
    this.latestRequest = request;
    return (frame: SpriteFrame | null) => {
      if (!this.isValid) console.log('npcwin被清除，无法加载背景图');
      if (!this.isValid || this.latestRequest !== request) return false;
      this.node.need(Sprite).frame = frame;
      this.isReady = true;
      this.but_Close.active = true;
      return true;
    };
  }

  showContent(page: string) {
    const { node, Show_gb } = this;
    const { npcX = 0, npcY = 0 } = Config.g_GameConfigWEB?.funActivity ?? {};
    Show_gb.setSize(node.width, node.height);
    Show_gb.setPosition(npcX, -npcY);
    this.placeClose();
    if (page) Show_gb.need(DialogPage).show(page);
    if (Config.g_hasHybridUI) updateHybirdUI(node);
    Config.g_hasHybridUI = false;
  }

  private placeClose() {
    const { node, but_Close } = this;
    const { testNpc_X: x, testNpc_Y: y } = Config;
    const width = this.npcBgPosObj ? node.width : COMMON_WIDTH;
    const isPlaced = this.npcBgPosObj && x;
    const corner = isPlaced ? { x: x - closeOffestX, y: y - closeOffestY } : { x: width - CLOSE.right, y: CLOSE.top };
    const { x: left, y: top } = topLeftPointToCenterPoint(corner, node);
    but_Close.setPosition(left, top);
  }

  close() {
    closeDialog();
  }
}

export const newNpcWin: WindowRow = {
  prefab: prefab(
    'prefab/NewNpcWin',
    layout({
      name: 'NewNpcWin',
      blocks: true,
      image: { fixed: false },
      children: [
        { name: 'Show_gb', bind: 'Show_gb' },
        closeButton('but_Close', [0, 0], 'close', { anchor: [0, 1], bind: 'but_Close' }),
      ],
    }),
    NewNpcWin,
  ),
  stands: 'row',
};

export const findNpcWindow = () => npcWindow()?.get(NewNpcWin) ?? null;
