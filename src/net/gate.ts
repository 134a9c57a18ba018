import { clock } from '../engine/time/clock';
import type { SocketData } from './bytes';

/** The part of WebSocket that is used, so that tests can replace it. */
export type SocketLike = Pick<
  WebSocket,
  'binaryType' | 'readyState' | 'send' | 'close' | 'onopen' | 'onmessage' | 'onclose' | 'onerror'
>;
const CONNECTING = 0;
const OPEN = 1;
const MAX_PORT = 65534;
const MAX_CLOSE_MS = 3000;
/** After this many milliseconds without an answer, a server counts as unreachable. */
export const MAX_SILENCE_MS = 15_000;

const openBrowserSocket = (url: string): SocketLike => new WebSocket(url);
let openSocket = openBrowserSocket;

/** Replaces the browser's WebSocket in a test, or restores it. */
export function setSocketFactory(open: (url: string) => SocketLike = openBrowserSocket) {
  openSocket = open;
}

/** The address of a socket; null when there is no host or the port is invalid. */
export function socketUrl(host: string, port: number): string | null {
  if (!host || !Number.isInteger(port) || port < 1 || port > MAX_PORT) return null;
  const scheme = globalThis.location?.protocol === 'https:' ? 'wss' : 'ws';
  return `${scheme}://${host}:${port}`;
}

export interface GateEvents {
  onOpen(): void;
  onData(data: SocketData): void;
  /** The connection has ended without `activeClose`: it `closed`, or it `failed` with an error. */
  onLost(how: 'closed' | 'failed'): void;
}

/** Uses one WebSocket at a time. Messages from an older one are ignored. */
export class Gate {
  private socket: SocketLike | null = null;
  private url = '';
  private finishClosing: (() => void) | undefined;
  /** True after `activeClose`, until the gate is opened again. */
  activeCloseHandle = false;

  constructor(private readonly events: GateEvents) {}

  /** Connects to a server. False when the address is invalid or the gate is connected to it already. */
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
    // An earlier `activeClose` no longer counts: if this connection is lost, `onLost` is called.
    this.activeCloseHandle = false;
    this.finishClosing = undefined;
    try {
      this.attachSocket(openSocket(url));
    } catch {
      this.socket = null;
      this.events.onLost('failed');
    }
    return true;
  }

  /** Passes on what happens to a new socket. `activeCloseHandle` is true when the client itself closes it. */
  private attachSocket(socket: SocketLike) {
    this.socket = socket;
    socket.binaryType = 'arraybuffer';
    const cancelTimeout = clock.after(MAX_SILENCE_MS, () => {
      if (this.socket !== socket || this.activeCloseHandle) return;
      this.socket = null;
      socket.close();
      this.events.onLost('failed');
    });
    socket.onopen = () => {
      cancelTimeout();
      if (this.socket === socket) this.events.onOpen();
    };
    socket.onmessage = ({ data }) => {
      if (this.socket !== socket || this.activeCloseHandle) return;
      this.events.onData(data);
    };
    // The browser raises `close` after every `error`: only the first of the two counts.
    socket.onerror = () => {
      cancelTimeout();
      if (this.socket !== socket || this.activeCloseHandle) return;
      this.socket = null;
      this.events.onLost('failed');
    };
    socket.onclose = () => {
      cancelTimeout();
      if (this.socket !== socket) return;
      this.socket = null;
      if (!this.activeCloseHandle) return this.events.onLost('closed');
      this.finishClosing?.();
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

  /** Closes the connection without calling `onLost`. `onClosed` runs when it is closed, at once if it was before. */
  activeClose(onClosed?: () => void) {
    const wasConnected = this.isConnected;
    this.activeCloseHandle = true;
    if (!wasConnected) return onClosed?.();
    // A dead connection takes a minute to close: `onClosed` doesn't wait for that.
    const cancelTimeout = clock.after(MAX_CLOSE_MS, () => finish());
    const finish = () => {
      cancelTimeout();
      if (this.finishClosing !== finish) return;
      this.socket = null;
      this.finishClosing = undefined;
      onClosed?.();
    };
    this.finishClosing = finish;
    this.socket?.close();
  }

  /** Gives the connection up as if the other side had closed it. */
  drop() {
    const socket = this.socket;
    if (!socket || this.activeCloseHandle) return;
    this.socket = null;
    socket.close();
    this.events.onLost('closed');
  }

  /** Sends text or bytes. False without a connection. */
  send(data: string | Uint8Array<ArrayBuffer>): boolean {
    if (!this.connected) return false;
    this.socket?.send(data);
    return true;
  }
}
