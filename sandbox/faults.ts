import { CM } from '../src/defs/ids';

const STEPS = new Set<number>([CM.WALK, CM.RUN, CM.HORSERUN]);

/** Trouble that the control route orders, so that the client can show how it deals with it. */
export class Faults {
  /** Milliseconds that every answer waits. */
  delay = 0;
  /** Every n-th step is refused; 0 for none. */
  refuseEveryStep = 0;
  private steps = 0;
  private readonly refuseNext = new Map<number, number>();

  private readonly reasons = new Map<number, number>();

  refuse(ident: number, times = 1, reason?: number) {
    this.refuseNext.set(ident, times);
    if (reason === undefined) this.reasons.delete(ident);
    else this.reasons.set(ident, reason);
  }

  /** The reason that was ordered with the last refusal, or else the usual one. */
  reasonFor(ident: number, usual: number): number {
    return this.reasons.get(ident) ?? usual;
  }

  /** Whether this request is to be refused. Counts it. */
  refuses(ident: number): boolean {
    const left = this.refuseNext.get(ident) ?? 0;
    if (left > 0) {
      this.refuseNext.set(ident, left - 1);
      return true;
    }
    return STEPS.has(ident) && this.refuseEveryStep > 0 && ++this.steps % this.refuseEveryStep === 0;
  }
}
