import type { MonsterKind } from '../data/cast';
import { monsters } from '../data/cast';
import type { Character } from '../world/character';
import { STEP_TIME } from '../world/creature';
import { distance } from '../world/directions';
import type { Fighter } from '../world/fighter';
import { Follower, LOST } from '../world/follower';
import { Monster } from '../world/monsters';
import type { Realm } from '../world/realm';
import { canHarm, canStrike } from './rights';

const SIGHT = 6;
const BODY_LIES = 4000;

/** Follows its master and fights for him. */
export class Pet extends Follower {
  /** The fighter whom it attacks. Its master can choose him. */
  prey: Fighter | undefined;

  constructor(realm: Realm, kind: MonsterKind, owner: Character) {
    // The client reads the owner's id after "#0".
    const name = `${monsters[kind].name}\\${owner.name}的宝宝#0${JSON.stringify({ OwnerID: owner.id })}`;
    super(realm, kind, owner, { level: owner.level, hp: 40 + 8 * owner.level, name });
  }

  protected override get stays() {
    return this.owner.petsRest;
  }

  protected override decide() {
    if (!this.owner.dead) return super.decide();
    this.realm.remove(this);
    return STEP_TIME;
  }

  protected override serve() {
    const { owner } = this;
    if (owner.petsRest) return STEP_TIME;
    const enemy = this.chooseEnemy();
    if (!enemy) return this.follow();
    return canStrike(this, enemy) ? this.strike(enemy, this.power) : this.goTo(enemy);
  }

  protected get power(): number {
    return 4 + this.owner.level / 2;
  }

  /** The target that its master has chosen, else whoever fights its master or it, else a monster near. */
  private chooseEnemy(): Fighter | undefined {
    const { prey, owner, foe } = this;
    this.prey = [prey, owner.foe, foe].find((one) => one && this.canFight(one));
    if (this.prey) return this.prey;
    for (const one of this.realm.on(this.map)) {
      if (one instanceof Monster && !one.dead && one.nature.power && distance(this, one) <= SIGHT) return one;
    }
    return undefined;
  }

  private canFight(one: Fighter) {
    return one.map === this.map && distance(this, one) <= LOST && canHarm(this.owner, one);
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
