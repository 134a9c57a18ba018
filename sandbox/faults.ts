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

  refuse(ident: number, times = 1) {
    this.refuseNext.set(ident, times);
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
