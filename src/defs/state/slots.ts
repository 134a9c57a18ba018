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
  onBtnStall?(): void;
}

/** The window manager. Its flags say which windows stand open; each window sets and clears its own. */
export interface MainSceneSlot {
  openWindow(window: Node): void;
  closeWindow(name: string): void;
  instanceOfMem(name: string): Node | undefined;
  /** Brings a window to the front. */
  touchStartSetIndex(window: Node | null): void;
  onClickRole(): void;
  onClickRankBtn(): void;
  onClicShopBtn(): void;
  onClickRecharge(product: string): void;
  openBonus(): void;

  openRole: boolean;
  openRank: boolean;
  openShop: boolean;
  openHero: boolean;
  openGuild: boolean;
  openWordlGuild: boolean;
  openRecharge: boolean;
  openMiniMap: boolean;
  openNewItemInfo: boolean;
  openScreen: boolean;
  openShouShi: boolean;
  openShouS: boolean;
  openLookShouShi: boolean;
  openLookShouS: boolean;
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
