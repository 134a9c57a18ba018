import type { SocketLike } from '../../../src/net/gate';
import { type Message, readMessage } from '../../../src/net/message';

/** Reads a request as the client sends it: `#`, a digit, the message and `!`. Null if it is no message. */
export function readRequest(data: string | Uint8Array): Message | null {
  const text = typeof data === 'string' ? data : Buffer.from(data).toString('latin1');
  return readMessage(text.slice(2, -1));
}

/** The states of a `WebSocket`. */
const READY_STATE = { connecting: 0, open: 1, closing: 2, closed: 3 };

/** A socket that opens, closes and delivers when the test says so. */
export class FakeSocket {
  static all: FakeSocket[] = [];
  static get last(): FakeSocket {
    const socket = FakeSocket.all.at(-1);
    if (!socket) throw new Error('nothing has been opened');
    return socket;
  }
  static make = (url: string): SocketLike => new FakeSocket(url) as unknown as SocketLike;

  readyState = READY_STATE.connecting;
  readonly sent: string[] = [];
  onopen?: () => void;
  onmessage?: (event: { data: unknown }) => void;
  onclose?: () => void;
  onerror?: () => void;

  constructor(readonly url: string) {
    FakeSocket.all.push(this);
  }

  simulateOpen() {
    this.readyState = READY_STATE.open;
    this.onopen?.();
  }

  /** Delivers the bytes one at a time. */
  deliver(bytes: Uint8Array) {
    for (const byte of bytes) this.onmessage?.({ data: Uint8Array.of(byte).buffer });
  }

  send(data: string | Uint8Array) {
    this.sent.push(typeof data === 'string' ? data : Buffer.from(data).toString('latin1'));
  }

  /** The client closes the socket. It stays closing until the test calls `simulateClose`. */
  close() {
    this.readyState = READY_STATE.closing;
  }

  /** The connection has closed, by whichever side. */
  simulateClose() {
    this.readyState = READY_STATE.closed;
    this.onclose?.();
  }

  /** The connection fails. Browsers report this as an error and then as closed. */
  simulateError() {
    this.readyState = READY_STATE.closed;
    this.onerror?.();
    this.onclose?.();
  }
}
