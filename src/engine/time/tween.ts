import { isGone } from '../tree/gone';
import { type EasingName, easings } from './easing';

type NumberKeys<T> = { [K in keyof T]: T[K] extends number ? K : never }[keyof T] & string;
export type TweenValues<T> = Partial<Record<NumberKeys<T>, number>>;
export interface TweenOptions {
  easing?: EasingName;
  onProgress?: (ratio: number) => void;
}

/** What `advance` returns while there is more to do. */
const RUNNING = -1;

/** One step of a tween. `advance` returns the time that is left over, or `RUNNING`. */
interface Step {
  begin(): void;
  advance(dt: number): number;
}

type Numbers = Record<string, number>;

class Move implements Step {
  private time = 0;
  private from: Numbers = {};
  private to: Numbers = {};

  constructor(
    private readonly target: Numbers,
    private readonly duration: number,
    private readonly values: Numbers,
    private readonly isRelative: boolean,
    private readonly options: TweenOptions,
  ) {}

  begin() {
    this.time = 0;
    this.from = {};
    this.to = {};
    for (const key in this.values) {
      const start = this.target[key] ?? 0;
      this.from[key] = start;
      this.to[key] = (this.values[key] ?? 0) + (this.isRelative ? start : 0);
      tweens.claim(this.target, key, this);
    }
  }

  /** Another tween has taken this field over. */
  release(key: string) {
    delete this.to[key];
  }

  advance(dt: number) {
    this.time += dt;
    const ratio = this.duration > 0 ? Math.min(1, this.time / this.duration) : 1;
    const eased = easings[this.options.easing ?? 'linear'](ratio);
    for (const key in this.to) {
      const from = this.from[key] ?? 0;
      this.target[key] = from + ((this.to[key] ?? from) - from) * eased;
    }
    this.options.onProgress?.(ratio);
    return ratio < 1 ? RUNNING : this.time - this.duration;
  }
}

class Wait implements Step {
  private left = 0;
  constructor(private readonly duration: number) {}
  begin() {
    this.left = this.duration;
  }
  advance(dt: number) {
    this.left -= dt;
    return this.left > 0 ? RUNNING : -this.left;
  }
}

class Call implements Step {
  constructor(private readonly run: () => void) {}
  begin() {}
  advance(dt: number) {
    this.run();
    return dt;
  }
}

class Together implements Step {
  private running: Tween<object>[] = [];
  constructor(private readonly parts: Tween<object>[]) {}
  begin() {
    this.running = [...this.parts];
    for (const part of this.parts) part.rewind();
  }
  advance(dt: number) {
    let left = dt;
    const running: Tween<object>[] = [];
    for (const part of this.running) {
      const leftOfPart = part.advance(dt);
      if (leftOfPart >= 0) left = Math.min(left, leftOfPart);
      if (leftOfPart < 0) running.push(part);
    }
    this.running = running;
    return running.length ? RUNNING : left;
  }
}

/** Steps that change numbers of a target one after another. Nothing happens until `start`. */
export class Tween<T extends object> {
  /** When this object is destroyed, the tween ends. */
  owner: object | null = null;
  private readonly steps: Step[] = [];
  /** Index of the current step, -1 before the first one. */
  private at = -1;
  private rounds = 1;
  private roundsDone = 0;
  private isStopped = false;

  constructor(readonly target: T) {}

  to(seconds: number, values: TweenValues<T>, options: TweenOptions = {}) {
    return this.move(seconds, values, options);
  }

  by(seconds: number, values: TweenValues<T>, options: TweenOptions = {}) {
    return this.move(seconds, values, options, { isRelative: true });
  }

  delay(seconds: number) {
    return this.step(new Wait(seconds));
  }

  call(run: () => void) {
    return this.step(new Call(run));
  }

  parallel(...parts: Tween<object>[]) {
    return this.step(new Together(parts));
  }

  /** Runs all steps this many times; without a number, forever. */
  repeat(times = Infinity) {
    this.rounds = times;
    return this;
  }

  start() {
    this.rewind();
    tweens.add(this);
    return this;
  }

  stop() {
    this.isStopped = true;
    tweens.remove(this);
  }

  rewind() {
    this.isStopped = false;
    this.at = -1;
    this.roundsDone = 0;
  }

  /** Returns the time that is left over after the last step, or `RUNNING`. */
  advance(dt: number): number {
    let left = dt;
    let roundBegan = Infinity;
    while (!this.isOver) {
      const isRoundDone = this.at >= this.steps.length;
      if (isRoundDone) this.roundsDone += 1;
      if (isRoundDone || this.at < 0) {
        if (this.roundsDone >= this.rounds || !this.steps.length) return left;
        // Rounds that take no time would go on forever here: only one is run in each tick.
        if (left === roundBegan) {
          this.at = -1;
          return RUNNING;
        }
        roundBegan = left;
        this.at = 0;
        this.steps[0]?.begin();
      }
      left = this.steps[this.at]?.advance(left) ?? RUNNING;
      // A `call` step may have restarted the tween.
      if (left < 0 || this.at < 0) return RUNNING;
      this.at += 1;
      this.steps[this.at]?.begin();
    }
    return left;
  }

  /** Whether the tween was stopped, or its target or owner destroyed. Its own `call` steps may have done that. */
  private get isOver() {
    return this.isStopped || isGone(this.target) || isGone(this.owner);
  }

  private move(seconds: number, values: TweenValues<T>, options: TweenOptions, { isRelative = false } = {}) {
    return this.step(new Move(this.target as Numbers, seconds, values as Numbers, isRelative, options));
  }

  private step(step: Step) {
    this.steps.push(step);
    return this;
  }
}

class Tweens {
  private readonly running = new Set<Tween<object>>();
  private readonly claims = new WeakMap<object, Map<string, Move>>();

  add(tween: Tween<object>) {
    this.running.add(tween);
  }

  remove(tween: Tween<object>) {
    this.running.delete(tween);
  }

  /** If a new step changes a field that an earlier one still changes, the earlier one no longer does. */
  claim(target: object, key: string, move: Move) {
    const fields = this.claims.get(target) ?? new Map<string, Move>();
    const earlier = fields.get(key);
    if (earlier && earlier !== move) earlier.release(key);
    fields.set(key, move);
    this.claims.set(target, fields);
  }

  stopOf(target: object) {
    for (const tween of this.running) if (tween.target === target) tween.stop();
  }

  stopOwnedBy(owner: object) {
    for (const tween of this.running) if (tween.owner === owner) tween.stop();
  }

  stopAll() {
    for (const tween of this.running) tween.stop();
  }

  tick(dt: number) {
    // Tweens that are started in this loop take their first step in the next tick.
    for (const tween of [...this.running]) {
      if (!this.running.has(tween)) continue;
      try {
        if (tween.advance(dt) >= 0) this.remove(tween);
      } catch (error) {
        console.error('tween', error);
        this.remove(tween);
      }
    }
  }

  get size() {
    return this.running.size;
  }
}

export const tweens = new Tweens();

export const tween = <T extends object>(target: T) => new Tween(target);
