/** Which requests to turn down. Without `ident` it is all of them; several share one count. */
export interface RefusalOrder {
  /** The next so many. */
  times?: number;
  /** Every n-th; 0 for none. */
  every?: number;
  /** What the refusal gives as its reason. */
  reason?: number;
}

const ALL = 0;

/** Trouble that the control route or a test orders, so that the client can show how it deals with it. */
export class Faults {
  /** Milliseconds that every message to a client waits. */
  delay = 0;
  private readonly refusals = new Map<number, { times: number; every: number; count: number; reason?: number }>();
  private readonly waits = new Map<number, number>();

  /** Each order takes the place of the former one for the same request. */
  refuse(idents: readonly number[], { times, every = 0, reason }: RefusalOrder = {}) {
    const order = { times: times ?? (every ? 0 : 1), every, count: 0, ...(reason !== undefined && { reason }) };
    for (const ident of idents.length ? idents : [ALL]) this.refusals.set(ident, order);
  }

  /** These requests are answered so many milliseconds later; 0 ends it. */
  wait(idents: readonly number[], ms: number) {
    for (const ident of idents.length ? idents : [ALL]) this.waits.set(ident, ms);
  }

  /** The order that turns this request down, if there is one. Counts the request. */
  refusalOf(ident: number): { reason?: number } | undefined {
    const order = this.refusals.get(ident) ?? this.refusals.get(ALL);
    if (!order) return undefined;
    if (order.times > 0) {
      order.times--;
      return order;
    }
    return order.every > 0 && ++order.count % order.every === 0 ? order : undefined;
  }

  waitOf(ident: number): number {
    return this.waits.get(ident) ?? this.waits.get(ALL) ?? 0;
  }
}
