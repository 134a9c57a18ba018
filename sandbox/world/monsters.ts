import { isSafe } from '../data/maps';
import { drop } from '../items/ground';
import { makeItem } from '../items/handing';
import { MADE } from '../items/item';
import { mineralsOf } from '../items/purse';
import { noteHunt } from '../npc/bounty';
import { noteKill } from '../npc/story';
import { rewardKill } from '../play/experience';
import { tell } from '../tell';
import { Character } from './character';
import { Creature, STEP_TIME } from './creature';
import { distance, towards } from './directions';
import type { Fighter } from './fighter';
import { type Home, homes, type Nature, natures } from './monsters.data';
import type { Realm } from './realm';

const BODY_LIES = 12_000;
const COMES_AGAIN = 15_000;
/** How far it sees prey, and how far from home it follows. */
const SIGHT = 7;
const LEASH = 10;
const CAST_TIME = 1800;

/** Roams near its home, hunts players who come near, and defends itself. */
export class Monster extends Creature {
  private enemy: Fighter | undefined;
  private isCutUp = false;

  constructor(
    realm: Realm,
    private readonly home: Home,
    readonly nature: Nature,
  ) {
    const cell = realm.freeNear(home.map, home, home.radius, ({ x, y }) => !isSafe(home.map, x, y));
    super(realm, home.kind, { map: home.map, ...cell }, nature);
  }

  protected override decide() {
    const { nature, realm } = this;
    const enemy = nature.power ? this.prey() : undefined;
    this.enemy = enemy;
    if (enemy) {
      const far = distance(this, enemy);
      if (far <= 1) return this.strike(enemy, nature.power);
      if (nature.casts && far <= SIGHT && realm.dice(3)) return this.cast(enemy);
      return this.stepTo(towards(this, enemy), this.isOutside);
    }
    const strays = distance(this, this.home) > this.home.radius;
    this.stepTo(strays ? towards(this, this.home) : realm.dice(8), this.isOutside);
    const pauses = !strays && realm.dice(3) === 0;
    return pauses ? STEP_TIME + realm.dice(4000) : STEP_TIME;
  }

  private isOutside = ({ x, y }: { x: number; y: number }) => !isSafe(this.map, x, y);

  private canHunt(one: Fighter): boolean {
    const isHere = one.map === this.map && this.realm.actors.has(one.id) && distance(this.home, one) <= LEASH;
    return isHere && !one.dead && !one.conditions.has('invisible') && this.isOutside(one);
  }

  /** The fighter whom it is fighting already, else the nearest player in sight. */
  private prey(): Fighter | undefined {
    if (this.enemy && this.canHunt(this.enemy)) return this.enemy;
    if (this.realm.isPeaceful) return undefined;
    let nearest: Character | undefined;
    for (const one of this.realm.on(this.map)) {
      if (!(one instanceof Character) || !this.canHunt(one) || distance(this, one) > SIGHT) continue;
      if (!nearest || distance(this, one) < distance(this, nearest)) nearest = one;
    }
    return nearest;
  }

  /** Throws dark magic from afar. */
  private cast(enemy: Fighter): number {
    const { x: param, y: tag, id } = enemy;
    this.dir = towards(this, enemy);
    this.realm.tell(this, tell('LIGHTING', { record: this.id, param, tag, series: this.dir, body: String(id) }));
    enemy.suffer(this.vary(this.nature.power), this, 'magic');
    return CAST_TIME;
  }

  /** The item that can be cut off its body; none the second time. */
  cutUp(): string | undefined {
    if (this.isCutUp) return undefined;
    this.isCutUp = true;
    this.realm.tell(this, this.currentAppearance());
    return this.nature.meat;
  }

  /** A body that has been cut up is shown as bones. */
  override currentAppearance() {
    return this.isCutUp ? this.appearance('SKELETON') : super.currentAppearance();
  }

  protected override hurtBy(by: Fighter | undefined) {
    if (by) this.enemy = by;
  }

  protected override die(by: Fighter | undefined) {
    const { realm, home, nature, map } = this;
    const killer = rewardKill(by, this.level);
    const hunter = by?.master;
    if (hunter instanceof Character) {
      noteKill(realm, hunter, home.kind);
      noteHunt(hunter, home.kind);
      if (nature.ore) {
        hunter.items.ore += nature.ore;
        hunter.send(mineralsOf(hunter));
      }
    }
    const origin = { how: MADE.monster, what: this.name, where: map.name, whose: killer ?? '' };
    for (const [item, chance] of nature.drops) {
      if (realm.dice(100) < chance) drop(realm, map, this, makeItem(realm, item, 1, origin));
    }
    const leavesGold = realm.dice(2) === 1;
    const gold = realm.dice(nature.gold + 1);
    if (leavesGold && gold > 0) drop(realm, map, this, gold);
    realm.after(BODY_LIES, () => realm.remove(this));
    realm.after(BODY_LIES + COMES_AGAIN, () => realm.add(new Monster(realm, home, nature)));
  }
}

export function settleMonsters(realm: Realm) {
  for (const home of homes) {
    const nature = natures[home.kind];
    if (!nature) continue;
    for (let i = 0; i < home.count; i++) realm.add(new Monster(realm, home, nature));
  }
}
