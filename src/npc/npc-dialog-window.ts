import { Component } from '../engine/component';
import type { SpriteFrame } from '../engine/frame';
import type { Node } from '../engine/node';
import { Sprite } from '../engine/sprite';
import { npcWindow } from '../ui/npc-window';

/** What the server says about the window of an NPC that brings its own. */
export interface DiyNpcWindowInfo {
  /** Image pack and number of the background. */
  num: string | number;
  xid: number;
  /** Non-zero: the player can close it. */
  btnShow: number;
  /** 0 upper left, 1 upper right, 2 lower left, 3 lower right, 4 middle. */
  nShowType: number;
  /** To the right and downwards from there. */
  nWindowsX: number;
  nWindowsY: number;
}

/** The one window in which NPCs talk. Whoever draws the pages brings the rest of it. */
export abstract class NpcDialogWindow extends Component {
  declare readonly but_Close: Node;
  /** Set on a window that the server describes. */
  npcBgPosObj: { isDiyNpc: true; obj: DiyNpcWindowInfo } | null = null;
  /** A page that waits for the background. */
  cb: (() => void) | null = null;
  /** The background has come. */
  isReady = false;
  /** The background that was asked for last; an earlier one comes too late. */
  private wanted: object | null = null;

  abstract showContent(page: string, isDiyNpc?: boolean, info?: DiyNpcWindowInfo): void;

  /** Begins to wait for a background; the answer takes it, and tells whether the window still wants it. */
  expectBackground() {
    const request = {};
    this.wanted = request;
    return (frame: SpriteFrame | null) => {
      if (!this.isValid) console.log('npcwin被清除，无法加载背景图');
      if (!this.isValid || this.wanted !== request) return false;
      this.node.need(Sprite).frame = frame;
      this.isReady = true;
      this.but_Close.active = true;
      return true;
    };
  }
}

export const findNpcWindow = () => npcWindow()?.get(NpcDialogWindow) ?? null;
