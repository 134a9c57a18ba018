import { HEROSUMMON_Type } from '../enums';
import type { ItemSlot } from '../records/item';
import type { TClientMagic } from '../records/magic';
import type { HeroActor } from './slots';

/** The hero, the generals and the treasure hunt. */
export const companionsPerLogin = () => ({
  g_myHero: null as HeroActor | null,
  g_HeroLoyalPoint: 0 as number | string,
  g_HeroItemList: [] as ItemSlot[],
  g_HeroBagItemsList: [] as ItemSlot[],
  g_HeroMagicList: [] as TClientMagic[],
  g_HeroBagNum: -1,
  g_HeroBagCount: -1,
  g_HeroLockType: 0,
  /** The next tap on the map chooses the hero's guard cell. */
  g_HeroGuardOn: false,
  g_Show_Hero_Fashion: false as number | false,
  g_nHeroHitPoint: undefined as number | undefined,
  g_nHeroSpeedPoint: undefined as number | undefined,
  g_nHeroAntiMagic: undefined as number | undefined,
  g_nHeroAntiPoison: undefined as number | undefined,
  g_nHeroPoisonRecover: undefined as number | undefined,
  g_nHeroHealthRecover: undefined as number | undefined,
  g_nHeroSpellRecover: undefined as number | undefined,

  isSummon: HEROSUMMON_Type.NOHERO as HEROSUMMON_Type,
  /** The generals window shows its details. */
  isDetails: true,
  /** Number of draws in the treasure request that waits for its answer. */
  hero_treasure_buy_num: 0,
});
