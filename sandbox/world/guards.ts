import { Creature } from './creature';
import { directionTo, distance } from './directions';
import type { DamageKind, Fighter } from './fighter';
import { Monster } from './monsters';
import { guardPosts } from './monsters.data';
import type { Realm } from './realm';

const GUARD_STATS = { level: 50, hp: 800, power: 16, protectedCells: 4 };

/** Kills monsters that threaten people near his post. Harmless animals are left to the players. */
export class Guard extends Creature {
  constructor(
    realm: Realm,
    private readonly post: (typeof guardPosts)[number],
  ) {
    super(realm, 'guard', post, GUARD_STATS);
  }

  /** Fights monsters that come near his post, and then goes back there. Returns the milliseconds it takes. */
  protected override takeTurn() {
    const target = this.findTarget();
    if (target && distance(this, target) <= 1) return this.strike(target, GUARD_STATS.power);
    if (target) return this.stepInDirection(directionTo(this, target));
    if (this.hp < this.maxHp) this.recover(this.maxHp);
    return distance(this, this.post) > 1 ? this.stepInDirection(directionTo(this, this.post)) : this.makeWay();
  }

  /** The nearest of the dangerous monsters near his post. */
  private findTarget(): Monster | undefined {
    let nearest: Monster | undefined;
    for (const other of this.realm.actorsOn(this.map)) {
      if (!(other instanceof Monster) || other.dead || !other.isDangerous) continue;
      if (distance(this.post, other) > GUARD_STATS.protectedCells) continue;
      if (!nearest || distance(this, other) < distance(this, nearest)) nearest = other;
    }
    return nearest;
  }

  override takeDamage(power: number, attacker: Fighter | undefined, damageKind?: DamageKind) {
    // Guards can't be killed: hits that take half of their health or more do nothing.
    if (2 * power < this.hp) super.takeDamage(power, attacker, damageKind);
  }
}

export function spawnGuards(realm: Realm) {
  for (const post of guardPosts) realm.add(new Guard(realm, post));
}
