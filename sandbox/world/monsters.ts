import { SM } from '../../src/defs/ids';
import { TMonFeature } from '../../src/defs/records/actor';
import { type MonsterKind, monsters } from '../art/world/cast';
import { type Cell, isSafe } from '../art/world/maps';
import { Actor } from './actor';
import { ahead, distance, towards } from './directions';
import { drop } from './ground';
import { newItem } from './items';
import { type Home, homes, type Nature, natures, posts } from './monsters.data';
import type { Realm } from './realm';

const BODY_LIES = 12_000;
const COMES_AGAIN = 15_000;
const STEP = 700;
const BLOW = 1300;

const lookOf = (kind: MonsterKind) => TMonFeature.write({ wRaceImg: monsters[kind].race, wAppr: monsters[kind].look });

/** A creature that moves and strikes by itself. */
abstract class Creature extends Actor {
  private nextAt: number;

  constructor(
    protected readonly realm: Realm,
    kind: MonsterKind,
    place: Cell & Pick<Home, 'map'>,
    nature: Pick<Nature, 'level' | 'hp'>,
  ) {
    const { level, hp } = nature;
    const facts = { map: place.map, x: place.x, y: place.y, dir: realm.dice(8) };
    super(realm.newId(), { ...facts, name: monsters[kind].name, look: lookOf(kind), level, maxHp: hp });
    this.nextAt = realm.now + realm.dice(3000);
  }

  override act() {
    if (!this.dead && this.realm.now >= this.nextAt) this.nextAt = this.realm.now + this.decide();
  }

  /** Does one thing and tells how long it takes. */
  protected abstract decide(): number;

  /** One step, beside the straight way when something stands on it. */
  protected stepTo(dir: number, fits: (cell: Cell) => boolean = () => true): number {
    for (const turn of [0, 1, 7]) {
      const cell = ahead(this, dir + turn);
      if (!this.realm.isFree(this.map, cell) || !fits(cell)) continue;
      this.dir = (dir + turn) & 7;
      Object.assign(this, cell);
      this.realm.tell(this, this.appearance(SM.WALK));
      break;
    }
    return STEP;
  }

  protected strike(target: Creature, power: number): number {
    this.dir = towards(this, target);
    this.realm.tell(this, this.action(SM.HIT, target.id));
    target.suffer(Math.ceil(power * (0.7 + 0.6 * this.realm.random())), this);
    return BLOW;
  }

  suffer(damage: number, _by: Actor) {
    this.hp = Math.max(0, this.hp - damage);
    this.realm.tell(this, this.struck(damage), this.health());
  }
}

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
    const gold = realm.dice(nature.gold + 1);
    if (gold) drop(realm, this.map, this, newItem(realm.newId(), '金币'), gold);
    realm.after(BODY_LIES, () => realm.remove(this));
    realm.after(BODY_LIES + COMES_AGAIN, () => realm.add(new Monster(realm, home, nature)));
  }
}

const GUARD = { level: 50, hp: 800, power: 30, reach: 8 };

/** Hunts the monsters that come near his post. */
class Guard extends Creature {
  constructor(
    realm: Realm,
    private readonly post: (typeof posts)[number],
  ) {
    super(realm, 'guard', post, GUARD);
  }

  protected override decide() {
    const prey = this.nearest();
    if (prey) return distance(this, prey) <= 1 ? this.strike(prey, GUARD.power) : this.stepTo(towards(this, prey));
    this.hp = this.maxHp;
    return distance(this, this.post) > 1 ? this.stepTo(towards(this, this.post)) : STEP;
  }

  private nearest(): Monster | undefined {
    let prey: Monster | undefined;
    for (const other of this.realm.on(this.map)) {
      if (!(other instanceof Monster) || other.dead || distance(this.post, other) > GUARD.reach) continue;
      if (!prey || distance(this, other) < distance(this, prey)) prey = other;
    }
    return prey;
  }

  override suffer(damage: number, by: Actor) {
    // Whatever happens, the town keeps its guards.
    super.suffer(Math.min(damage, this.hp - 1), by);
  }
}

export function settleMonsters(realm: Realm) {
  for (const post of posts) realm.add(new Guard(realm, post));
  for (const home of homes) {
    const nature = natures[home.kind];
    for (let i = 0; nature && i < home.count; i++) realm.add(new Monster(realm, home, nature));
  }
}
