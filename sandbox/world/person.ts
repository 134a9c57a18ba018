import { U_Type } from '../../src/defs/enums';
import type { Belongings } from '../items/belongings';
import type { Item } from '../items/item';
import type { Strength } from '../play/strength';
import type { Fighter, Harm } from './fighter';

/** Ticks from one rest to the next. */
const REST = 30;
/** Each so many hits wear a thing off. */
const WEARS = 4;
const WEAR = 20;

/** Who wears things, which protect him, and gets better by himself: players and their heroes. */
export interface Person extends Fighter {
  readonly role: { readonly job: number; readonly sex: number };
  readonly strength: Strength;
  readonly items: Pick<Belongings, 'worn'>;
  /** Ticks since he last felt better. */
  rested: number;
  /** His player hears how much is left of a thing that he wears. */
  tellWear(slot: number, item: Item): void;
}

/** Sets the most that he can have of health and magic, by his level and by what he wears. */
export function measure(person: Person) {
  const { Level, MaxHP, MaxMP } = person.strength;
  Object.assign(person, { level: Level, maxHp: MaxHP, maxMp: MaxMP });
  person.hp = Math.min(person.hp, MaxHP);
  person.mp = Math.min(person.mp, MaxMP);
}

/** Measures him, and heals him. */
export function grow(person: Person) {
  measure(person);
  person.hp = person.maxHp;
  person.mp = person.maxMp;
}

/** Strength and magic come back by themselves. */
export function rest(person: Person) {
  if (++person.rested < REST) return;
  person.rested = 0;
  const { hp, mp, maxHp, maxMp } = person;
  if (hp < maxHp || mp < maxMp) person.recover(Math.ceil(maxHp / 50), Math.ceil(maxMp / 25));
}

/** What his things take off a hit. */
export function armourOf({ strength, realm }: Person, kind: Harm): number {
  const { AC, MaxAC, MAC, MaxMAC } = strength;
  const [least, most] = kind === 'magic' ? [MAC, MaxMAC] : [AC, MaxAC];
  return kind === 'poison' ? 0 : least + realm.dice(most - least + 1);
}

/** A thing that he wears or uses loses some of its strength. */
export function wearOff(person: Person, slot: number, by = WEAR) {
  const item = person.items.worn[slot];
  if (!item) return;
  item.dura = Math.max(0, item.dura - by);
  person.tellWear(slot, item);
}

/** Some hits damage his clothes or his helmet. */
export function wearByHit(person: Person) {
  const { realm } = person;
  if (!realm.dice(WEARS)) wearOff(person, realm.dice(2) ? U_Type.DRESS : U_Type.HELMET);
}
