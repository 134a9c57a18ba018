import { type MonsterKind, monsters } from '../data/cast';
import type { Cell, GameMap } from '../data/maps';
import { Actor } from './actor';
import { STEP } from './creature';
import { ahead } from './directions';
import { creatureLook, playerLook } from './looks';
import type { Realm } from './realm';

const kinds = Object.keys(monsters) as MonsterKind[];

/** A random look and name: of a kind of monster, of a player, or of either. */
function anyone(realm: Realm, kind?: MonsterKind | 'player') {
  const chosen = kind ?? (realm.dice(2) ? 'player' : (realm.pick(kinds) ?? 'hen'));
  if (chosen !== 'player') return { name: monsters[chosen].name, look: creatureLook(monsters[chosen]) };
  const person = { sex: realm.dice(2), job: realm.dice(3), btHair: realm.dice(3) };
  const look = playerLook({ ...person, dress: realm.dice(6), weapon: realm.dice(6) });
  return { name: `路人${realm.dice(10_000)}`, look };
}

/** Fills a screen for tests: stands, or walks up and down. */
export class Extra extends Actor {
  private nextAt: number;

  constructor(
    private readonly realm: Realm,
    map: GameMap,
    { x, y }: Cell,
    kind: MonsterKind | 'player' | undefined,
    private readonly moves: boolean,
  ) {
    super(realm.newId(), { ...anyone(realm, kind), map, x, y, dir: realm.dice(8), maxHp: 100 });
    this.nextAt = realm.now + realm.dice(STEP);
  }

  /** Otherwise extras would soon block the player's way. */
  override get solid() {
    return false;
  }

  override act() {
    if (!this.moves || this.realm.now < this.nextAt) return;
    this.nextAt += STEP;
    const cell = ahead(this, this.dir);
    if (this.realm.isFree(this.map, cell)) Object.assign(this, cell);
    else this.dir = (this.dir + 4) & 7;
    this.realm.tell(this, this.appearance('WALK'));
  }
}
