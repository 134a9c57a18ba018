import type { Packet } from '../../src/net/message';
import type { Role } from '../accounts';
import { type Cell, canStand, doorAt, type GameMap } from '../data/maps';
import { seededRandom } from '../data/random';
import { freshSharedData, type SharedData } from '../shared-data';
import type { Actor } from './actor';
import { distance } from './directions';
import type { GroundObject } from './ground-object';
import type { OnlinePlayer } from './online-player';

/** How far a player sees, in cells. */
const VIEW_CELLS = 15;
/** How many random cells are tried before all cells are searched. */
const MAX_RANDOM_ATTEMPTS = 60;

/** Everything that is in the world at this moment, and who can see it. */
export class Realm {
  /** Milliseconds since the world began. */
  now = 0;
  private readonly startedAt = Date.now();
  /** A random number from 0 up to 1. The same seed gives the same sequence. */
  readonly random: () => number;
  readonly actors = new Map<number, Actor>();
  /** Items, gold and the effects of spells, such as fire, on the ground. */
  readonly groundObjects = new Map<number, GroundObject>();
  readonly onlinePlayers = new Set<OnlinePlayer>();
  /** All characters that there are, whether somebody plays them now or not. */
  roles: () => readonly Role[] = () => [];
  /** Monsters leave players alone. */
  isPeaceful = false;
  private lastId = 1000;
  private scheduledTasks: { at: number; callback: () => void }[] = [];

  constructor(
    /** The same seed gives the same random numbers. */
    seed: number | string,
    /** `MakeIndex` of the last item that was ever made. */
    private lastItemId: number,
    readonly shared: SharedData = freshSharedData(),
  ) {
    this.random = seededRandom(seed);
  }

  /** The world's own date in milliseconds since 1970. It includes time that a test has skipped. */
  get date(): number {
    return Math.floor(this.startedAt + this.now);
  }

  newId(): number {
    return ++this.lastId;
  }

  newItemId(): number {
    return ++this.lastItemId;
  }

  /** A random whole number from 0 to `limit` - 1. */
  randomInt(limit: number): number {
    return Math.floor(this.random() * limit);
  }

  pickRandom<T>(list: readonly T[]): T | undefined {
    return list[this.randomInt(list.length)];
  }

  /** Calls `callback` later. The state may have changed by then, so it must check that it still applies. */
  after(ms: number, callback: () => void) {
    this.scheduledTasks.push({ at: this.now + ms, callback });
  }

  /** Calls `callback` now, and again whenever so many milliseconds have passed. */
  every(ms: number, callback: () => void) {
    this.after(ms, () => this.every(ms, callback));
    callback();
  }

  /** Moves the clock forward and lets all actors act. An error is thrown only after all have had their turn. */
  tick(ms: number) {
    this.now += ms;
    const errors: unknown[] = [];
    const runSafely = (callback: () => void) => {
      try {
        callback();
      } catch (error) {
        errors.push(error);
      }
    };
    const due = this.scheduledTasks.filter(({ at }) => at <= this.now);
    this.scheduledTasks = this.scheduledTasks.filter(({ at }) => at > this.now);
    for (const { callback } of due) runSafely(callback);
    for (const actor of [...this.actors.values()]) runSafely(() => actor.tick());
    if (errors.length > 0) throw errors[0];
  }

  /** The actors on a map. */
  *actorsOn(map: GameMap): Generator<Actor> {
    for (const actor of this.actors.values()) if (actor.map === map) yield actor;
  }

  /** Whether a cell is ground on which nobody stands. */
  isFree(map: GameMap, { x, y }: Cell): boolean {
    if (!canStand(map, x, y)) return false;
    for (const actor of this.actorsOn(map)) if (actor.x === x && actor.y === y && actor.blocksCell) return false;
    return true;
  }

  /**
   * A random free cell at most `radius` away, or the nearest free one when none is found. Cells with a door are left
   * out: a player on one is moved to another map.
   */
  findFreeCell(map: GameMap, center: Cell, radius: number, isAllowed: (cell: Cell) => boolean = () => true): Cell {
    const isSuitable = (cell: Cell) => this.isFree(map, cell) && !doorAt(map, cell.x, cell.y) && isAllowed(cell);
    for (let attempt = 0; attempt < MAX_RANDOM_ATTEMPTS; attempt++) {
      const cell = {
        x: center.x + this.randomInt(2 * radius + 1) - radius,
        y: center.y + this.randomInt(2 * radius + 1) - radius,
      };
      if (isSuitable(cell)) return cell;
    }
    const cells = Array.from({ length: map.width * map.height }, (_, i) => ({
      x: i % map.width,
      y: Math.floor(i / map.width),
    }));
    return cells.sort((a, b) => distance(a, center) - distance(b, center)).find(isSuitable) ?? map.start;
  }

  add(actor: Actor) {
    this.actors.set(actor.id, actor);
    this.updateViewers(actor);
  }

  remove(actor: Actor) {
    this.actors.delete(actor.id);
    for (const player of this.onlinePlayers)
      if (player.visibleIds.delete(actor.id)) player.send(actor.despawnMessage());
  }

  /**
   * Sends messages to all players who see an actor, except his own. Players who see him only now receive his look
   * instead. Nothing is sent about an actor who has left the world.
   */
  broadcastToOthers(actor: Actor, ...messages: Packet[]) {
    if (!this.actors.has(actor.id)) return;
    for (const player of this.onlinePlayers) {
      if (player === actor) continue;
      const isShown = player.visibleIds.has(actor.id);
      if (!canSee(player, actor)) {
        if (isShown) this.hideActor(player, actor);
      } else if (isShown) {
        player.send(...messages);
      } else {
        this.showActor(player, actor);
      }
    }
  }

  /** Like `broadcastToOthers`, but the actor's own player receives the messages too. */
  broadcast(actor: Actor, ...messages: Packet[]) {
    this.broadcastToOthers(actor, ...messages);
    for (const player of this.onlinePlayers) if (player === actor) player.send(...messages);
  }

  /** Shows an actor to players who see him only now, and hides him from those who no longer do. */
  updateViewers(actor: Actor) {
    // Each broadcast does this first, also one without a message.
    this.broadcastToOthers(actor);
  }

  /** Sends a player what has come into his view and what has left it. */
  updateView(player: OnlinePlayer) {
    for (const actor of this.actors.values()) {
      const isShown = player.visibleIds.has(actor.id);
      const isInView = actor !== player && canSee(player, actor);
      if (isInView && !isShown) this.showActor(player, actor);
      if (isShown && !isInView) this.hideActor(player, actor);
    }
    for (const object of this.groundObjects.values()) this.updateObjectView(player, object);
  }

  /** Shows or hides something on the ground as the player comes and goes. */
  updateObjectView(player: OnlinePlayer, object: GroundObject) {
    const isShown = player.visibleIds.has(object.id);
    const isInView = canSee(player, object);
    if (isInView && !isShown) {
      player.visibleIds.add(object.id);
      player.send(object.showMessage());
    }
    if (isShown && !isInView) {
      player.visibleIds.delete(object.id);
      player.send(object.hideMessage());
    }
  }

  /** Puts something on the ground. */
  addGroundObject(object: GroundObject) {
    this.groundObjects.set(object.id, object);
    for (const player of this.onlinePlayers) this.updateObjectView(player, object);
  }

  /** Removes something from the ground. False when it has gone already, even if the same item has been dropped again. */
  removeGroundObject(object: GroundObject, message = object.hideMessage()): boolean {
    if (this.groundObjects.get(object.id) !== object) return false;
    this.groundObjects.delete(object.id);
    for (const player of this.onlinePlayers) if (player.visibleIds.delete(object.id)) player.send(message);
    return true;
  }

  private showActor(player: OnlinePlayer, actor: Actor) {
    player.visibleIds.add(actor.id);
    player.send(actor.spawnMessage(), ...actor.extraSpawnMessages());
    // NPCs can't be hurt: their maximum is 1.
    if (!actor.dead && actor.maxHp > 1) player.send(actor.healthMessage());
  }

  private hideActor(player: OnlinePlayer, actor: Actor) {
    player.visibleIds.delete(actor.id);
    player.send(actor.despawnMessage());
  }
}

const canSee = (player: OnlinePlayer, target: Cell & { map: GameMap }) =>
  player.map === target.map && distance(player, target) <= VIEW_CELLS;
