import type { TNakedAbility } from '../records/ability';
import type { TClientItem } from '../records/item';
import type { TSimpleRankingData, TUserStateInfo } from '../records/user-state';

const emptyCurrency = () => ({ key: '', value: 0 });

/** The own character: level, currencies, points, titles, and the player shown in the look window. */
export const roleStatePerLogin = () => ({
  /** Level of the chosen character, for reports to the host. */
  g_levelForCaiji: 0 as number | string,
  /** Requirements are measured by this level instead of the player's own; never set. */
  g_rolelevel: 0,
  /** Rebirth level. */
  g_relevel: 0,
  /** Number of level-ups that were not reported yet. Reports lower it only if `isWebForQZQ` is true. */
  g_RoleLevelUp: 0,
  /** Speed that the player's equipment adds. */
  rolespeed: 0,
  /** Combat power. */
  powerNum: 0,
  /** Status bits of the own actor, as last received. */
  g_RoleBodyState: 0,

  /** 金币, gold coins. */
  g_GameCionNum: emptyCurrency(),
  /** Gold coins that can't be traded. */
  g_bindCionNum: emptyCurrency(),
  /** 元宝, the currency that players buy. */
  g_GameGoldNum: emptyCurrency(),
  /** 元宝 that can't be traded. */
  g_bindGoldNum: emptyCurrency(),
  /** 游戏点, game points. */
  g_GamePointNum: emptyCurrency(),
  /** 金刚石, diamonds. */
  g_nGameDiamond: emptyCurrency(),
  /** 灵符. */
  g_nGameGird: emptyCurrency(),
  /** 荣誉, honour. */
  g_gameGlory: emptyCurrency(),
  /** 声望, reputation. */
  g_gamePopNum: emptyCurrency(),

  /** Chance to evade magic, in tenths. */
  g_nMyAntiMagic: undefined as number | undefined,
  /** Chance to evade poison, in tenths. */
  g_nMyAntiPoison: undefined as number | undefined,
  /** How well the player recovers health, in tenths. */
  g_nMyHealthRecover: undefined as number | undefined,
  /** How well the player recovers mana, in tenths. */
  g_nMySpellRecover: undefined as number | undefined,
  /** How well the player recovers from poison. */
  g_nMyPoisonRecover: undefined as number | undefined,
  /** Accuracy. */
  g_nMyHitPoint: undefined as number | undefined,
  /** Agility. */
  g_nMySpeedPoint: undefined as number | undefined,

  /** Bonus points that one step of each attribute costs. */
  g_BonusTick: null as TNakedAbility | null,
  /** Bonus points that are invested in each attribute. */
  g_BonusAbil: null as TNakedAbility | null,
  /** Attributes without bonus points. */
  g_NakedAbil: null as TNakedAbility | null,
  /** Bonus points that the player has added in the window, but not sent yet. */
  g_BonusAbilChg: null as TNakedAbility | null,
  /** Bonus points that are left to invest. */
  g_nBonusPoint: 0,

  /** Titles that the character owns. */
  g_IconCList: [] as TClientItem[],
  /** A `VASKCASKETSTATE_Type` once the server has sent it. */
  g_btSelfVaskcasketState: false as number | false,
  /** 1 if the player has a god-bless bag. */
  g_btSelfShowGodBless: false as number | false,
  /** 1 while the player shows his fashion clothes. */
  g_show_fashion: false as number | false,

  /** The player whom the look window shows. */
  lookHumData: null as TUserStateInfo | null,
  /** The player of a ranking whom the look window shows. */
  nowShowRoleData: null as TUserStateInfo | TSimpleRankingData | null,
  /** Name that was copied in the look window. */
  g_copyName: '',
});
