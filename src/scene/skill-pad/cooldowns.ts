import { Component } from '../../engine/tree/component';
import type { PadSlot } from './pad-slot';

const TICK = 0.05;

/** Counts down the cooldowns of the skills on the pad. */
export class Cooldowns extends Component {
  /** Seconds that are left, and seconds of the whole cooldown, by slot. */
  private readonly cdlist = new Map<number, { left: number; whole: number }>();
  /** Returns both nodes of a slot: in the grid and on the wheel. */
  nodesOf: (slot: number) => readonly PadSlot[] = () => [];

  startCooldown(slot: number, seconds: number) {
    if (!seconds) return;
    if (this.cdlist.size === 0) this.schedule(this.countDown, TICK);
    this.cdlist.set(slot, { left: seconds, whole: seconds });
    this.draw(slot, seconds, 1);
  }

  endCooldown(slot: number) {
    if (!this.cdlist.delete(slot)) return;
    this.draw(slot, 0, 0);
    if (this.cdlist.size === 0) this.unschedule(this.countDown);
  }

  private readonly countDown = () => {
    for (const [slot, cooldown] of [...this.cdlist]) {
      this.draw(slot, cooldown.left, cooldown.left / cooldown.whole);
      cooldown.left -= TICK;
      if (cooldown.left <= 1e-9) this.endCooldown(slot);
    }
  };

  private draw(slot: number, seconds: number, share: number) {
    for (const node of this.nodesOf(slot)) node.showCooldown(seconds, share);
  }
}
