/** Which requests to refuse. Several kinds that are named in one order are counted together. */
export interface RefusalOrder {
  /** Refuses this many of the next requests. */
  times?: number;
  /** Refuses every n-th request; 0 for none. */
  every?: number;
  /** Reason code that the refusal carries. */
  reason?: number;
}

const ALL = 0;

/** Faults that a test or the control route orders, to see how the client deals with them. */
export class Faults {
  /** Milliseconds that every message to a client waits. */
  delay = 0;
  private readonly refusals = new Map<number, { times: number; every: number; count: number; reason?: number }>();
  private readonly waits = new Map<number, number>();

  /** Replaces the former order for the same requests. Without `idents` it is for all requests. */
  refuse(idents: readonly number[], { times, every = 0, reason }: RefusalOrder = {}) {
    const order = { times: times ?? (every ? 0 : 1), every, count: 0, ...(reason !== undefined && { reason }) };
    for (const ident of idents.length ? idents : [ALL]) this.refusals.set(ident, order);
  }

  /** Delays the answers to these requests, or to all, by `ms` milliseconds; 0 ends it. */
  wait(idents: readonly number[], ms: number) {
    for (const ident of idents.length ? idents : [ALL]) this.waits.set(ident, ms);
  }

  /** The order that refuses this request, if there is one. Counts the request. */
  nextRefusal(ident: number): { reason?: number } | undefined {
    const order = this.refusals.get(ident) ?? this.refusals.get(ALL);
    if (!order) return undefined;
    if (order.times > 0) {
      order.times--;
      return order;
    }
    if (order.every <= 0) return undefined;
    order.count++;
    return order.count % order.every === 0 ? order : undefined;
  }

  waitOf(ident: number): number {
    return this.waits.get(ident) ?? this.waits.get(ALL) ?? 0;
  }
}
