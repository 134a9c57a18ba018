import { HEROSUMMON_Type } from '../enums';
import type { ItemSlot } from '../records/item';
import type { TClientMagic } from '../records/magic';
import type { HeroActor } from './slots';

/** The hero, the generals and the treasure hunt. */
export const companionsStatePerLogin = () => ({
  /** The hero's actor while it is in the world. */
  g_myHero: null as HeroActor | null,
  /** Loyalty of the hero, as the server writes it. */
  g_HeroLoyalPoint: 0 as number | string,
  /** What the hero wears, by slot. */
  g_HeroItemList: [] as ItemSlot[],
  /** The hero's bag; null where a place is empty. */
  g_HeroBagItemsList: [] as ItemSlot[],
  /** Skills of the hero. */
  g_HeroMagicList: [] as TClientMagic[],
  /** How many places the hero's bag has, −1 until the server has sent it. */
  g_HeroBagNum: -1,
  /** How many items are in the hero's bag, −1 without a hero. */
  g_HeroBagCount: -1,
  /** Sent with the next order to lock the hero's target: 0 and 1 in turn. */
  g_HeroLockType: 0,
  /** The next tap on the map chooses the hero's guard cell. */
  g_HeroGuardOn: false,
  /** 1 while the hero shows his fashion clothes. */
  g_Show_Hero_Fashion: false as number | false,
  /** Accuracy of the hero. */
  g_nHeroHitPoint: undefined as number | undefined,
  /** Agility of the hero. */
  g_nHeroSpeedPoint: undefined as number | undefined,
  /** The hero's chance to evade magic, in tenths. */
  g_nHeroAntiMagic: undefined as number | undefined,
  /** The hero's chance to evade poison, in tenths. */
  g_nHeroAntiPoison: undefined as number | undefined,
  /** How well the hero recovers from poison. */
  g_nHeroPoisonRecover: undefined as number | undefined,
  /** How well the hero recovers health, in tenths. */
  g_nHeroHealthRecover: undefined as number | undefined,
  /** How well the hero recovers mana, in tenths. */
  g_nHeroSpellRecover: undefined as number | undefined,

  /** Whether the generals are called out. */
  isSummon: HEROSUMMON_Type.NOHERO as HEROSUMMON_Type,
  /** The generals window shows its details. */
  isDetails: true,
  /** Number of draws in the treasure request that waits for its answer. */
  hero_treasure_buy_num: 0,
});
