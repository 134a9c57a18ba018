import { Creature, STEP_TIME } from './creature';
import { distance, towards } from './directions';
import type { Fighter, Harm } from './fighter';
import { Monster } from './monsters';
import { posts } from './monsters.data';
import type { Realm } from './realm';

const GUARD = { level: 50, hp: 800, power: 16, reach: 4 };

/** Kills monsters that threaten people near his post. Harmless animals are left to the players. */
export class Guard extends Creature {
  constructor(
    realm: Realm,
    private readonly post: (typeof posts)[number],
  ) {
    super(realm, 'guard', post, GUARD);
  }

  protected override decide() {
    const prey = this.nearest();
    if (prey) return distance(this, prey) <= 1 ? this.strike(prey, GUARD.power) : this.stepTo(towards(this, prey));
    if (this.hp < this.maxHp) this.recover(this.maxHp);
    return distance(this, this.post) > 1 ? this.stepTo(towards(this, this.post)) : STEP_TIME;
  }

  private nearest(): Monster | undefined {
    let prey: Monster | undefined;
    for (const other of this.realm.on(this.map)) {
      if (!(other instanceof Monster) || other.dead || !other.nature.power) continue;
      if (distance(this.post, other) > GUARD.reach) continue;
      if (!prey || distance(this, other) < distance(this, prey)) prey = other;
    }
    return prey;
  }

  override suffer(power: number, by: Fighter | undefined, kind?: Harm) {
    // Guards can't be killed: hits that take half of their health or more do nothing.
    if (2 * power < this.hp) super.suffer(power, by, kind);
  }
}

export function settleGuards(realm: Realm) {
  for (const post of posts) realm.add(new Guard(realm, post));
}
