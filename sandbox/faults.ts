/** Which requests to refuse. Several kinds that are named in one order are counted together. */
export interface RefusalRule {
  /** Refuses this many of the next requests. */
  times?: number;
  /** Refuses every n-th request; 0 for none. */
  every?: number;
  /** Reason code that the refusal carries. */
  reason?: number;
}

const ALL_REQUESTS = 0;

/** Faults that a test or the control route orders, to see how the client deals with them. */
export class Faults {
  /** Milliseconds that every message to a client waits. */
  delayMs = 0;
  private readonly refusalRules = new Map<
    number,
    { refusalsLeft: number; every: number; requestCount: number; reason?: number }
  >();
  private readonly answerDelays = new Map<number, number>();

  /**
   * Refuses the next `times` requests, or every n-th one (`every`); without either, the next one. Replaces the former
   * order for the same requests. Without `idents` it is for all requests.
   */
  refuseRequests(idents: readonly number[], { times, every = 0, reason }: RefusalRule = {}) {
    const refusalsLeft = times ?? (every ? 0 : 1);
    const rule = { refusalsLeft, every, requestCount: 0, ...(reason !== undefined && { reason }) };
    for (const ident of idents.length ? idents : [ALL_REQUESTS]) this.refusalRules.set(ident, rule);
  }

  /** Delays the answers to these requests, or to all, by `ms` milliseconds; 0 ends it. */
  delayAnswers(idents: readonly number[], ms: number) {
    for (const ident of idents.length ? idents : [ALL_REQUESTS]) this.answerDelays.set(ident, ms);
  }

  /** The order that refuses this request, if there is one. Counts the request. */
  nextRefusal(ident: number): { reason?: number } | undefined {
    const rule = this.refusalRules.get(ident) ?? this.refusalRules.get(ALL_REQUESTS);
    if (!rule) return undefined;
    if (rule.refusalsLeft > 0) {
      rule.refusalsLeft--;
      return rule;
    }
    if (rule.every <= 0) return undefined;
    rule.requestCount++;
    const isNthRequest = rule.requestCount % rule.every === 0;
    return isNthRequest ? rule : undefined;
  }

  answerDelayOf(ident: number): number {
    return this.answerDelays.get(ident) ?? this.answerDelays.get(ALL_REQUESTS) ?? 0;
  }
}
