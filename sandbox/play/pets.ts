import type { MonsterKind } from '../data/cast';
import { monsters } from '../data/cast';
import type { Character } from '../world/character';
import { Creature, STEP } from '../world/creature';
import { distance, towards } from '../world/directions';
import type { Fighter } from '../world/fighter';
import { Monster } from '../world/monsters';
import type { Realm } from '../world/realm';

const SIGHT = 6;
/** Farther from its master it comes back to him at once. */
const LOST = 12;
const BODY_LIES = 4000;

/** Follows its master and fights for him. */
export class Pet extends Creature {
  /** Whom its master wants dead. */
  prey: Fighter | undefined;

  constructor(
    realm: Realm,
    kind: MonsterKind,
    private readonly owner: Character,
  ) {
    const place = { map: owner.map, ...realm.freeNear(owner.map, owner, 2) };
    // Behind the mark the client reads whose it is.
    const name = `${monsters[kind].name}\\${owner.name}的宝宝#0${JSON.stringify({ OwnerID: owner.id })}`;
    super(realm, kind, place, { level: owner.level, hp: 40 + 8 * owner.level, name });
  }

  override get master() {
    return this.owner;
  }

  protected override decide() {
    const { realm, owner } = this;
    if (owner.dead || !realm.watchers.has(owner)) {
      realm.remove(this);
      return STEP;
    }
    if (owner.map !== this.map || (distance(this, owner) > LOST && !owner.petsRest)) return this.rejoin();
    if (owner.petsRest) return STEP;
    const enemy = this.enemy();
    if (enemy) {
      return distance(this, enemy) <= 1 ? this.strike(enemy, 4 + owner.level / 2) : this.stepTo(towards(this, enemy));
    }
    return distance(this, owner) > 2 ? this.stepTo(towards(this, owner)) : STEP;
  }

  private enemy(): Fighter | undefined {
    const { prey, map } = this;
    if (prey && !prey.dead && prey.map === map && distance(this, prey) <= LOST) return prey;
    this.prey = undefined;
    for (const one of this.realm.on(map)) {
      if (one instanceof Monster && !one.dead && one.nature.power && distance(this, one) <= SIGHT) return one;
    }
    return undefined;
  }

  private rejoin(): number {
    const { realm, owner } = this;
    realm.remove(this);
    Object.assign(this, { map: owner.map, ...realm.freeNear(owner.map, owner, 2) });
    realm.add(this);
    return STEP;
  }

  protected override die() {
    this.realm.after(BODY_LIES, () => this.realm.remove(this));
  }
}

export function petsOf(realm: Realm, owner: Character): Pet[] {
  return [...realm.actors.values()].filter(
    (one): one is Pet => one instanceof Pet && one.master === owner && !one.dead,
  );
}
