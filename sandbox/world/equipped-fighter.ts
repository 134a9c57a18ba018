import { U_Type } from '../../src/defs/enums';
import type { Inventory } from '../items/inventory';
import type { Item } from '../items/item';
import type { Stats } from '../play/stats';
import type { DamageKind, Fighter } from './fighter';

/** A tick is a tenth of a second. */
const TICKS_PER_REGENERATION = 30;
/** On average one of so many hits damages an item, which loses so much durability. */
const HITS_PER_WEAR = 4;
const WEAR_PER_HIT = 20;
/** Durability that a weapon loses with each blow. */
export const WEAPON_WEAR = 10;

/** A fighter who wears protective items and recovers by himself: a player's character or a hero. */
export interface EquippedFighter extends Fighter {
  readonly role: { readonly job: number; readonly sex: number };
  readonly stats: Stats;
  readonly items: Pick<Inventory, 'worn'>;
  /** Ticks since his last recovery. */
  ticksSinceRegeneration: number;
  /** Sends his player the durability of a worn item. */
  sendDurability(slot: number, item: Item): void;
}

/** Sets his level, and his maximum health and magic by level and equipment. */
export function applyStats(fighter: EquippedFighter) {
  const { Level, MaxHP, MaxMP } = fighter.stats;
  Object.assign(fighter, { level: Level, maxHp: MaxHP, maxMp: MaxMP });
  fighter.hp = Math.min(fighter.hp, MaxHP);
  fighter.mp = Math.min(fighter.mp, MaxMP);
}

/** Sets his level and maximum values, and heals him fully. */
export function applyStatsAndHeal(fighter: EquippedFighter) {
  applyStats(fighter);
  fighter.hp = fighter.maxHp;
  fighter.mp = fighter.maxMp;
}

/** Called ten times a second. Every three seconds it gives back 2 % of the health and 4 % of the magic. */
export function regenerate(fighter: EquippedFighter) {
  fighter.ticksSinceRegeneration++;
  if (fighter.ticksSinceRegeneration < TICKS_PER_REGENERATION) return;
  fighter.ticksSinceRegeneration = 0;
  const { hp, mp, maxHp, maxMp } = fighter;
  if (hp < maxHp || mp < maxMp) fighter.recover(Math.ceil(maxHp / 50), Math.ceil(maxMp / 25));
}

/** How much of a hit his items take off. */
export function rollArmour({ stats, realm }: EquippedFighter, damageKind: DamageKind): number {
  if (damageKind === 'poison') return 0;
  const { AC, MaxAC, MAC, MaxMAC } = stats;
  const [min, max] = damageKind === 'magic' ? [MAC, MaxMAC] : [AC, MaxAC];
  return min + realm.randomInt(max - min + 1);
}

/** Takes some durability off an item that he wears or uses. */
export function reduceDurability(fighter: EquippedFighter, slot: number, amount = WEAR_PER_HIT) {
  const item = fighter.items.worn[slot];
  if (!item) return;
  item.dura = Math.max(0, item.dura - amount);
  fighter.sendDurability(slot, item);
}

/** Some hits damage his clothes or his helmet. */
export function wearDownArmour(fighter: EquippedFighter) {
  const { realm } = fighter;
  if (realm.randomInt(HITS_PER_WEAR) > 0) return;
  const slot = realm.randomInt(2) ? U_Type.DRESS : U_Type.HELMET;
  reduceDurability(fighter, slot);
}
