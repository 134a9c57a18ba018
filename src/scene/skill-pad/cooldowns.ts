import { Component } from '../../engine/tree/component';
import type { PadSlot } from './pad-slot';

const TICK = 0.05;

/** Counts down the cooldowns of the skills on the pad. */
export class Cooldowns extends Component {
  /** Seconds that are left, and seconds of the whole cooldown, by slot. */
  private readonly cdlist = new Map<number, { left: number; all: number }>();
  /** Returns both nodes of a slot: in the grid and on the wheel. */
  nodesOf: (slot: number) => readonly PadSlot[] = () => [];

  startRest(slot: number, seconds: number) {
    if (!seconds) return;
    if (this.cdlist.size === 0) this.schedule(this.countDown, TICK);
    this.cdlist.set(slot, { left: seconds, all: seconds });
    this.draw(slot, seconds, 1);
  }

  endRest(slot: number) {
    if (!this.cdlist.delete(slot)) return;
    this.draw(slot, 0, 0);
    if (this.cdlist.size === 0) this.unschedule(this.countDown);
  }

  private readonly countDown = () => {
    for (const [slot, rest] of [...this.cdlist]) {
      this.draw(slot, rest.left, rest.left / rest.all);
      rest.left -= TICK;
      if (rest.left <= 1e-9) this.endRest(slot);
    }
  };

  private draw(slot: number, seconds: number, share: number) {
    for (const node of this.nodesOf(slot)) node.showRest(seconds, share);
  }
}
