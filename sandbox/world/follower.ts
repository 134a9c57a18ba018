import type { MonsterKind } from '../data/cast';
import type { Cell } from '../data/maps';
import type { Character } from './character';
import { Creature, STEP_TIME } from './creature';
import { distance, towards } from './directions';
import type { Realm } from './realm';
import { wayTo } from './way';

/** Beyond this distance a follower is put beside his owner at once. */
export const LOST = 12;
const CLOSE = 2;

/** A creature that follows a player everywhere, and leaves the world with him. */
export abstract class Follower extends Creature {
  constructor(
    realm: Realm,
    kind: MonsterKind,
    protected readonly owner: Character,
    nature: { level: number; hp: number; name: string },
  ) {
    super(realm, kind, { map: owner.map, ...realm.freeNear(owner.map, owner, CLOSE) }, nature);
  }

  override get master() {
    return this.owner;
  }

  /** Whether he has been left somewhere on purpose. */
  protected get stays(): boolean {
    return false;
  }

  protected override decide(): number {
    const { realm, owner, map } = this;
    if (!realm.watchers.has(owner)) {
      realm.remove(this);
      return STEP_TIME;
    }
    if (owner.map !== map || (distance(this, owner) > LOST && !this.stays)) return this.rejoin();
    return this.serve();
  }

  /** Acts near his owner, and returns how many milliseconds that takes. */
  protected abstract serve(): number;

  protected follow(): number {
    const { owner } = this;
    return distance(this, owner) > CLOSE ? this.goTo(owner) : STEP_TIME;
  }

  /** Takes one step on the shortest way around trees and other actors. */
  protected goTo(goal: Cell): number {
    return this.stepTo(wayTo(this.realm, this, goal) ?? towards(this, goal));
  }

  /** Puts him beside his owner at once. */
  protected rejoin(): number {
    const { realm, owner } = this;
    realm.remove(this);
    Object.assign(this, { map: owner.map, ...realm.freeNear(owner.map, owner, CLOSE) });
    realm.add(this);
    return STEP_TIME;
  }
}
