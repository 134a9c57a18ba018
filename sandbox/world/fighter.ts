import { serverPacket } from '../server-packet';
import { Actor, type ActorOptions } from './actor';
import type { Condition } from './conditions';
import type { Realm } from './realm';

/** Kinds of damage. Armour weakens blows, also `joint` ones of player and hero; wards weaken magic, nothing poison. */
export type DamageKind = 'blow' | 'joint' | 'magic' | 'poison';

/** Milliseconds after a blow until it no longer counts as a fight. */
const FIGHT_TIMEOUT_MS = 10_000;
const SHIELD_FACTOR = 0.4;
const PROTECTION_FACTOR = 0.6;
const RED_POISON_FACTOR = 1.3;
const POISON_DURATION_MS = 20_000;
const POISON_INTERVAL_MS = 2000;

/** Someone who can be hurt, poisoned and killed. */
export abstract class Fighter extends Actor {
  private lastFight: { readonly opponent: Fighter; readonly at: number } | undefined;
  /** When others hurt him last. What a pet or a hero does is counted for his owner. */
  private readonly lastHurtAt = new WeakMap<Fighter, number>();
  /** What the green poison in him does, and when it does so next. */
  private greenPoison: { readonly dealDamage: () => void; nextDamageAt: number } | undefined;
  maxMp = 0;

  constructor(
    readonly realm: Realm,
    options: ActorOptions,
  ) {
    super(realm.newId(), options);
  }

  /** The last fighter who has hurt him or whom he has hurt; none when that is long ago. */
  get currentOpponent(): Fighter | undefined {
    const { lastFight, realm } = this;
    return lastFight && realm.now - lastFight.at < FIGHT_TIMEOUT_MS ? lastFight.opponent : undefined;
  }

  /** Whether `other` has hurt him lately, even if somebody else has hurt him since. */
  wasAttackedBy(other: Fighter): boolean {
    const hurtAt = this.lastHurtAt.get(other.master);
    return hurtAt !== undefined && this.realm.now - hurtAt < FIGHT_TIMEOUT_MS;
  }

  /** The fighter who is rewarded for his kills: the owner of a pet or hero, or else he himself. */
  get master(): Fighter {
    return this;
  }

  /** What armour takes off a hit. Only players, heroes and generals wear any. */
  protected rollDefence(_damageKind: DamageKind): number {
    return 0;
  }

  override tick() {
    this.updateConditions();
    super.tick();
  }

  /** Takes a hit, and sends the result to everyone near. */
  takeDamage(power: number, attacker: Fighter | undefined, damageKind: DamageKind = 'blow') {
    if (this.dead) return;
    const { conditions, realm } = this;
    let damage = Math.max(1, power - this.rollDefence(damageKind));
    if (damageKind !== 'poison') {
      const protection = damageKind === 'magic' ? 'warded' : 'armoured';
      if (conditions.has('shielded')) damage *= SHIELD_FACTOR;
      if (conditions.has(protection)) damage *= PROTECTION_FACTOR;
      if (conditions.has('redPoison')) damage *= RED_POISON_FACTOR;
    }
    const lostHp = Math.min(this.hp, Math.ceil(damage));
    this.hp -= lostHp;
    realm.broadcast(this, this.damageMessage(lostHp, damageKind === 'joint'), this.healthMessage());
    // Pets and heroes join this fight, and their players can't help whoever has just hurt them.
    if (attacker) {
      const at = realm.now;
      this.lastFight = { opponent: attacker, at };
      attacker.lastFight = { opponent: this, at };
      this.lastHurtAt.set(attacker.master, at);
    }
    this.onHurt(attacker);
    if (!this.dead) return;
    this.conditions.clear();
    this.dismount();
    realm.broadcast(this, this.conditionsMessage(), this.messageWithLook('DEATH'));
    this.onDeath(attacker);
  }

  protected onHurt(_attacker: Fighter | undefined) {}
  protected onDeath(_killer: Fighter | undefined) {}
  /** Called when he dies: a dead rider must not stay on his horse. */
  protected dismount() {}

  /** Gives back health and magic. */
  recover(hp: number, mp = 0) {
    if (this.dead) return;
    this.hp = Math.min(this.maxHp, this.hp + hp);
    this.mp = Math.min(this.maxMp, this.mp + mp);
    this.realm.broadcast(this, this.healthMessage());
  }

  /** Puts him into a condition for a while; a second time only makes it longer. */
  applyCondition(condition: Condition, ms: number) {
    const { realm, conditions } = this;
    const previousEnd = conditions.get(condition) ?? 0;
    conditions.set(condition, Math.max(previousEnd, realm.now + ms));
    if (!previousEnd) this.broadcastConditions();
  }

  /** Green poison calls `dealDamage` every two seconds, red poison weakens the armour. */
  poison(condition: 'greenPoison' | 'redPoison', dealDamage: () => void) {
    const { realm, conditions, greenPoison } = this;
    const messageName = condition === 'greenPoison' ? 'POISON_DECHEALTH' : 'POISON_DAMAGEARMOR';
    realm.broadcast(this, serverPacket(messageName, { record: this.id }));
    if (condition === 'greenPoison') {
      // More poison doesn't delay the damage that is due.
      const dueAt = conditions.has(condition) ? greenPoison?.nextDamageAt : undefined;
      this.greenPoison = { dealDamage, nextDamageAt: dueAt ?? realm.now + POISON_INTERVAL_MS };
    }
    this.applyCondition(condition, POISON_DURATION_MS);
  }

  /** Ends the conditions whose time is over, and lets green poison do its harm. */
  private updateConditions() {
    const { conditions, realm, greenPoison } = this;
    const expired = [...conditions.keys()].filter((condition) => (conditions.get(condition) ?? 0) <= realm.now);
    for (const condition of expired) conditions.delete(condition);
    if (expired.length > 0) this.broadcastConditions();
    if (!greenPoison || !conditions.has('greenPoison') || greenPoison.nextDamageAt > realm.now) return;
    greenPoison.nextDamageAt = realm.now + POISON_INTERVAL_MS;
    greenPoison.dealDamage();
  }

  private broadcastConditions() {
    this.realm.broadcast(this, this.conditionsMessage(), this.healthMessage());
  }
}
