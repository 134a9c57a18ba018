import { WireError } from './errors';

/** Kinds of a game-gate frame. */
export const FRAME = { text: 1, zlibText: 2, keepAlive: 3 } as const;

const HEAD = 0xaa55aa55;
const TAIL = 0xaa9aaa9a;
const HEADER_SIZE = 20;
const LARGEST_BODY = 4 * 1024 * 1024;

const crcTable = Uint32Array.from({ length: 256 }, (_, byte) => {
  let value = byte;
  for (let bit = 0; bit < 8; bit++) value = value & 1 ? (value >>> 1) ^ 0xedb88320 : value >>> 1;
  return value;
});

function crc32(bytes: Uint8Array): number {
  let crc = 0xffffffff;
  for (const byte of bytes) crc = (crc >>> 8) ^ (crcTable[(crc ^ byte) & 0xff] ?? 0);
  return ~crc >>> 0;
}

export interface Frame {
  kind: number;
  body: Uint8Array;
}

/** A frame with its header: mark, kind, reserved word, second mark, checksum and length of the body. */
export function writeFrame(kind: number, body: Uint8Array): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(HEADER_SIZE + body.length);
  const view = new DataView(bytes.buffer);
  view.setUint32(0, HEAD, true);
  view.setUint16(4, kind, true);
  view.setUint32(8, TAIL, true);
  view.setUint32(12, crc32(body), true);
  view.setUint32(16, body.length, true);
  bytes.set(body, HEADER_SIZE);
  return bytes;
}

/** Cuts frames out of a stream that arrives in pieces of any size. */
export class FrameReader {
  private buffer = new Uint8Array(4096);
  private start = 0;
  private end = 0;

  reset() {
    this.start = this.end = 0;
  }

  /**
   * Returns the frames that are complete now. One with a wrong checksum is left out. An invalid header throws, because
   * the start of the next frame is then unknown.
   */
  *push(bytes: Uint8Array): Generator<Frame> {
    this.append(bytes);
    while (this.end - this.start >= HEADER_SIZE) {
      const view = new DataView(this.buffer.buffer, this.start, HEADER_SIZE);
      const length = view.getUint32(16, true);
      if (view.getUint32(0, true) !== HEAD || view.getUint32(8, true) !== TAIL || length > LARGEST_BODY) {
        this.reset();
        throw new WireError('not a frame');
      }
      if (this.end - this.start < HEADER_SIZE + length) return;
      const kind = view.getUint16(4, true);
      const checksum = view.getUint32(12, true);
      const bodyStart = this.start + HEADER_SIZE;
      const body = this.buffer.slice(bodyStart, bodyStart + length);
      this.start = bodyStart + length;
      if (crc32(body) === checksum) yield { kind, body };
      else console.warn(`frame of ${length} bytes dropped: wrong checksum`);
    }
  }

  private append(bytes: Uint8Array) {
    if (this.end + bytes.length > this.buffer.length) {
      const unread = this.buffer.subarray(this.start, this.end);
      let size = this.buffer.length;
      while (size <= unread.length + bytes.length) size *= 2;
      if (size > this.buffer.length) this.buffer = new Uint8Array(size);
      this.buffer.set(unread);
      this.start = 0;
      this.end = unread.length;
    }
    this.buffer.set(bytes, this.end);
    this.end += bytes.length;
  }
}

/** Cuts the texts between "#" and "!" out of the stream of the login and the role gate. */
export class TextReader {
  private pending = '';

  reset() {
    this.pending = '';
  }

  /** A text whose "!" has not arrived yet is kept. It is dropped when a new "#" arrives first. */
  *push(text: string): Generator<string> {
    const [, ...pieces] = (this.pending + text).split('#');
    const last = pieces.at(-1);
    const isUnfinished = last !== undefined && !last.endsWith('!') && last.length <= LARGEST_BODY;
    this.pending = isUnfinished ? `#${last}` : '';
    for (const piece of pieces) if (piece.endsWith('!')) yield piece.slice(0, -1);
  }
}
