import { tell } from '../tell';
import { Actor, type ActorFacts } from './actor';
import type { Condition } from './conditions';
import type { Realm } from './realm';

/** Kinds of harm. Armour weakens blows, also `joint` ones of player and hero; wards weaken magic, nothing poison. */
export type Harm = 'blow' | 'joint' | 'magic' | 'poison';

/** Milliseconds after a blow until it no longer counts as a fight. */
const QUARREL = 10_000;
const SHIELDED = 0.4;
const HARDENED = 0.6;
const POISONED = 1.3;
const POISON_LASTS = 20_000;
const POISON_PAUSE = 2000;

/** Someone who can be hurt, poisoned and killed. */
export abstract class Fighter extends Actor {
  private quarrel: { readonly foe: Fighter; readonly at: number } | undefined;
  /** When others hurt him last. What a pet or a hero does is counted for his owner. */
  private readonly hurtAt = new WeakMap<Fighter, number>();
  /** What the green poison in him does, and when it does so next. */
  private venom: { readonly bite: () => void; nextBiteAt: number } | undefined;
  maxMp = 0;

  constructor(
    readonly realm: Realm,
    facts: ActorFacts,
  ) {
    super(realm.newId(), facts);
  }

  /** The last fighter who has hurt him or whom he has hurt; none when that is long ago. */
  get foe(): Fighter | undefined {
    const { quarrel, realm } = this;
    return quarrel && realm.now - quarrel.at < QUARREL ? quarrel.foe : undefined;
  }

  /** Whether `other` has hurt him lately, even if somebody else has hurt him since. */
  isAttackedBy(other: Fighter): boolean {
    const at = this.hurtAt.get(other.master);
    return at !== undefined && this.realm.now - at < QUARREL;
  }

  /** The fighter who is rewarded for his kills: the owner of a pet or hero, or else he himself. */
  get master(): Fighter {
    return this;
  }

  /** What armour takes off a hit. */
  protected defence(_kind: Harm): number {
    return 0;
  }

  override live() {
    this.endure();
    super.live();
  }

  /** Takes a hit, and sends the result to everyone near. */
  suffer(power: number, by: Fighter | undefined, kind: Harm = 'blow') {
    if (this.dead) return;
    const { conditions, realm } = this;
    let harm = Math.max(1, power - this.defence(kind));
    if (kind !== 'poison') {
      const protection = kind === 'magic' ? 'warded' : 'armoured';
      if (conditions.has('shielded')) harm *= SHIELDED;
      if (conditions.has(protection)) harm *= HARDENED;
      if (conditions.has('redPoison')) harm *= POISONED;
    }
    const damage = Math.min(this.hp, Math.ceil(harm));
    this.hp -= damage;
    realm.tellAll(this, this.struck(damage, kind === 'joint'), this.health());
    if (by) {
      const at = realm.now;
      this.quarrel = { foe: by, at };
      by.quarrel = { foe: this, at };
      this.hurtAt.set(by.master, at);
    }
    this.hurtBy(by);
    if (!this.dead) return;
    this.conditions.clear();
    this.dismount();
    realm.tellAll(this, this.condition(), this.appearance('DEATH'));
    this.die(by);
  }

  protected hurtBy(_by: Fighter | undefined) {}
  protected die(_by: Fighter | undefined) {}
  /** Called when he dies: a dead rider must not stay on his horse. */
  protected dismount() {}

  /** Gives back health and magic. */
  recover(hp: number, mp = 0) {
    if (this.dead) return;
    this.hp = Math.min(this.maxHp, this.hp + hp);
    this.mp = Math.min(this.maxMp, this.mp + mp);
    this.realm.tellAll(this, this.health());
  }

  /** Puts him into a condition for a while; a second time only makes it longer. */
  afflict(condition: Condition, ms: number) {
    const { realm, conditions } = this;
    const former = conditions.get(condition) ?? 0;
    conditions.set(condition, Math.max(former, realm.now + ms));
    if (!former) this.tellCondition();
  }

  /** Green poison calls `bite` every two seconds, red poison weakens the armour. */
  poison(condition: 'greenPoison' | 'redPoison', bite: () => void) {
    const { realm, conditions, venom } = this;
    const name = condition === 'greenPoison' ? 'POISON_DECHEALTH' : 'POISON_DAMAGEARMOR';
    realm.tellAll(this, tell(name, { record: this.id }));
    if (condition === 'greenPoison') {
      const nextBiteAt = conditions.has(condition) ? venom?.nextBiteAt : undefined;
      this.venom = { bite, nextBiteAt: nextBiteAt ?? realm.now + POISON_PAUSE };
    }
    this.afflict(condition, POISON_LASTS);
  }

  /** Ends the conditions whose time is over, and lets green poison do its harm. */
  private endure() {
    const { conditions, realm, venom } = this;
    const over = [...conditions.keys()].filter((one) => (conditions.get(one) ?? 0) <= realm.now);
    for (const one of over) conditions.delete(one);
    if (over.length > 0) this.tellCondition();
    if (!venom || !conditions.has('greenPoison') || venom.nextBiteAt > realm.now) return;
    venom.nextBiteAt = realm.now + POISON_PAUSE;
    venom.bite();
  }

  private tellCondition() {
    this.realm.tellAll(this, this.condition(), this.health());
  }
}
