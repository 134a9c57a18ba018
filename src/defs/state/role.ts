import type { TNakedAbility } from '../records/ability';
import type { TClientItem } from '../records/item';
import type { TSimpleRankingData, TUserStateInfo } from '../records/user-state';

const currency = () => ({ key: '', value: 0 });

/** The own character: level, currencies, points, titles, and the player shown in the look window. */
export const rolePerLogin = () => ({
  g_levelForCaiji: 0 as number | string,
  g_rolelevel: 0,
  g_relevel: 0,
  /** Number of level-ups that were not reported yet. Reports lower it only if `isWebForQZQ` is true. */
  g_RoleLevelUp: 0,
  rolespeed: 0,
  powerNum: 0,
  /** Status bits of the own actor, as last received. */
  g_RoleBodyState: 0,

  g_GameCionNum: currency(),
  g_bindCionNum: currency(),
  g_GameGoldNum: currency(),
  g_bindGoldNum: currency(),
  g_GamePointNum: currency(),
  g_nGameDiamond: currency(),
  g_nGameGird: currency(),
  g_gameGlory: currency(),
  g_gamePopNum: currency(),

  g_nMyAntiMagic: undefined as number | undefined,
  g_nMyAntiPoison: undefined as number | undefined,
  g_nMyHealthRecover: undefined as number | undefined,
  g_nMySpellRecover: undefined as number | undefined,
  g_nMyPoisonRecover: undefined as number | undefined,
  g_nMyHitPoint: undefined as number | undefined,
  g_nMySpeedPoint: undefined as number | undefined,

  /** Bonus points: points per step, points invested, base attributes, and the change that is not sent yet. */
  g_BonusTick: null as TNakedAbility | null,
  g_BonusAbil: null as TNakedAbility | null,
  g_NakedAbil: null as TNakedAbility | null,
  g_BonusAbilChg: null as TNakedAbility | null,
  g_nBonusPoint: 0,

  /** Titles that the character owns. */
  g_IconCList: [] as TClientItem[],
  /** A `VASKCASKETSTATE_Type` once the server has sent it. */
  g_btSelfVaskcasketState: false as number | false,
  g_btSelfShowGodBless: false as number | false,
  g_show_fashion: false as number | false,

  /** The player whom the look window shows. */
  lookHumData: null as TUserStateInfo | null,
  nowShowRoleData: null as TUserStateInfo | TSimpleRankingData | null,
  g_copyName: '',
});
