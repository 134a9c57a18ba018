import { clock } from '../time/clock';

/** Milliseconds. If no download receives anything for this long, all of them are aborted. */
const LONGEST_SILENCE = 15_000;
const downloads = new Set<AbortController>();
let stopTimer = () => {};

function restartTimer() {
  stopTimer();
  stopTimer = clock.after(LONGEST_SILENCE, () => {
    for (const controller of downloads) controller.abort();
  });
}

/** Fetches a complete file. Fails if the answer is cut short or doesn't come. */
export async function download(url: string, request: RequestInit = {}): Promise<Response> {
  const controller = new AbortController();
  downloads.add(controller);
  restartTimer();
  try {
    const answer = await fetch(url, { ...request, signal: controller.signal });
    restartTimer();
    if (!answer.ok || !answer.body) return answer;
    const transform = (part: Uint8Array, output: TransformStreamDefaultController) => {
      restartTimer();
      output.enqueue(part);
    };
    const body = answer.body.pipeThrough(new TransformStream({ transform }));
    const complete = await new Response(body).blob();
    return new Response(complete);
  } finally {
    downloads.delete(controller);
    if (downloads.size === 0) stopTimer();
  }
}
