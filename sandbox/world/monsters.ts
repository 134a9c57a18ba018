import { SM } from '../../src/defs/ids';
import { isSafe } from '../data/maps';
import type { Actor } from './actor';
import { Creature, STEP } from './creature';
import { distance, towards } from './directions';
import { drop } from './ground';
import { newItem } from './items';
import { type Home, homes, type Nature, natures } from './monsters.data';
import type { Realm } from './realm';

const BODY_LIES = 12_000;
const COMES_AGAIN = 15_000;

/** Roams near its home, defends itself against guards, and leaves players alone. */
export class Monster extends Creature {
  private enemy: Creature | undefined;

  constructor(
    realm: Realm,
    private readonly home: Home,
    private readonly nature: Nature,
  ) {
    const cell = realm.freeNear(home.map, home, home.radius, ({ x, y }) => !isSafe(home.map, x, y));
    super(realm, home.kind, { map: home.map, ...cell }, nature);
  }

  protected override decide() {
    const { enemy, nature, realm } = this;
    if (enemy && nature.power && distance(this, enemy) <= 1) return this.strike(enemy, nature.power);
    this.enemy = undefined;
    const strays = distance(this, this.home) > this.home.radius;
    const dir = strays ? towards(this, this.home) : realm.dice(8);
    this.stepTo(dir, ({ x, y }) => !isSafe(this.map, x, y));
    return realm.dice(3) ? STEP : STEP + realm.dice(4000);
  }

  override suffer(damage: number, by: Actor) {
    if (this.dead) return;
    super.suffer(damage, by);
    if (by instanceof Creature) this.enemy = by;
    if (this.dead) this.die();
  }

  private die() {
    const { realm, home, nature } = this;
    realm.tell(this, this.appearance(SM.DEATH));
    for (const [item, chance] of nature.drops) {
      if (realm.dice(100) < chance) drop(realm, this.map, this, newItem(realm.newId(), item));
    }
    const gold = realm.dice(2) * realm.dice(nature.gold + 1);
    if (gold) drop(realm, this.map, this, newItem(realm.newId(), '金币'), gold);
    realm.after(BODY_LIES, () => realm.remove(this));
    realm.after(BODY_LIES + COMES_AGAIN, () => realm.add(new Monster(realm, home, nature)));
  }
}

export function settleMonsters(realm: Realm) {
  for (const home of homes) {
    const nature = natures[home.kind];
    for (let i = 0; nature && i < home.count; i++) realm.add(new Monster(realm, home, nature));
  }
}
