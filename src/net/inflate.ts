import { Inflate } from 'pako';

/** Bytes for the longest list of items, about 1,800. A hostile message could inflate to a thousand times its size. */
const MAX_INFLATED_BYTES = 2 * 1024 * 1024;

/** Decompresses zlib data; null when it is damaged, cut short or larger than `maxBytes`. */
export function inflate(bytes: Uint8Array, maxBytes = MAX_INFLATED_BYTES): Uint8Array | null {
  const chunks: Uint8Array[] = [];
  let length = 0;
  let isComplete = false;
  const stream = new Inflate({ chunkSize: 65536 });
  stream.onData = (chunk) => {
    length += chunk.length;
    if (length > maxBytes) throw new RangeError('inflates to too much');
    chunks.push(chunk as Uint8Array);
  };
  stream.onEnd = (status) => {
    isComplete = status === 0;
  };
  try {
    stream.push(bytes, true);
  } catch {
    return null;
  }
  if (!isComplete) return null;
  const inflated = new Uint8Array(length);
  let offset = 0;
  for (const chunk of chunks) {
    inflated.set(chunk, offset);
    offset += chunk.length;
  }
  return inflated;
}
