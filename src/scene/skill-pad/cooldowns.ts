import { Component } from '../../engine/tree/component';
import type { PadSlot } from './pad-slot';

const TICK_SECONDS = 0.05;
/** What may be left of a finished cooldown, because fractions are not exact. */
const ROUNDING_ERROR = 1e-9;

/** Counts down the cooldowns of the skills on the pad. */
export class Cooldowns extends Component {
  /** The running cooldowns by slot, in seconds. */
  private readonly cdlist = new Map<number, { remaining: number; total: number }>();
  /** Returns both nodes of a slot: in the grid and on the wheel. */
  nodesOf: (slot: number) => readonly PadSlot[] = () => [];

  /** Shows on the slot of a skill how long it can't be used yet. */
  startCooldown(slot: number, seconds: number) {
    if (!seconds) return;
    if (this.cdlist.size === 0) this.schedule(this.countDown, TICK_SECONDS);
    this.cdlist.set(slot, { remaining: seconds, total: seconds });
    this.showCooldown(slot, seconds, 1);
  }

  /** The skill in the slot can be used again. */
  endCooldown(slot: number) {
    if (!this.cdlist.delete(slot)) return;
    this.showCooldown(slot, 0, 0);
    if (this.cdlist.size === 0) this.unschedule(this.countDown);
  }

  private readonly countDown = () => {
    for (const [slot, cooldown] of [...this.cdlist]) {
      this.showCooldown(slot, cooldown.remaining, cooldown.remaining / cooldown.total);
      cooldown.remaining -= TICK_SECONDS;
      if (cooldown.remaining <= ROUNDING_ERROR) this.endCooldown(slot);
    }
  };

  private showCooldown(slot: number, seconds: number, remainingShare: number) {
    for (const node of this.nodesOf(slot)) node.showCooldown(seconds, remainingShare);
  }
}
