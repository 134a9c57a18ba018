import { CM } from '../src/defs/ids';
import type { Message, Packet } from '../src/net/message';
import type { Faults } from './faults';

/** What the server sends to a player: a message, or a short reply such as "+GOOD!". */
export type ServerMessage = Packet | string;

/** How one kind of request is answered. */
export interface RequestHandler<Request> {
  /** Carries out the request, or calls `refuse` before it has changed anything. */
  handle(request: Request): void;
  /** What is sent when the request is refused, by the handler itself or by order of the control route. */
  refusal(request: Request, reason?: number): ServerMessage | readonly ServerMessage[];
  /** The reason in words, sent after `refusal` unless the player has been told the reason already. */
  explanation?(request: Request, reason?: number): ServerMessage | readonly ServerMessage[];
}

/** The handlers of several requests, by the names that `CM` gives to the requests. */
export type HandlerTable<Request> = { readonly [Name in keyof typeof CM]?: RequestHandler<Request> };

/** Thrown by `refuse`, and caught where the request's handler was called. */
class Refusal {
  constructor(
    /** Code of the reason, for the `refusal` and the `explanation` of the request's handler. */
    readonly reason?: number,
    /** The player has been told why already. */
    readonly isExplained = false,
  ) {}
}

/** Refuses the request that is being answered: the `refusal` of its handler is sent. */
export function refuse(reason?: number): never {
  throw new Refusal(reason);
}

/** Reason code for "the player has been told why already": the client has no text of its own for it. */
export const ALREADY_EXPLAINED = 100;

/** Refuses the request when the player has just been told why: no explanation is sent. */
export function refuseExplained(): never {
  throw new Refusal(ALREADY_EXPLAINED, true);
}

/** For requests whose refusal has no message. */
export const noReply = (): readonly ServerMessage[] => [];

/** Passes each request to its handler in the tables. */
export class RequestDispatcher<Request extends { message: Message }> {
  private readonly handlers = new Map<number, RequestHandler<Request>>();

  /** Collects the handlers of all requests. Throws when a request has two. */
  constructor(
    tables: readonly HandlerTable<Request>[],
    /** Refusals and delays that a test has ordered. */
    private readonly faults: Faults,
    private readonly send: (request: Request, message: ServerMessage) => void,
    /** Called when answering a request throws an error, for example because the request can't be read. */
    private readonly onError: (request: Request) => void = () => {},
  ) {
    for (const [name, handler] of tables.flatMap((table) => Object.entries(table))) {
      const ident = CM[name as keyof typeof CM];
      if (this.handlers.has(ident)) throw new Error(`request ${name} has two answers`);
      this.handlers.set(ident, handler);
    }
  }

  /** Carries out a request. Returns its refusal, if it was refused. */
  private catchRefusal(handle: () => void): Refusal | undefined {
    try {
      handle();
      return undefined;
    } catch (thrown) {
      if (thrown instanceof Refusal) return thrown;
      throw thrown;
    }
  }

  /**
   * Lets its handler answer a request; without one it is ignored. An error is logged and doesn't stop other requests. A
   * delayed request is dropped when its player has left meanwhile.
   */
  dispatch(request: Request, isStillConnected = () => true) {
    const { ident } = request.message;
    const handler = this.handlers.get(ident);
    if (!handler) return;
    const refusalRule = this.faults.nextRefusal(ident);
    const run = () => {
      if (!isStillConnected()) return;
      try {
        const refusal = this.catchRefusal(() => {
          if (refusalRule) refuse(refusalRule.reason);
          handler.handle(request);
        });
        if (!refusal) return;
        const { reason, isExplained } = refusal;
        const explanation = isExplained ? [] : (handler.explanation?.(request, reason) ?? []);
        for (const message of [handler.refusal(request, reason), explanation].flat()) this.send(request, message);
      } catch (thrown) {
        console.error(`request ${ident} cannot be answered`, thrown);
        this.onError(request);
      }
    };
    const delayMs = this.faults.answerDelayOf(ident);
    if (delayMs) setTimeout(run, delayMs);
    else run();
  }
}
