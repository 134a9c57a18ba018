import { isDestroyed } from '../tree/is-destroyed';
import { type EasingName, easings } from './easing';

type NumberKeys<T> = { [K in keyof T]: T[K] extends number ? K : never }[keyof T] & string;
export type TweenValues<T> = Partial<Record<NumberKeys<T>, number>>;
export interface TweenOptions {
  easing?: EasingName;
  onProgress?: (ratio: number) => void;
}

/** The part of a tick that a finished step leaves to the next one, in seconds, or `STILL_RUNNING`. */
type LeftoverTime = number;
const STILL_RUNNING = -1;

/** Index of the current step before a tween has begun its first one. */
const BEFORE_FIRST_STEP = -1;

interface TweenStep {
  start(): void;
  advance(dt: number): LeftoverTime;
}

type NumericFields = Record<string, number>;

/** Changes numbers of the target gradually. */
class AnimateStep implements TweenStep {
  private elapsed = 0;
  private startValues: NumericFields = {};
  private endValues: NumericFields = {};

  /** Changes the fields of `target` to `values` or, with `isRelative`, by `values`. */
  constructor(
    private readonly target: NumericFields,
    private readonly duration: number,
    private readonly values: NumericFields,
    private readonly isRelative: boolean,
    private readonly options: TweenOptions,
  ) {}

  start() {
    this.elapsed = 0;
    this.startValues = {};
    this.endValues = {};
    for (const key in this.values) {
      const startValue = this.target[key] ?? 0;
      this.startValues[key] = startValue;
      this.endValues[key] = (this.values[key] ?? 0) + (this.isRelative ? startValue : 0);
      // An earlier tween that still changes this field leaves it alone from now on.
      tweens.claimField(this.target, key, this);
    }
  }

  /** Called when another tween takes this field over. */
  releaseField(key: string) {
    delete this.endValues[key];
  }

  /** Moves the numbers of the target on towards their end values. */
  advance(dt: number): LeftoverTime {
    this.elapsed += dt;
    const ratio = this.duration > 0 ? Math.min(1, this.elapsed / this.duration) : 1;
    const easedRatio = easings[this.options.easing ?? 'linear'](ratio);
    for (const key in this.endValues) {
      const startValue = this.startValues[key] ?? 0;
      const endValue = this.endValues[key] ?? startValue;
      this.target[key] = startValue + (endValue - startValue) * easedRatio;
    }
    this.options.onProgress?.(ratio);
    return ratio < 1 ? STILL_RUNNING : this.elapsed - this.duration;
  }
}

class DelayStep implements TweenStep {
  private remaining = 0;
  constructor(private readonly duration: number) {}
  start() {
    this.remaining = this.duration;
  }
  /** Lets the delay go on. */
  advance(dt: number): LeftoverTime {
    this.remaining -= dt;
    return this.remaining > 0 ? STILL_RUNNING : -this.remaining;
  }
}

class CallStep implements TweenStep {
  constructor(private readonly callback: () => void) {}
  start() {}
  /** Takes no time: all of it is left to the next step. */
  advance(dt: number): LeftoverTime {
    this.callback();
    return dt;
  }
}

class ParallelStep implements TweenStep {
  private runningTweens: Tween<object>[] = [];
  constructor(private readonly tweens: Tween<object>[]) {}
  start() {
    this.runningTweens = [...this.tweens];
    for (const tween of this.tweens) tween.rewind();
  }
  /** Advances all tweens that run side by side. The step is finished when all of them are. */
  advance(dt: number): LeftoverTime {
    let remaining = dt;
    const stillRunning: Tween<object>[] = [];
    for (const tween of this.runningTweens) {
      const remainingOfTween = tween.advance(dt);
      // The tween that ends last leaves the least time for the next step.
      if (remainingOfTween >= 0) remaining = Math.min(remaining, remainingOfTween);
      if (remainingOfTween < 0) stillRunning.push(tween);
    }
    this.runningTweens = stillRunning;
    return stillRunning.length ? STILL_RUNNING : remaining;
  }
}

/** Steps that change numbers of a target one after another. Nothing happens until `start`. */
export class Tween<T extends object> {
  /** When this object is destroyed, the tween ends. */
  owner: object | null = null;
  private readonly steps: TweenStep[] = [];
  private stepIndex = BEFORE_FIRST_STEP;
  private maxRounds = 1;
  private completedRounds = 0;
  private isStopped = false;

  constructor(readonly target: T) {}

  /** Changes numbers of the target to these values. */
  to(seconds: number, values: TweenValues<T>, options: TweenOptions = {}) {
    return this.addAnimation(seconds, values, options);
  }

  /** Changes numbers of the target by these values. */
  by(seconds: number, values: TweenValues<T>, options: TweenOptions = {}) {
    return this.addAnimation(seconds, values, options, { isRelative: true });
  }

  delay(seconds: number) {
    return this.addStep(new DelayStep(seconds));
  }

  call(callback: () => void) {
    return this.addStep(new CallStep(callback));
  }

  parallel(...parallelTweens: Tween<object>[]) {
    return this.addStep(new ParallelStep(parallelTweens));
  }

  /** Runs all steps this many times; without a number, forever. */
  repeat(times = Infinity) {
    this.maxRounds = times;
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
    this.stepIndex = BEFORE_FIRST_STEP;
    this.completedRounds = 0;
  }

  /** Carries out the steps for the time `dt`. What one step leaves over goes to the next. */
  advance(dt: number): LeftoverTime {
    let remaining = dt;
    let roundStart = Infinity;
    while (!this.isCancelled) {
      const isRoundDone = this.stepIndex >= this.steps.length;
      if (isRoundDone) this.completedRounds += 1;
      if (isRoundDone || this.stepIndex < 0) {
        if (this.completedRounds >= this.maxRounds || !this.steps.length) return remaining;
        // Rounds that take no time would go on forever here: only one is run in each tick.
        if (remaining === roundStart) {
          this.stepIndex = BEFORE_FIRST_STEP;
          return STILL_RUNNING;
        }
        roundStart = remaining;
        this.stepIndex = 0;
        this.steps[0]?.start();
      }
      remaining = this.steps[this.stepIndex]?.advance(remaining) ?? STILL_RUNNING;
      // A `call` step may have restarted the tween.
      if (remaining < 0 || this.stepIndex < 0) return STILL_RUNNING;
      this.stepIndex += 1;
      this.steps[this.stepIndex]?.start();
    }
    return remaining;
  }

  /** Whether the tween was stopped, or its target or owner destroyed. Its own `call` steps may have done that. */
  private get isCancelled() {
    return this.isStopped || isDestroyed(this.target) || isDestroyed(this.owner);
  }

  private addAnimation(seconds: number, values: TweenValues<T>, options: TweenOptions, { isRelative = false } = {}) {
    return this.addStep(
      new AnimateStep(this.target as NumericFields, seconds, values as NumericFields, isRelative, options),
    );
  }

  private addStep(step: TweenStep) {
    this.steps.push(step);
    return this;
  }
}

/** Runs all tweens that have been started. */
class TweenManager {
  private readonly runningTweens = new Set<Tween<object>>();
  /** The step that changes each field of each target. */
  private readonly claimedFields = new WeakMap<object, Map<string, AnimateStep>>();

  add(tween: Tween<object>) {
    this.runningTweens.add(tween);
  }

  remove(tween: Tween<object>) {
    this.runningTweens.delete(tween);
  }

  /** If a new step changes a field that an earlier one still changes, the earlier one no longer does. */
  claimField(target: object, key: string, step: AnimateStep) {
    const stepsByField = this.claimedFields.get(target) ?? new Map<string, AnimateStep>();
    const previousStep = stepsByField.get(key);
    if (previousStep && previousStep !== step) previousStep.releaseField(key);
    stepsByField.set(key, step);
    this.claimedFields.set(target, stepsByField);
  }

  stopByTarget(target: object) {
    for (const tween of this.runningTweens) if (tween.target === target) tween.stop();
  }

  stopByOwner(owner: object) {
    for (const tween of this.runningTweens) if (tween.owner === owner) tween.stop();
  }

  stopAll() {
    for (const tween of this.runningTweens) tween.stop();
  }

  tick(dt: number) {
    // Tweens that are started in this loop take their first step in the next tick.
    for (const tween of [...this.runningTweens]) {
      if (!this.runningTweens.has(tween)) continue;
      try {
        const isFinished = tween.advance(dt) >= 0;
        if (isFinished) this.remove(tween);
      } catch (error) {
        console.error('tween', error);
        this.remove(tween);
      }
    }
  }

  get size() {
    return this.runningTweens.size;
  }
}

export const tweens = new TweenManager();

export const tween = <T extends object>(target: T) => new Tween(target);
