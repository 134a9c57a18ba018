import { Inflate } from 'pako';

/** Bytes for the longest list of items, about 1,800. A hostile message could inflate to a thousand times its size. */
const LARGEST = 2 * 1024 * 1024;

/** Zlib data as bytes; null when it is damaged, cut short or larger than `limit`. */
export function inflate(bytes: Uint8Array, limit = LARGEST): Uint8Array | null {
  const chunks: Uint8Array[] = [];
  let length = 0;
  let complete = false;
  const stream = new Inflate({ chunkSize: 65536 });
  stream.onData = (chunk) => {
    length += chunk.length;
    if (length > limit) throw new RangeError('inflates to too much');
    chunks.push(chunk as Uint8Array);
  };
  stream.onEnd = (status) => {
    complete = status === 0;
  };
  try {
    stream.push(bytes, true);
  } catch {
    return null;
  }
  if (!complete) return null;
  const whole = new Uint8Array(length);
  let at = 0;
  for (const chunk of chunks) {
    whole.set(chunk, at);
    at += chunk.length;
  }
  return whole;
}
