import { designed, type MonsterKind, monsters } from '../data/cast';
import type { Cell, GameMap } from '../data/maps';
import { ahead, towards } from './directions';
import { Fighter } from './fighter';
import { creatureLook } from './looks';
import type { Realm } from './realm';

export const STEP_TIME = 700;
const BLOW_TIME = 1300;

/** A creature that moves and strikes by itself. */
export abstract class Creature extends Fighter {
  private nextAt: number;

  constructor(
    realm: Realm,
    readonly kind: MonsterKind,
    place: Cell & { map: GameMap },
    nature: { level: number; hp: number; name?: string },
  ) {
    const { level, hp, name = monsters[kind].name } = nature;
    const facts = { map: place.map, x: place.x, y: place.y, dir: realm.dice(8) };
    super(realm, {
      ...facts,
      name,
      look: creatureLook(kind === 'chief' ? designed : monsters[kind]),
      level,
      maxHp: hp,
    });
    this.nextAt = realm.now + realm.dice(1500);
  }

  override act() {
    if (this.dead || this.realm.now < this.nextAt) return;
    this.nextAt = this.realm.now + (this.conditions.has('paralysed') ? STEP_TIME : this.decide());
  }

  /** Does one action, and returns how many milliseconds it takes. */
  protected abstract decide(): number;

  /** Takes one step. If something stands in the way, he tries the directions next to it. */
  protected stepTo(dir: number, fits: (cell: Cell) => boolean = () => true): number {
    for (const turn of [0, 1, 7]) {
      const cell = ahead(this, dir + turn);
      if (!this.realm.isFree(this.map, cell) || !fits(cell)) continue;
      this.dir = (dir + turn) & 7;
      Object.assign(this, cell);
      this.realm.tell(this, this.appearance('WALK'));
      break;
    }
    return STEP_TIME;
  }

  protected strike(target: Fighter, power: number): number {
    this.dir = towards(this, target);
    this.realm.tell(this, this.action('HIT', target.id));
    target.suffer(this.vary(power), this);
    return BLOW_TIME;
  }

  protected vary = (power: number) => Math.ceil(power * (0.7 + 0.6 * this.realm.random()));
}
