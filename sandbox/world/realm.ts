import type { Packet } from '../../src/net/message';
import type { Role } from '../accounts';
import { type Cell, canStand, doorAt, type GameMap } from '../data/maps';
import { seeded } from '../data/random';
import { freshShared, type Shared } from '../shared';
import type { Actor } from './actor';
import { distance } from './directions';
import type { Thing } from './thing';
import type { Watcher } from './watcher';

/** How far a player sees, in cells. */
const VIEW = 15;

/** Everything that is in the world at this moment, and who can see it. */
export class Realm {
  /** Milliseconds since the world began. */
  now = 0;
  private readonly began = Date.now();
  /** A random number from 0 up to 1. The same seed gives the same sequence. */
  readonly random: () => number;
  readonly actors = new Map<number, Actor>();
  /** Items, gold and the effects of spells, such as fire, on the ground. */
  readonly things = new Map<number, Thing>();
  readonly watchers = new Set<Watcher>();
  /** All characters that there are, whether somebody plays them now or not. */
  roles: () => readonly Role[] = () => [];
  /** Monsters leave players alone. */
  isPeaceful = false;
  private lastId = 1000;
  private tasks: { at: number; run: () => void }[] = [];

  constructor(
    seed: number | string,
    /** `MakeIndex` of the last item that was ever made. */
    private lastItem: number,
    readonly shared: Shared = freshShared(),
  ) {
    this.random = seeded(seed);
  }

  /** The world's own date in milliseconds since 1970. It includes time that a test has skipped. */
  get date(): number {
    return Math.floor(this.began + this.now);
  }

  newId(): number {
    return ++this.lastId;
  }

  newItemId(): number {
    return ++this.lastItem;
  }

  /** A random whole number from 0 to `limit` - 1. */
  dice(limit: number): number {
    return Math.floor(this.random() * limit);
  }

  pick<T>(list: readonly T[]): T | undefined {
    return list[this.dice(list.length)];
  }

  /** Calls `run` later. The state may have changed by then, so `run` must check that it still applies. */
  after(ms: number, run: () => void) {
    this.tasks.push({ at: this.now + ms, run });
  }

  /** Calls `run` now, and again whenever so many milliseconds have passed. */
  every(ms: number, run: () => void) {
    this.after(ms, () => this.every(ms, run));
    run();
  }

  /** Moves the clock forward and lets all actors act. An error is thrown only after all have had their turn. */
  tick(ms: number) {
    this.now += ms;
    const failures: unknown[] = [];
    const attempt = (turn: () => void) => {
      try {
        turn();
      } catch (thrown) {
        failures.push(thrown);
      }
    };
    const due = this.tasks.filter(({ at }) => at <= this.now);
    this.tasks = this.tasks.filter(({ at }) => at > this.now);
    for (const { run } of due) attempt(run);
    for (const actor of [...this.actors.values()]) attempt(() => actor.live());
    if (failures.length > 0) throw failures[0];
  }

  *on(map: GameMap): Generator<Actor> {
    for (const actor of this.actors.values()) if (actor.map === map) yield actor;
  }

  /** Whether a cell is ground on which nobody stands. */
  isFree(map: GameMap, { x, y }: Cell): boolean {
    if (!canStand(map, x, y)) return false;
    for (const actor of this.on(map)) if (actor.x === x && actor.y === y && actor.solid) return false;
    return true;
  }

  /**
   * A random free cell at most `radius` away, or the nearest free one when none is found. Cells with a door are left
   * out: a player on one is moved to another map.
   */
  freeNear(map: GameMap, middle: Cell, radius: number, fits: (cell: Cell) => boolean = () => true): Cell {
    const isFit = (cell: Cell) => this.isFree(map, cell) && !doorAt(map, cell.x, cell.y) && fits(cell);
    for (let tries = 0; tries < 60; tries++) {
      const cell = {
        x: middle.x + this.dice(2 * radius + 1) - radius,
        y: middle.y + this.dice(2 * radius + 1) - radius,
      };
      if (isFit(cell)) return cell;
    }
    const cells = Array.from({ length: map.width * map.height }, (_, i) => ({
      x: i % map.width,
      y: Math.floor(i / map.width),
    }));
    return cells.sort((a, b) => distance(a, middle) - distance(b, middle)).find(isFit) ?? map.start;
  }

  add(actor: Actor) {
    this.actors.set(actor.id, actor);
    this.tell(actor);
  }

  remove(actor: Actor) {
    this.actors.delete(actor.id);
    for (const watcher of this.watchers) if (watcher.seen.delete(actor.id)) watcher.send(actor.gone());
  }

  /**
   * Sends `news` to all players who see an actor. Players who see it only now receive its look instead. Nothing is sent
   * about an actor that has left the world.
   */
  tell(actor: Actor, ...news: Packet[]) {
    if (!this.actors.has(actor.id)) return;
    for (const watcher of this.watchers) {
      if (watcher === actor) continue;
      const isKnown = watcher.seen.has(actor.id);
      if (!sees(watcher, actor)) {
        if (isKnown) this.forget(watcher, actor);
      } else if (isKnown) {
        watcher.send(...news);
      } else {
        this.show(watcher, actor);
      }
    }
  }

  /** Like `tell`, but the actor's own player receives the news too. */
  tellAll(actor: Actor, ...news: Packet[]) {
    this.tell(actor, ...news);
    for (const watcher of this.watchers) if (watcher === actor) watcher.send(...news);
  }

  /** Sends a player what has come into his view and what has left it. */
  lookAround(watcher: Watcher) {
    for (const actor of this.actors.values()) {
      const isKnown = watcher.seen.has(actor.id);
      const isNear = actor !== watcher && sees(watcher, actor);
      if (isNear && !isKnown) this.show(watcher, actor);
      if (isKnown && !isNear) this.forget(watcher, actor);
    }
    for (const thing of this.things.values()) this.lookAt(watcher, thing);
  }

  /** Shows or hides a thing on the ground as the character comes and goes. */
  lookAt(watcher: Watcher, thing: Thing) {
    const isKnown = watcher.seen.has(thing.id);
    const isNear = sees(watcher, thing);
    if (isNear && !isKnown) {
      watcher.seen.add(thing.id);
      watcher.send(thing.shown());
    }
    if (isKnown && !isNear) {
      watcher.seen.delete(thing.id);
      watcher.send(thing.hidden());
    }
  }

  /** Puts something on the ground. */
  lay(thing: Thing) {
    this.things.set(thing.id, thing);
    for (const watcher of this.watchers) this.lookAt(watcher, thing);
  }

  /** Removes a thing from the ground. False when it has gone already, even if the same item has been dropped again. */
  clear(thing: Thing, news = thing.hidden()): boolean {
    if (this.things.get(thing.id) !== thing) return false;
    this.things.delete(thing.id);
    for (const watcher of this.watchers) if (watcher.seen.delete(thing.id)) watcher.send(news);
    return true;
  }

  private show(watcher: Watcher, actor: Actor) {
    watcher.seen.add(actor.id);
    watcher.send(actor.currentAppearance(), ...actor.signs());
    if (!actor.dead && actor.maxHp > 1) watcher.send(actor.health());
  }

  private forget(watcher: Watcher, actor: Actor) {
    watcher.seen.delete(actor.id);
    watcher.send(actor.gone());
  }
}

const sees = (watcher: Watcher, what: Cell & { map: GameMap }) =>
  watcher.map === what.map && distance(watcher, what) <= VIEW;
