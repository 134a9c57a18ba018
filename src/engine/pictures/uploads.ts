import type { TextureSource } from 'pixi.js';

/** Most pixels that are sent to the graphics card per tick. A larger picture is sent alone. */
const MOST_PIXELS = 1_000_000;

interface Waiting {
  readonly source: TextureSource;
  readonly done: () => void;
}

/**
 * Sends pictures to the graphics card before they are shown, a few in each frame. Otherwise many that arrive together
 * would hold up the frame that first shows them.
 */
class Uploads {
  private waiting: Waiting[] = [];
  private send: ((source: TextureSource) => void) | null = null;

  /** Gives the function that sends a picture. Without a screen there is none, and `add` doesn't wait. */
  bind(send: (source: TextureSource) => void) {
    this.send = send;
  }

  /** Resolves when the picture may be shown. */
  add(source: TextureSource) {
    return new Promise<void>((done) => {
      if (this.send) this.waiting.push({ source, done });
      else done();
    });
  }

  /** Called once a frame. After more `ticks`, more is sent, so that a slow screen shows its pictures no later. */
  next(ticks: number) {
    const mostPixels = MOST_PIXELS * Math.max(1, ticks);
    let pixels = 0;
    let sent = 0;
    for (const { source, done } of [...this.waiting]) {
      pixels += source.pixelWidth * source.pixelHeight;
      if (pixels > mostPixels && sent > 0) return;
      this.waiting.shift();
      sent += 1;
      this.send?.(source);
      done();
    }
  }
}

export const uploads = new Uploads();
