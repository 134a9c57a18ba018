import type { MonsterKind } from '../data/cast';
import { monsters } from '../data/cast';
import type { Character } from '../world/character';
import { STEP_MS } from '../world/creature';
import { distance } from '../world/directions';
import type { Fighter } from '../world/fighter';
import { Follower, MAX_OWNER_DISTANCE } from '../world/follower';
import { Monster } from '../world/monsters';
import type { Realm } from '../world/realm';
import { canHarm, canStrike } from './rights';

const SIGHT_CELLS = 6;
const CORPSE_MS = 4000;

/** The text over a pet's head. The client reads the owner's id after "#0". */
export const petNameTag = (name: string, relation: string, owner: Character) =>
  `${name}\\${owner.name}的${relation}#0${JSON.stringify({ OwnerID: owner.id })}`;

/** Follows its master and fights for him. */
export class Pet extends Follower {
  /** The fighter whom it attacks. Its master can choose him. */
  target: Fighter | undefined;

  constructor(realm: Realm, kind: MonsterKind, owner: Character) {
    const name = petNameTag(monsters[kind].name, '宝宝', owner);
    super(realm, kind, owner, { level: owner.level, hp: 40 + 8 * owner.level, name });
  }

  protected override get isToldToStay() {
    return this.owner.arePetsResting;
  }

  /** A pet vanishes when its master is dead. Returns the milliseconds until its next turn. */
  protected override takeTurn() {
    if (!this.owner.dead) return super.takeTurn();
    this.realm.remove(this);
    return STEP_MS;
  }

  /** Fights, or follows its master. Returns the milliseconds until its next turn. */
  protected override actNearOwner() {
    const { owner } = this;
    if (owner.arePetsResting) return this.makeWay();
    const enemy = this.chooseEnemy();
    if (!enemy) return this.followOwner();
    return canStrike(this, enemy) ? this.strike(enemy, this.power) : this.stepTowards(enemy);
  }

  protected get power(): number {
    return 4 + this.owner.level / 2;
  }

  /** The target that its master has chosen, else whoever fights its master or it, else a dangerous monster near. */
  private chooseEnemy(): Fighter | undefined {
    const { target, owner, currentOpponent } = this;
    this.target = [target, owner.currentOpponent, currentOpponent].find((fighter) => fighter && this.canFight(fighter));
    if (this.target) return this.target;
    for (const fighter of this.realm.actorsOn(this.map)) {
      if (fighter instanceof Monster && !fighter.dead && fighter.isDangerous && distance(this, fighter) <= SIGHT_CELLS)
        return fighter;
    }
    return undefined;
  }

  private canFight(fighter: Fighter) {
    return fighter.map === this.map && distance(this, fighter) <= MAX_OWNER_DISTANCE && canHarm(this.owner, fighter);
  }

  protected override onDeath() {
    this.realm.after(CORPSE_MS, () => this.realm.remove(this));
  }
}

export function petsOf(realm: Realm, owner: Character): Pet[] {
  return [...realm.actors.values()].filter(
    (actor): actor is Pet => actor instanceof Pet && actor.master === owner && !actor.dead,
  );
}

/** A player's pets leave the world with him. */
export function storePets(realm: Realm, owner: Character) {
  const pets = petsOf(realm, owner);
  // If he leaves again before he is back in the world, those that are stored already stay so.
  owner.savedData.play.pets.push(...pets.map(({ kind }) => kind));
  for (const pet of pets) realm.remove(pet);
}

/** The pets come back with their player. */
export function restorePets(realm: Realm, owner: Character) {
  const { play } = owner.savedData;
  for (const kind of play.pets) realm.add(new Pet(realm, kind, owner));
  play.pets = [];
}
