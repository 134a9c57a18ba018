import { clock } from '../time/clock';

/** If no download receives anything for this long, all of them are aborted. */
const MAX_SILENCE_MS = 15_000;
const activeDownloads = new Set<AbortController>();
/** Cancels the timer that aborts the downloads. */
let cancelTimeout = () => {};

/** Called when a download begins or receives something. */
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
    // A `TransformStream` would be shorter, but Firefox has none before version 102.
    const reader = response.body.getReader();
    const chunks: BlobPart[] = [];
    for (;;) {
      const { done, value } = await reader.read();
      if (done) return new Response(new Blob(chunks));
      restartTimeout();
      chunks.push(value);
    }
  } finally {
    activeDownloads.delete(controller);
    if (activeDownloads.size === 0) cancelTimeout();
  }
}
