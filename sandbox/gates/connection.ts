import type { RawData, WebSocket } from 'ws';
import { bytesToChars } from '../../src/net/bytes';
import { TextReader } from '../../src/net/frame';
import { encodePacket, type Message, type Packet, readMessage } from '../../src/net/message';
import type { ServerMessage } from '../answers';
import type { Faults } from '../faults';

/** Requests that a client may send at once, and per second. More of them would slow the server down for all others. */
export interface RequestLimit {
  burst: number;
  perSecond: number;
}
/** Most unsent bytes for a client that doesn't read. Beyond them its connection is cut. */
const MAX_UNSENT_BYTES = 16 * 1024 * 1024;

/** One client on one gate. */
export class Connection {
  private readonly reader = new TextReader();
  private recentRequests = 0;
  private countedAt = 0;
  private isClosing = false;

  constructor(
    private readonly socket: WebSocket,
    /** Delays that a test has ordered. */
    private readonly faults: Faults,
    /** Puts a text into the frame of the gate. */
    private readonly wrapInFrame: (text: string) => string | Uint8Array,
    private readonly limit: RequestLimit,
  ) {
    socket.on('error', () => socket.terminate());
  }

  /** Counts a request, and forgets `perSecond` earlier ones each second. */
  private countRequest() {
    const now = performance.now();
    const expiredRequests = ((now - this.countedAt) / 1000) * this.limit.perSecond;
    this.recentRequests = Math.max(0, this.recentRequests - expiredRequests) + 1;
    this.countedAt = now;
  }

  /** `onPacket` receives each client packet without its sync digit and "!", `onOther` any text outside of packets. */
  onText(onPacket: (text: string) => void, onOther: (text: string) => void = () => {}) {
    const readText = (text: string) => {
      if (!text.includes('#')) return onOther(text);
      for (const packetText of this.reader.push(text)) {
        this.countRequest();
        if (this.recentRequests > this.limit.burst) return this.disconnect();
        onPacket(packetText.slice(1));
      }
    };
    this.socket.on('message', (data: RawData) => {
      if (this.isClosing) return;
      try {
        readText(bytesToChars(new Uint8Array(data as Buffer)));
      } catch (error) {
        console.error('a client sends what cannot be read', error);
        this.disconnect();
      }
    });
  }

  /** A client that sends an unreadable message loses its connection. */
  onMessage(receive: (message: Message) => void) {
    this.onText((text) => {
      const message = readMessage(text);
      if (!message) return this.disconnect();
      receive(message);
    });
  }

  onClose(callback: (reason: number) => void) {
    this.socket.on('close', callback);
  }

  send(message: ServerMessage) {
    this.sendFrame(this.wrapInFrame(typeof message === 'string' ? message : encodePacket(message)));
  }

  sendFrame(frame: string | Uint8Array) {
    const sendNow = () => {
      // The client reads too slowly, or not at all.
      if (this.socket.bufferedAmount > MAX_UNSENT_BYTES) this.disconnect();
      else if (this.socket.readyState === this.socket.OPEN) this.socket.send(frame);
    };
    // Tests can order a delay, as on a slow connection.
    if (this.faults.delayMs) setTimeout(sendNow, this.faults.delayMs);
    else sendNow();
  }

  /** Sends a last message, then ends the connection. Messages that still arrive are ignored. */
  closeWith(farewell: Packet) {
    this.isClosing = true;
    this.socket.send(this.wrapInFrame(encodePacket(farewell)), () => this.disconnect());
  }

  /** Ends the connection at once, without a message. */
  disconnect() {
    this.socket.terminate();
  }
}
