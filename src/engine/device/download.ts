import { clock } from '../time/clock';

/** Milliseconds. If no download receives anything for this long, all of them are aborted. */
const LONGEST_SILENCE = 15_000;
const lines = new Set<AbortController>();
let stopWaiting = () => {};

function heard() {
  stopWaiting();
  stopWaiting = clock.after(LONGEST_SILENCE, () => {
    for (const line of lines) line.abort();
  });
}

/** Fetches a complete file. Fails if the answer is cut short or doesn't come. */
export async function download(url: string, request: RequestInit = {}): Promise<Response> {
  const line = new AbortController();
  lines.add(line);
  heard();
  try {
    const answer = await fetch(url, { ...request, signal: line.signal });
    heard();
    if (!answer.ok || !answer.body) return answer;
    const transform = (part: Uint8Array, way: TransformStreamDefaultController) => {
      heard();
      way.enqueue(part);
    };
    return new Response(await new Response(answer.body.pipeThrough(new TransformStream({ transform }))).blob());
  } finally {
    lines.delete(line);
    if (lines.size === 0) stopWaiting();
  }
}
