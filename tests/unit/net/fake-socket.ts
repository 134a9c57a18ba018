import type { SocketLike } from '../../../src/net/gate';
import { type Message, readMessage } from '../../../src/net/message';

/** Reads a request as the client sends it: `#`, a digit, the message and `!`. Null if it is no message. */
export function readRequest(data: string | Uint8Array): Message | null {
  const text = typeof data === 'string' ? data : Buffer.from(data).toString('latin1');
  return readMessage(text.slice(2, -1));
}

/** A socket that opens, closes and delivers when the test says so. */
export class FakeSocket {
  static all: FakeSocket[] = [];
  static get last(): FakeSocket {
    const socket = FakeSocket.all.at(-1);
    if (!socket) throw new Error('nothing has been opened');
    return socket;
  }
  static make = (url: string): SocketLike => new FakeSocket(url) as unknown as SocketLike;

  readyState = 0;
  readonly sent: string[] = [];
  onopen?: () => void;
  onmessage?: (event: { data: unknown }) => void;
  onclose?: () => void;
  onerror?: () => void;

  constructor(readonly url: string) {
    FakeSocket.all.push(this);
  }

  simulateOpen() {
    this.readyState = 1;
    this.onopen?.();
  }

  /** Delivers the bytes one at a time. */
  deliver(bytes: Uint8Array) {
    for (const byte of bytes) this.onmessage?.({ data: Uint8Array.of(byte).buffer });
  }

  send(data: string | Uint8Array) {
    this.sent.push(typeof data === 'string' ? data : Buffer.from(data).toString('latin1'));
  }

  /** The client closes the socket. It stays closing until the test calls `closed`. */
  close() {
    this.readyState = 2;
  }

  simulateClose() {
    this.readyState = 3;
    this.onclose?.();
  }

  simulateError() {
    this.readyState = 3;
    this.onerror?.();
    this.onclose?.();
  }
}
