import { type MonsterKind, monsters } from '../data/cast';
import type { Cell, GameMap } from '../data/maps';
import { Actor } from './actor';
import { STEP_MS } from './creature';
import { cellAhead, DIRECTION_COUNT, turnClockwise } from './directions';
import { creatureLook, playerLook } from './looks';
import type { Realm } from './realm';

const monsterKinds = Object.keys(monsters) as MonsterKind[];

const randomKind = (realm: Realm) => (realm.randomInt(2) ? 'player' : (realm.pickRandom(monsterKinds) ?? 'hen'));

/** The name and look of an actor in a test's crowd: a monster of this kind, or a random player. */
function nameAndLook(realm: Realm, kind: MonsterKind | 'player') {
  if (kind !== 'player') return { name: monsters[kind].name, look: creatureLook(monsters[kind]) };
  const appearance = { sex: realm.randomInt(2), job: realm.randomInt(3), btHair: realm.randomInt(3) };
  const look = playerLook({ ...appearance, dress: realm.randomInt(6), weapon: realm.randomInt(6) });
  return { name: `路人${realm.randomInt(10_000)}`, look };
}

/** Fills a screen for tests: stands, or walks up and down. */
export class CrowdActor extends Actor {
  private nextStepAt: number;

  /** One of many actors with whom a test fills the screen. Without a `kind`, he looks like any player or monster. */
  constructor(
    private readonly realm: Realm,
    map: GameMap,
    { x, y }: Cell,
    kind: MonsterKind | 'player' | undefined,
    private readonly isMoving: boolean,
  ) {
    const id = realm.newId();
    const identity = nameAndLook(realm, kind ?? randomKind(realm));
    super(id, { ...identity, map, x, y, dir: realm.randomInt(DIRECTION_COUNT), maxHp: 100 });
    this.nextStepAt = realm.now + realm.randomInt(STEP_MS);
  }

  /** Otherwise a crowd would soon block the player's way. */
  override get blocksCell() {
    return false;
  }

  /** Walks straight on, and turns round where something stands in the way. */
  override act() {
    if (!this.isMoving || this.realm.now < this.nextStepAt) return;
    this.nextStepAt += STEP_MS;
    const cell = cellAhead(this, this.dir);
    if (this.realm.isFree(this.map, cell)) Object.assign(this, cell);
    else this.dir = turnClockwise(this.dir, DIRECTION_COUNT / 2);
    this.realm.broadcastToOthers(this, this.messageWithLook('WALK'));
  }
}
