import type { ReceivedBodies } from '../defs/bodies';
import { unwrapFrameText } from '../defs/provisional/lines';
import { WireError } from './errors';
import { settleRequests } from './in-flight';
import { logReceived, logUnhandled } from './log';
import { HEADER_CHARS, type Message, readMessage } from './message';

/** Message id to handler. A handler reads everything that it needs before it changes anything. */
export type Handlers = { readonly [Ident in keyof ReceivedBodies]?: (message: Message<ReceivedBodies[Ident]>) => void };

/** Runs the one handler of each message. */
export class MessageTable {
  private readonly handlers = new Map<number, (message: Message<never>) => void>();
  /** True while a handler runs: what happens then is caused by the server, not by the player. */
  isHandling = false;

  /**
   * Adds handlers. Throws when a message already has one: other code that needs the message listens to an event
   * instead.
   */
  add(...tables: readonly Handlers[]) {
    for (const [messageId, handler] of tables.flatMap((table) => Object.entries(table))) {
      const ident = Number(messageId);
      if (this.handlers.has(ident)) throw new Error(`message ${ident} has two handlers`);
      this.handlers.set(ident, handler);
    }
  }

  has(ident: number): boolean {
    return this.handlers.has(ident);
  }

  /** Runs the handler of a message, if there is one. An error in it is logged and doesn't stop later messages. */
  onhandlmsg(message: Message) {
    settleRequests(message.ident);
    const handler = this.handlers.get(message.ident);
    if (!handler) return logUnhandled(message.ident);
    // A window that the handler closes is closed by the server, not by the player, and may open again at once.
    const wasHandling = this.isHandling;
    this.isHandling = true;
    try {
      handler(message as Message<never>);
    } catch (error) {
      console.error(`message ${message.ident} dropped`, error);
    }
    this.isHandling = wasHandling;
  }
}

/** Receives every text from the game gate. */
class GameMessages extends MessageTable {
  /**
   * Puts a message into its actor's queue if it has to wait there, and returns whether it did. `world` implements this,
   * and calls `onhandlmsg` when the actor is ready.
   */
  queueForActor: (message: Message) => boolean = () => false;
  /** Receives the short texts that answer the player's own actions, such as "+GOOD!". `play` implements it. */
  sendresult: (reply: string) => void = () => {};

  /** Passes a message of the game server to its handler. One about a busy actor first waits in that actor's queue. */
  onMsgFromSvr(frameText: string) {
    const text = unwrapFrameText(frameText);
    try {
      // So short a text has no header. It answers the player's last action, such as "+GOOD!".
      if (text.length < HEADER_CHARS) return this.sendresult(text);
      const message = readMessage(text);
      if (!message) throw new WireError('no header');
      logReceived(message);
      if (!this.queueForActor(message)) this.onhandlmsg(message);
    } catch (error) {
      console.error(`text of ${text.length} characters dropped`, error);
    }
  }
}

export const GameMessage = new GameMessages();
