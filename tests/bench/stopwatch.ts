import type { Browser, Page } from 'playwright-core';

const END_MARK = 'end';

/** Called in the page. Marks the time that `run` takes with this name. */
export function measureLap(name: string, run: () => void) {
  performance.mark(name);
  run();
  performance.mark(END_MARK);
}

interface TraceEvent {
  name: string;
  /** Kind of the event. Marks have an `I`. */
  ph: string;
  /** Processor time that the event's thread has used until now, in microseconds. */
  tts?: number;
}

/**
 * Returns the processor time of the page's main thread in each lap, in milliseconds. Time doesn't count while the
 * machine does other work or the page waits for its picture.
 */
export async function recordLapTimes(
  browser: Browser,
  page: Page,
  run: () => Promise<void>,
): Promise<Map<string, number[]>> {
  await browser.startTracing(page, { categories: ['-*', 'blink.user_timing'] });
  await run();
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
  const laps = new Map<string, number[]>();
  const marks = traceEvents.filter(({ ph, tts }) => ph === 'I' && tts !== undefined);
  marks.sort((a, b) => (a.tts ?? 0) - (b.tts ?? 0));
  for (const [index, { name, tts: start = 0 }] of marks.entries()) {
    const end = marks[index + 1];
    if (name === END_MARK || end?.name !== END_MARK) continue;
    const times = laps.get(name) ?? [];
    times.push(((end.tts ?? 0) - start) / 1000);
    laps.set(name, times);
  }
  return laps;
}
