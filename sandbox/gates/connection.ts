import type { RawData, WebSocket } from 'ws';
import { bytesToChars } from '../../src/net/bytes';
import { TextReader } from '../../src/net/frame';
import { type Message, messageText, type Packet, readMessage } from '../../src/net/message';
import type { News } from '../answers';
import type { Faults } from '../faults';

/** Requests that may come at once, and how many more in each second. Whoever wants more keeps all others waiting. */
export interface Pace {
  atOnce: number;
  aSecond: number;
}
/** Bytes that may wait for a client who does not read. */
const MOST_UNREAD = 16 * 1024 * 1024;

/** One client on one gate. */
export class Connection {
  private readonly reader = new TextReader();
  private owed = 0;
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

  private isHasty(): boolean {
    const now = performance.now();
    this.owed = Math.max(0, this.owed - ((now - this.countedAt) / 1000) * this.pace.aSecond) + 1;
    this.countedAt = now;
    return this.owed > this.pace.atOnce;
  }

  /** `heard` gets what stands between the sync digit and the "!" of each client packet, and plain texts as they are. */
  onText(heard: (text: string) => void, plain: (text: string) => void = () => {}) {
    const read = (text: string) => {
      if (!text.includes('#')) return plain(text);
      for (const piece of this.reader.push(text)) {
        if (this.isHasty()) return this.cut();
        heard(piece.slice(1));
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

  /** Who sends what cannot be read loses the connection. */
  onMessage(heard: (message: Message) => void) {
    this.onText((text) => {
      const message = readMessage(text);
      if (!message) return this.cut();
      heard(message);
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

  /** Ends the connection as soon as the last word has left. What still comes is not heard. */
  dismiss(farewell: Packet) {
    this.isDismissed = true;
    this.socket.send(this.frame(messageText(farewell)), () => this.cut());
  }

  /** Ends the connection without a word. */
  cut() {
    this.socket.terminate();
  }
}
