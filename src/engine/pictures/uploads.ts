import type { TextureSource } from 'pixi.js';

/** As many pixels go to the graphics card in a tick's time; a larger picture goes alone. */
const MOST_PIXELS = 1_000_000;

interface Waiting {
  readonly source: TextureSource;
  readonly done: () => void;
}

/**
 * Pictures go to the graphics card before anybody shows them, a few in each frame: many that arrive together would
 * else hold up the frame in which they are first seen.
 */
class Uploads {
  private waiting: Waiting[] = [];
  private send: ((source: TextureSource) => void) | null = null;

  /** Without a screen nobody waits. */
  bind(send: (source: TextureSource) => void) {
    this.send = send;
  }

  /** Ends when the picture may be shown. */
  add(source: TextureSource) {
    return new Promise<void>((done) => {
      if (this.send) this.waiting.push({ source, done });
      else done();
    });
  }

  /** Once a frame, which took so many ticks: a slow screen shows its pictures no later than a quick one. */
  next(ticks: number) {
    const most = MOST_PIXELS * Math.max(1, ticks);
    let pixels = 0;
    let sent = 0;
    for (let one = this.waiting[0]; one; one = this.waiting[0]) {
      pixels += one.source.pixelWidth * one.source.pixelHeight;
      if (pixels > most && sent > 0) return;
      this.waiting.shift();
      sent += 1;
      this.send?.(one.source);
      one.done();
    }
  }
}

export const uploads = new Uploads();
