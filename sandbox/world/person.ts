import { U_Type } from '../../src/defs/enums';
import type { Belongings } from '../items/belongings';
import type { Item } from '../items/item';
import type { Strength } from '../play/strength';
import type { Fighter, Harm } from './fighter';

/** Ticks between two recoveries. */
const REST = 30;
/** On average one of so many hits wears an item off. */
const WEARS = 4;
const WEAR = 20;

/** A fighter who wears protective items and recovers by himself: a player's character or a hero. */
export interface Person extends Fighter {
  readonly role: { readonly job: number; readonly sex: number };
  readonly strength: Strength;
  readonly items: Pick<Belongings, 'worn'>;
  /** Ticks since his last recovery. */
  restedTicks: number;
  /** Sends his player the durability of a worn item. */
  tellDurability(slot: number, item: Item): void;
}

/** Sets his level, and his maximum health and magic by level and equipment. */
export function measure(person: Person) {
  const { Level, MaxHP, MaxMP } = person.strength;
  Object.assign(person, { level: Level, maxHp: MaxHP, maxMp: MaxMP });
  person.hp = Math.min(person.hp, MaxHP);
  person.mp = Math.min(person.mp, MaxMP);
}

/** Sets his level and maximum values, and heals him fully. */
export function measureAndHeal(person: Person) {
  measure(person);
  person.hp = person.maxHp;
  person.mp = person.maxMp;
}

/** Gives back some health and magic from time to time. Called at each tick. */
export function recoverSlowly(person: Person) {
  person.restedTicks++;
  if (person.restedTicks < REST) return;
  person.restedTicks = 0;
  const { hp, mp, maxHp, maxMp } = person;
  if (hp < maxHp || mp < maxMp) person.recover(Math.ceil(maxHp / 50), Math.ceil(maxMp / 25));
}

/** How much of a hit his items take off. */
export function armourOf({ strength, realm }: Person, kind: Harm): number {
  if (kind === 'poison') return 0;
  const { AC, MaxAC, MAC, MaxMAC } = strength;
  const [least, most] = kind === 'magic' ? [MAC, MaxMAC] : [AC, MaxAC];
  return least + realm.dice(most - least + 1);
}

/** Takes some durability off an item that he wears or uses. */
export function wearDown(person: Person, slot: number, by = WEAR) {
  const item = person.items.worn[slot];
  if (!item) return;
  item.dura = Math.max(0, item.dura - by);
  person.tellDurability(slot, item);
}

/** Some hits damage his clothes or his helmet. */
export function wearDownByHit(person: Person) {
  const { realm } = person;
  if (realm.dice(WEARS) > 0) return;
  const slot = realm.dice(2) ? U_Type.DRESS : U_Type.HELMET;
  wearDown(person, slot);
}
