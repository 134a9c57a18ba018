import type { MonsterKind } from '../data/cast';
import type { Cell } from '../data/maps';
import type { Character } from './character';
import { Creature, STEP_MS } from './creature';
import { DIRECTION_COUNT, directionTo, distance } from './directions';
import { findPathDirection } from './path-finding';
import type { Realm } from './realm';

/** Beyond this distance a follower is put beside his owner at once. */
export const MAX_OWNER_DISTANCE = 12;
/** Up to this distance he is near enough to stand still. */
const NEAR_OWNER_CELLS = 2;

/** A creature that follows a player everywhere, and leaves the world with him. */
export abstract class Follower extends Creature {
  /** He appears near his owner. */
  constructor(
    realm: Realm,
    kind: MonsterKind,
    protected readonly owner: Character,
    options: { level: number; hp: number; name: string },
  ) {
    super(realm, kind, { map: owner.map, ...realm.findFreeCell(owner.map, owner, NEAR_OWNER_CELLS) }, options);
  }

  override get master() {
    return this.owner;
  }

  /** Whether his owner has told him to stay where he is. */
  protected get isToldToStay(): boolean {
    return false;
  }

  /** Stays with his owner, also on another map. Returns the milliseconds it takes. */
  protected override takeTurn(): number {
    const { owner, map } = this;
    const isLost = distance(this, owner) > MAX_OWNER_DISTANCE && !this.isToldToStay;
    return owner.map !== map || isLost ? this.teleportToOwner() : this.actNearOwner();
  }

  /** Acts near his owner, and returns how many milliseconds that takes. */
  protected abstract actNearOwner(): number;

  /** Comes nearer, or waits beside his owner. Returns the milliseconds it takes. */
  protected followOwner(): number {
    const { realm, owner } = this;
    const hasOwnerStopped = realm.now > (owner.cooldowns.get('step') ?? 0) + STEP_MS;
    // A run may have ended on this cell.
    if (hasOwnerStopped && distance(this, owner) === 0) return this.stepInDirection(realm.randomInt(DIRECTION_COUNT));
    const isNear = distance(this, owner) <= NEAR_OWNER_CELLS;
    return isNear ? this.makeWay() : this.stepTowards(owner);
  }

  /** Takes one step on the shortest way around trees and other actors. Returns the milliseconds it takes. */
  protected stepTowards(goal: Cell): number {
    return this.stepInDirection(findPathDirection(this.realm, this, goal) ?? directionTo(this, goal));
  }

  /** Puts him beside his owner at once. Returns the milliseconds until his next turn. */
  protected teleportToOwner(): number {
    const { realm, owner } = this;
    realm.remove(this);
    Object.assign(this, { map: owner.map, ...realm.findFreeCell(owner.map, owner, NEAR_OWNER_CELLS) });
    realm.add(this);
    return STEP_MS;
  }
}
