import { Config } from '../defs/config';
import type { SpriteFrame } from '../engine/pictures/frame';
import { Sprite } from '../engine/pictures/sprite';
import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { closeButton } from '../ui/kit/index';
import { WindowTouchMove } from '../ui/kit/window-touch-move';
import { npcWindowNode } from '../ui/npc-window';
import type { WindowDefinition } from '../ui/windows';
import { updateHybirdUI } from './hybrid/hybrid-ui';
import { DialogPage } from './page/dialog-page';
import { topLeftPointToCenterPoint } from './page/page-nodes';
import { closeBubbles } from './talk/bubble';
import { closeDialog } from './talk/closing';

/** Distance of the close button from the position that the server gives. */
const closeOffestX = 30;
const closeOffestY = 30;
/** The button's upper left corner, from the upper right corner of the window. All windows have it there. */
const CLOSE_BUTTON_CORNER = { right: 44, top: 8 } as const;
/** Width of the window that NPCs share. */
const COMMON_WINDOW_WIDTH = 518;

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
  pendingPage: string | null = null;
  /** Whether the background has been loaded. */
  hasBackground = false;
  /** Identifies the latest request for a background. The results of earlier ones are ignored. */
  private latestRequest: object | null = null;

  /** The player can drag the dialog. A press on its background closes the open hint. */
  protected override onLoad() {
    const { node } = this;
    node.ensureComponent(WindowTouchMove);
    this.onPointer(node, 'touch-start', ({ target }) => target === node && closeBubbles());
    // An open bubble could cover the box into which the player drags the item.
    this.listen('dragItemHandle', closeBubbles);
  }

  /**
   * Called before a background is loaded. Returns the function that shows it, which returns false if the window no
   * longer wants this background.
   */
  requestBackground() {
    const request = {};
    this.latestRequest = request;
    return (frame: SpriteFrame | null) => {
      if (!this.isValid) console.log('npcwin被清除，无法加载背景图');
      if (!this.isValid || this.latestRequest !== request) return false;
      this.node.ensureComponent(Sprite).frame = frame;
      this.hasBackground = true;
      this.but_Close.active = true;
      return true;
    };
  }

  /** Draws a page of the NPC. If the server has sent a widget for it, such as a list of buttons, it is drawn too. */
  showContent(page: string) {
    const { node, Show_gb } = this;
    const { npcX = 0, npcY = 0 } = Config.g_GameConfigWEB?.funActivity ?? {};
    Show_gb.setSize(node.width, node.height);
    // The server's settings may move the page.
    Show_gb.setPosition(npcX, -npcY);
    this.placeCloseButton();
    if (page) Show_gb.ensureComponent(DialogPage).show(page);
    if (Config.g_hasHybridUI) updateHybirdUI(node);
    Config.g_hasHybridUI = false;
  }

  /** Puts the close button into the upper right corner, or where the server wants it in an NPC's own window. */
  private placeCloseButton() {
    const { node, but_Close } = this;
    const { testNpc_X: serverX, testNpc_Y: serverY } = Config;
    const isOwnWindow = this.npcBgPosObj !== null;
    const width = isOwnWindow ? node.width : COMMON_WINDOW_WIDTH;
    const isPlacedByServer = isOwnWindow && serverX;
    const corner = isPlacedByServer
      ? { x: serverX - closeOffestX, y: serverY - closeOffestY }
      : { x: width - CLOSE_BUTTON_CORNER.right, y: CLOSE_BUTTON_CORNER.top };
    const { x: left, y: top } = topLeftPointToCenterPoint(corner, node);
    but_Close.setPosition(left, top);
  }

  close() {
    closeDialog();
  }
}

export const newNpcWin: WindowDefinition = {
  prefab: prefab(
    'prefab/NewNpcWin',
    layout({
      name: 'NewNpcWin',
      blocks: true,
      image: { fixedSize: false },
      children: [
        { name: 'Show_gb', bind: 'Show_gb' },
        closeButton('but_Close', [0, 0], 'close', { anchor: [0, 1], bind: 'but_Close' }),
      ],
    }),
    NewNpcWin,
  ),
  placement: 'row',
};

export const findNpcWindow = () => npcWindowNode()?.getComponent(NewNpcWin) ?? null;
