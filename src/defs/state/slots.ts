import type { Node } from '../../engine/tree/node';
import type { TAbility } from '../records/ability';
import type { THumFeature } from '../records/actor';
import type { SceneFlags, WindowName, WindowPlace } from '../windows';

/** What other code uses of the running scene. The game screen has all of it, the login screen only its node. */
export interface SceneSlot {
  node: Node;
  /** Window layer. */
  UIBox?: Node;
  UIMain?: Node;
  maplayer?: Node;
  dragLayer?: Node;
  btn_lock?: Node;
  /** The game gate has opened. */
  onSvrConnect?(): void;
  /** Hands the connection over from the role gate to the game gate. */
  getDataForRoleScene?(): void;
  /** 1 shows the overlay of a lost connection, any other number hides it. */
  disconnectionAniCrl?(on: number): void;
  /** Shows or hides map, HUD and windows. */
  handleQuorlMutiply?(on: number): void;
}

/** The window manager. It finds a window by its name, wherever the window stands. */
export interface MainSceneSlot extends SceneFlags {
  /** Opens a window, or brings an open one to the front; null when no feature has a window of that name. */
  open(name: WindowName, placement?: WindowPlace): Node | null;
  /** What buttons and keys do: closes an open window, opens any other or asks the server for it. */
  toggle(name: WindowName): void;
  closeWindow(name: WindowName): void;
  isOpen(name: WindowName): boolean;
  /** The open window of that name. */
  instanceOfMem(name: WindowName): Node | undefined;
  /** Shows a node above all windows, also one that isn't in the list of windows. */
  openWindow(node: Node): void;
  /** Brings a window to the front. */
  touchStartSetIndex(window: Node | null): void;
  /** Tab that the character window opens on. */
  openHumTab: number;
}

/** The part of the hero's actor that windows and rules read. */
export interface HeroActor {
  readonly id: number;
  m_Abil: TAbility | null;
  skin_feature: THumFeature | null;
  AngryValue: number;
  AngryValueMax: number;
  is_die: boolean;
}
