import { customChief, type MonsterKind, monsters } from '../data/cast';
import type { Cell, GameMap } from '../data/maps';
import { cellAhead, DIRECTION_COUNT, directionTo, distance, turnClockwise } from './directions';
import { Fighter } from './fighter';
import { creatureLook } from './looks';
import type { Realm } from './realm';

export const STEP_MS = 700;
/** How soon somebody who only stands there notices that he is in a player's way. */
const NOTICE_MS = 200;
const BLOW_MS = 1300;
/** Creatures begin at different moments, so that they don't all move at once. */
const MAX_FIRST_DELAY_MS = 1500;
/** Straight on, or else an eighth of a circle to the right or to the left. */
const STEP_TURNS = [0, 1, 7];

/** A creature that moves and strikes by itself. */
export abstract class Creature extends Fighter {
  private nextActionAt: number;

  constructor(
    realm: Realm,
    readonly kind: MonsterKind,
    position: Cell & { map: GameMap },
    options: { level: number; hp: number; name?: string },
  ) {
    const { level, hp, name = monsters[kind].name } = options;
    const startPosition = { map: position.map, x: position.x, y: position.y, dir: realm.randomInt(DIRECTION_COUNT) };
    super(realm, {
      ...startPosition,
      name,
      // The client draws the chief with frames from a file of this server.
      look: creatureLook(kind === 'chief' ? customChief : monsters[kind]),
      level,
      maxHp: hp,
    });
    this.nextActionAt = realm.now + realm.randomInt(MAX_FIRST_DELAY_MS);
  }

  /** Called ten times a second. It does something only when the time of its last action is over. */
  override act() {
    if (this.dead || this.realm.now < this.nextActionAt) return;
    this.nextActionAt = this.realm.now + (this.conditions.has('paralysed') ? STEP_MS : this.takeTurn());
  }

  /** Does one action, and returns how many milliseconds it takes. */
  protected abstract takeTurn(): number;

  /**
   * Takes one step. If something stands in the way, he tries the directions next to it. Returns the milliseconds it takes.
   */
  protected stepInDirection(dir: number, isAllowed: (cell: Cell) => boolean = () => true): number {
    for (const eighths of STEP_TURNS) {
      const stepDir = turnClockwise(dir, eighths);
      const cell = cellAhead(this, stepDir);
      if (!this.realm.isFree(this.map, cell) || !isAllowed(cell)) continue;
      this.dir = stepDir;
      Object.assign(this, cell);
      this.realm.broadcastToOthers(this, this.messageWithLook('WALK'));
      break;
    }
    return STEP_MS;
  }

  /** Waits, or steps aside if a player would run onto his cell next. Returns the milliseconds it takes. */
  protected makeWay(): number {
    const { realm, map } = this;
    const isInWay = (cell: Cell) =>
      [...realm.onlinePlayers].some(
        (player) =>
          player.map === map && [1, 2].some((steps) => distance(cell, cellAhead(player, player.dir, steps)) === 0),
      );
    if (!isInWay(this)) return NOTICE_MS;
    const isOpen = (dir: number) => realm.isFree(map, cellAhead(this, dir));
    const openDirections = Array.from({ length: DIRECTION_COUNT }, (_none, dir) => dir).filter(isOpen);
    const directionsAside = openDirections.filter((dir) => !isInWay(cellAhead(this, dir)));
    return this.stepInDirection(realm.pickRandom(directionsAside) ?? realm.pickRandom(openDirections) ?? this.dir);
  }

  /** Strikes somebody on the next cell. Returns the milliseconds it takes. */
  protected strike(target: Fighter, power: number): number {
    this.dir = directionTo(this, target);
    this.realm.broadcastToOthers(this, this.actionMessage('HIT', target.id));
    target.takeDamage(this.randomizePower(power), this);
    return BLOW_MS;
  }

  /** Raises or lowers a power by up to 30 percent. */
  protected randomizePower = (power: number) => Math.ceil(power * (0.7 + 0.6 * this.realm.random()));
}
