import type { RawData, WebSocket } from 'ws';
import { bytesToChars } from '../../src/net/bytes';
import { TextReader } from '../../src/net/frame';
import { type Message, messageText, type Packet, readMessage } from '../../src/net/message';
import type { News } from '../answers';
import type { Faults } from '../faults';

/** Requests that a client may send at once, and per second. More of them would slow the server down for all others. */
export interface Pace {
  atOnce: number;
  aSecond: number;
}
/** Most unsent bytes for a client that doesn't read. Beyond them its connection is cut. */
const MOST_UNREAD = 16 * 1024 * 1024;

/** One client on one gate. */
export class Connection {
  private readonly reader = new TextReader();
  private recentRequests = 0;
  private countedAt = 0;
  private isDismissed = false;

  constructor(
    private readonly socket: WebSocket,
    private readonly faults: Faults,
    /** Puts a text into the frame of the gate. */
    private readonly frame: (text: string) => string | Uint8Array,
    private readonly pace: Pace,
  ) {
    socket.on('error', () => socket.terminate());
  }

  private countRequest() {
    const now = performance.now();
    const forgotten = ((now - this.countedAt) / 1000) * this.pace.aSecond;
    this.recentRequests = Math.max(0, this.recentRequests - forgotten) + 1;
    this.countedAt = now;
  }

  /** `onPacket` receives each client packet without its sync digit and "!", `onOther` any text outside of packets. */
  onText(onPacket: (text: string) => void, onOther: (text: string) => void = () => {}) {
    const read = (text: string) => {
      if (!text.includes('#')) return onOther(text);
      for (const piece of this.reader.push(text)) {
        this.countRequest();
        if (this.recentRequests > this.pace.atOnce) return this.cut();
        onPacket(piece.slice(1));
      }
    };
    this.socket.on('message', (data: RawData) => {
      if (this.isDismissed) return;
      try {
        read(bytesToChars(new Uint8Array(data as Buffer)));
      } catch (thrown) {
        console.error('a client sends what cannot be read', thrown);
        this.cut();
      }
    });
  }

  /** A client that sends an unreadable message loses its connection. */
  onMessage(receive: (message: Message) => void) {
    this.onText((text) => {
      const message = readMessage(text);
      if (!message) return this.cut();
      receive(message);
    });
  }

  onClose(run: (reason: number) => void) {
    this.socket.on('close', run);
  }

  send(news: News) {
    this.sendFrame(this.frame(typeof news === 'string' ? news : messageText(news)));
  }

  sendFrame(frame: string | Uint8Array) {
    const go = () => {
      if (this.socket.bufferedAmount > MOST_UNREAD) this.cut();
      else if (this.socket.readyState === this.socket.OPEN) this.socket.send(frame);
    };
    if (this.faults.delay) setTimeout(go, this.faults.delay);
    else go();
  }

  /** Sends a last message, then ends the connection. Messages that still arrive are ignored. */
  dismiss(farewell: Packet) {
    this.isDismissed = true;
    this.socket.send(this.frame(messageText(farewell)), () => this.cut());
  }

  /** Ends the connection at once, without a message. */
  cut() {
    this.socket.terminate();
  }
}
