import { clock } from '../engine/time/clock';
import type { SocketData } from './bytes';

/** The part of WebSocket that is used, so that tests can replace it. */
export type SocketLike = Pick<
  WebSocket,
  'binaryType' | 'readyState' | 'send' | 'close' | 'onopen' | 'onmessage' | 'onclose' | 'onerror'
>;
const CONNECTING = 0;
const OPEN = 1;
const LONGEST_CLOSE = 3000;
/** After this many milliseconds without an answer, a server counts as unreachable. */
export const LONGEST_SILENCE = 15_000;

const browserSocket = (url: string): SocketLike => new WebSocket(url);
let makeSocket = browserSocket;

/** Replaces the browser's WebSocket, or restores it. */
export function useSockets(make: (url: string) => SocketLike = browserSocket) {
  makeSocket = make;
}

/** The address of a socket; null when there is no host or the port is invalid. */
export function socketUrl(host: string, port: number): string | null {
  if (!host || !Number.isInteger(port) || port < 1 || port > 65534) return null;
  const scheme = globalThis.location?.protocol === 'https:' ? 'wss' : 'ws';
  return `${scheme}://${host}:${port}`;
}

export interface GateEvents {
  opened(): void;
  received(data: SocketData): void;
  /** The connection has ended without `activeClose`: it `closed`, or it `failed` with an error. */
  lost(how: 'closed' | 'failed'): void;
}

/** Uses one WebSocket at a time. Messages from an older one are ignored. */
export class Gate {
  private socket: SocketLike | null = null;
  private url = '';
  private whenClosed: (() => void) | undefined;
  /** True after `activeClose`, until the gate is opened again. */
  activeCloseHandle = false;

  constructor(private readonly on: GateEvents) {}

  /** False when the address is invalid or the gate is connected to it already. */
  createSocket(host: string, port: number): boolean {
    const url = socketUrl(host, port);
    if (!url) {
      console.log('port error');
      return false;
    }
    if (this.isConnected) {
      if (url === this.url) return false;
      this.socket?.close();
    }
    this.url = url;
    this.activeCloseHandle = false;
    this.whenClosed = undefined;
    try {
      this.listen(makeSocket(url));
    } catch {
      this.socket = null;
      this.on.lost('failed');
    }
    return true;
  }

  private listen(socket: SocketLike) {
    this.socket = socket;
    socket.binaryType = 'arraybuffer';
    const cancelTimeout = clock.after(LONGEST_SILENCE, () => {
      if (this.socket !== socket || this.activeCloseHandle) return;
      this.socket = null;
      socket.close();
      this.on.lost('failed');
    });
    socket.onopen = () => {
      cancelTimeout();
      if (this.socket === socket) this.on.opened();
    };
    socket.onmessage = ({ data }) => {
      if (this.socket !== socket || this.activeCloseHandle) return;
      this.on.received(data);
    };
    // The browser raises `close` after every `error`: only the first of the two counts.
    socket.onerror = () => {
      cancelTimeout();
      if (this.socket !== socket || this.activeCloseHandle) return;
      this.socket = null;
      this.on.lost('failed');
    };
    socket.onclose = () => {
      cancelTimeout();
      if (this.socket !== socket) return;
      this.socket = null;
      if (!this.activeCloseHandle) return this.on.lost('closed');
      this.whenClosed?.();
    };
  }

  /** Connecting or open. */
  get isConnected(): boolean {
    const state = this.socket?.readyState;
    return state === CONNECTING || state === OPEN;
  }

  /** Open: data can be sent. */
  get connected(): boolean {
    return this.socket?.readyState === OPEN;
  }

  /** Closes the gate without calling `lost`. `done` runs when it is closed, at once if it was closed before. */
  activeClose(done?: () => void) {
    const wasConnected = this.isConnected;
    this.activeCloseHandle = true;
    if (!wasConnected) return done?.();
    // A dead connection takes a minute to close: `done` doesn't wait for that.
    const cancelTimeout = clock.after(LONGEST_CLOSE, () => finish());
    const finish = () => {
      cancelTimeout();
      if (this.whenClosed !== finish) return;
      this.socket = null;
      this.whenClosed = undefined;
      done?.();
    };
    this.whenClosed = finish;
    this.socket?.close();
  }

  /** Gives the connection up as if the other side had closed it. */
  drop() {
    const socket = this.socket;
    if (!socket || this.activeCloseHandle) return;
    this.socket = null;
    socket.close();
    this.on.lost('closed');
  }

  /** False when the gate is not open. */
  send(data: string | Uint8Array<ArrayBuffer>): boolean {
    if (!this.connected) return false;
    this.socket?.send(data);
    return true;
  }
}
