import { CM } from '../src/defs/ids';
import type { Message, Packet } from '../src/net/message';
import type { Faults } from './faults';

/** What the server sends to a player: a message, or a short reply such as "+GOOD!". */
export type News = Packet | string;

/** How one request is answered. */
export interface Row<Ask> {
  /** Carries out the request, or calls `refuse` before it has changed anything. */
  grant(ask: Ask): void;
  /** What is sent when the request is refused, by the row itself or by order of the control route. */
  refusal(ask: Ask, reason?: number): News | readonly News[];
  /** The reason in words, sent after `refusal` unless the player has been told the reason already. */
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

/** Refuses the request that is being answered: the `refusal` of its row is sent. */
export function refuse(reason?: number): never {
  throw new Refusal(reason);
}

/** Reason code for "the player has been told why already": the client has no text of its own for it. */
export const TOLD = 100;

/** Refuses the request when the player has just been told why: the row's `excuse` isn't sent. */
export function refuseExplained(): never {
  throw new Refusal(TOLD, true);
}

/** For requests whose refusal has no message. */
export const silence = (): readonly News[] => [];

/** Answers each request with its row in the tables. */
export class Answers<Ask extends { message: Message }> {
  private readonly rows = new Map<number, Row<Ask>>();

  /** Throws when a request has two rows. */
  constructor(
    tables: readonly Table<Ask>[],
    private readonly faults: Faults,
    private readonly send: (ask: Ask, news: News) => void,
    /** Called when answering a request throws an error, for example because the request can't be read. */
    private readonly failed: (ask: Ask) => void = () => {},
  ) {
    for (const [name, row] of tables.flatMap((table) => Object.entries(table))) {
      const ident = CM[name as keyof typeof CM];
      if (this.rows.has(ident)) throw new Error(`request ${name} has two answers`);
      this.rows.set(ident, row);
    }
  }

  /** Carries out a request. Returns its refusal, if it was refused. */
  private attempt(grant: () => void): Refusal | undefined {
    try {
      grant();
      return undefined;
    } catch (thrown) {
      if (thrown instanceof Refusal) return thrown;
      throw thrown;
    }
  }

  /**
   * Requests without a row are ignored. An error is logged and doesn't stop other requests. A delayed request is
   * dropped when its player has left meanwhile.
   */
  answer(ask: Ask, isThere = () => true) {
    const { ident } = ask.message;
    const row = this.rows.get(ident);
    if (!row) return;
    const order = this.faults.nextRefusal(ident);
    const run = () => {
      if (!isThere()) return;
      try {
        const refusal = this.attempt(() => {
          if (order) refuse(order.reason);
          row.grant(ask);
        });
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
