import { WireError } from './errors';

/** Kinds of a game-gate frame. */
export const FRAME_KIND = { text: 1, zlibText: 2, keepAlive: 3 } as const;

const FIRST_MARK = 0xaa55aa55;
const SECOND_MARK = 0xaa9aaa9a;
/** Where the fields of a header begin, in bytes. */
const OFFSET = { firstMark: 0, kind: 4, secondMark: 8, checksum: 12, bodyLength: 16 } as const;
const HEADER_BYTES = 20;
const MAX_BODY_LENGTH = 4 * 1024 * 1024;

const CRC_POLYNOMIAL = 0xedb88320;
const crcTable = Uint32Array.from({ length: 256 }, (_, byte) => {
  let value = byte;
  for (let bit = 0; bit < 8; bit++) value = value & 1 ? (value >>> 1) ^ CRC_POLYNOMIAL : value >>> 1;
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

/** The bytes of a frame: its header and the body. */
export function writeFrame(kind: number, body: Uint8Array): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(HEADER_BYTES + body.length);
  const view = new DataView(bytes.buffer);
  view.setUint32(OFFSET.firstMark, FIRST_MARK, true);
  view.setUint16(OFFSET.kind, kind, true);
  view.setUint32(OFFSET.secondMark, SECOND_MARK, true);
  view.setUint32(OFFSET.checksum, crc32(body), true);
  view.setUint32(OFFSET.bodyLength, body.length, true);
  bytes.set(body, HEADER_BYTES);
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
   * Adds received bytes and returns the frames that are complete now. One with a wrong checksum is left out. An invalid
   * header throws, because the start of the next frame is then unknown.
   */
  *push(bytes: Uint8Array): Generator<Frame> {
    this.append(bytes);
    while (this.end - this.start >= HEADER_BYTES) {
      const view = new DataView(this.buffer.buffer, this.start, HEADER_BYTES);
      const length = view.getUint32(OFFSET.bodyLength, true);
      const hasMarks =
        view.getUint32(OFFSET.firstMark, true) === FIRST_MARK &&
        view.getUint32(OFFSET.secondMark, true) === SECOND_MARK;
      if (!hasMarks || length > MAX_BODY_LENGTH) {
        this.reset();
        throw new WireError('not a frame');
      }
      if (this.end - this.start < HEADER_BYTES + length) return;
      const kind = view.getUint16(OFFSET.kind, true);
      const checksum = view.getUint32(OFFSET.checksum, true);
      const bodyStart = this.start + HEADER_BYTES;
      const body = this.buffer.slice(bodyStart, bodyStart + length);
      this.start = bodyStart + length;
      if (crc32(body) === checksum) yield { kind, body };
      else console.warn(`frame of ${length} bytes dropped: wrong checksum`);
    }
  }

  /** Adds bytes to the buffer, which grows if it must. */
  private append(bytes: Uint8Array) {
    if (this.end + bytes.length > this.buffer.length) {
      const unreadBytes = this.buffer.subarray(this.start, this.end);
      let size = this.buffer.length;
      while (size <= unreadBytes.length + bytes.length) size *= 2;
      if (size > this.buffer.length) this.buffer = new Uint8Array(size);
      this.buffer.set(unreadBytes);
      this.start = 0;
      this.end = unreadBytes.length;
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

  /** Returns the texts that are complete now. One whose "!" has not arrived yet is kept until a new "#" arrives. */
  *push(text: string): Generator<string> {
    const [, ...pieces] = (this.pending + text).split('#');
    const last = pieces.at(-1);
    const isUnfinished = last !== undefined && !last.endsWith('!') && last.length <= MAX_BODY_LENGTH;
    this.pending = isUnfinished ? `#${last}` : '';
    for (const piece of pieces) if (piece.endsWith('!')) yield piece.slice(0, -1);
  }
}
