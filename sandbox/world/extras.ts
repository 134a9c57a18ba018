import { type MonsterKind, monsters } from '../data/cast';
import type { Cell, GameMap } from '../data/maps';
import { Actor } from './actor';
import { STEP_TIME } from './creature';
import { ahead } from './directions';
import { creatureLook, playerLook } from './looks';
import type { Realm } from './realm';

const kinds = Object.keys(monsters) as MonsterKind[];

const randomKind = (realm: Realm) => (realm.dice(2) ? 'player' : (realm.pick(kinds) ?? 'hen'));

/** The name and look of a monster of this kind, or of a random player. */
function nameAndLook(realm: Realm, kind: MonsterKind | 'player') {
  if (kind !== 'player') return { name: monsters[kind].name, look: creatureLook(monsters[kind]) };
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
    const id = realm.newId();
    const face = nameAndLook(realm, kind ?? randomKind(realm));
    super(id, { ...face, map, x, y, dir: realm.dice(8), maxHp: 100 });
    this.nextAt = realm.now + realm.dice(STEP_TIME);
  }

  /** Otherwise extras would soon block the player's way. */
  override get solid() {
    return false;
  }

  override act() {
    if (!this.moves || this.realm.now < this.nextAt) return;
    this.nextAt += STEP_TIME;
    const cell = ahead(this, this.dir);
    if (this.realm.isFree(this.map, cell)) Object.assign(this, cell);
    else this.dir = (this.dir + 4) & 7;
    this.realm.tell(this, this.appearance('WALK'));
  }
}
