import type { Node } from '../../engine/node';
import type { TAbility } from '../records/ability';
import type { THumFeature } from '../records/actor';

/** What others ask of the running scene. The game screen has all of it, the login screen only its node. */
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
  OpenMyShop?(): void;
}

/** Flags of the window manager: whether a window of that kind stands open. */
export const openFlags = [
  ...(['openRole', 'openHero', 'openRank', 'openShop', 'openRecharge', 'openGuild', 'openWordlGuild'] as const),
  ...(['openMiniMap', 'openScreen', 'openShouShi', 'openShouS'] as const),
  ...(['openLookShouShi', 'openLookShouS'] as const),
] as const;
export type OpenFlag = (typeof openFlags)[number];

/** The window manager. A window is known by the name of its node. */
export interface MainSceneSlot extends Readonly<Record<OpenFlag, boolean>> {
  /** Opens a window, or brings an open one to the front; null when there is none of that name. */
  open(name: string): Node | null;
  /** What buttons and keys do: closes an open window, opens any other or asks the server for it. */
  toggle(name: string): void;
  closeWindow(name: string): void;
  /** The open window of that name. */
  instanceOfMem(name: string): Node | undefined;
  /** Puts a node that no feature lists as its window over all others. */
  openWindow(window: Node): void;
  /** Brings a window to the front. */
  touchStartSetIndex(window: Node | null): void;
  /** Tab that the character window opens on. */
  openHumTab: number;
}

/** What windows and rules read of the hero's actor. */
export interface HeroActor {
  readonly id: number;
  m_Abil: TAbility | null;
  skin_feature: THumFeature | null;
  AngryValue: number;
  AngryValueMax: number;
  is_die: boolean;
}
