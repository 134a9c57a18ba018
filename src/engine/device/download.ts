import { clock } from '../time/clock';

/** If no download receives anything for this long, all of them are aborted. */
const MAX_SILENCE_MS = 15_000;
const activeDownloads = new Set<AbortController>();
/** Cancels the timer that aborts the downloads. */
let cancelTimeout = () => {};

function restartTimeout() {
  cancelTimeout();
  cancelTimeout = clock.after(MAX_SILENCE_MS, () => {
    for (const controller of activeDownloads) controller.abort();
  });
}

/** Fetches a complete file. Fails if the response is cut short or doesn't come. */
export async function download(url: string, options: RequestInit = {}): Promise<Response> {
  const controller = new AbortController();
  activeDownloads.add(controller);
  restartTimeout();
  try {
    const response = await fetch(url, { ...options, signal: controller.signal });
    restartTimeout();
    if (!response.ok || !response.body) return response;
    const transform = (chunk: Uint8Array, streamController: TransformStreamDefaultController) => {
      restartTimeout();
      streamController.enqueue(chunk);
    };
    const body = response.body.pipeThrough(new TransformStream({ transform }));
    const completeBody = await new Response(body).blob();
    return new Response(completeBody);
  } finally {
    activeDownloads.delete(controller);
    if (activeDownloads.size === 0) cancelTimeout();
  }
}
