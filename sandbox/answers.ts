import { CM } from '../src/defs/ids';
import type { Message, Packet } from '../src/net/message';
import type { Faults } from './faults';

/** What a player hears: a message, or a short reply such as "+GOOD!". */
export type News = Packet | string;

/** How one request is answered. */
export interface Row<Ask> {
  /** Does what is asked, or ends it by `refuse` before anything has changed. */
  grant(ask: Ask): void;
  /** What is sent when the request is refused, by the row itself or by order of the control route. */
  refusal(ask: Ask, reason?: number): News | readonly News[];
  /** What a refused player reads besides, unless he has been told the reason already. */
  excuse?(ask: Ask, reason?: number): News | readonly News[];
}

/** Requests by their names, and their answers. */
export type Table<Ask> = { readonly [Name in keyof typeof CM]?: Row<Ask> };

class Refusal {
  constructor(
    readonly reason?: number,
    readonly isExplained = false,
  ) {}
}

/** Ends the request that is being answered; what its row has for a refusal is sent. */
export function refuse(reason?: number): never {
  throw new Refusal(reason);
}

/** Reason of a refusal that the player has read already: a client has no words of its own for it. */
export const TOLD = 100;

/** The same when the player has just been told why. */
export function refuseExplained(): never {
  throw new Refusal(TOLD, true);
}

/** For requests whose refusal has no message. */
export const silence = (): readonly News[] => [];

/** Answers each request by the one row that it has. */
export class Answers<Ask extends { message: Message }> {
  private readonly rows = new Map<number, Row<Ask>>();

  /** Throws when a request has two rows. */
  constructor(
    tables: readonly Table<Ask>[],
    private readonly faults: Faults,
    private readonly send: (ask: Ask, news: News) => void,
    /** What follows when a request cannot even be read. */
    private readonly failed: (ask: Ask) => void = () => {},
  ) {
    for (const [name, row] of tables.flatMap((table) => Object.entries(table))) {
      const ident = CM[name as keyof typeof CM];
      if (this.rows.has(ident)) throw new Error(`request ${name} has two answers`);
      this.rows.set(ident, row);
    }
  }

  private refusalOf(grant: () => void): Refusal | undefined {
    try {
      grant();
      return undefined;
    } catch (thrown) {
      if (thrown instanceof Refusal) return thrown;
      throw thrown;
    }
  }

  /**
   * Requests without a row are ignored. One that fails is reported and harms no other, and one that waits while its
   * player goes away is lost.
   */
  answer(ask: Ask, isThere = () => true) {
    const { ident } = ask.message;
    const row = this.rows.get(ident);
    if (!row) return;
    const order = this.faults.refusalOf(ident);
    const run = () => {
      if (!isThere()) return;
      try {
        const refusal = this.refusalOf(() => (order ? refuse(order.reason) : row.grant(ask)));
        if (!refusal) return;
        const { reason, isExplained } = refusal;
        const excuse = isExplained ? [] : (row.excuse?.(ask, reason) ?? []);
        for (const news of [row.refusal(ask, reason), excuse].flat()) this.send(ask, news);
      } catch (thrown) {
        console.error(`request ${ident} cannot be answered`, thrown);
        this.failed(ask);
      }
    };
    const wait = this.faults.waitOf(ident);
    if (wait) setTimeout(run, wait);
    else run();
  }
}
