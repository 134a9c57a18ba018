import type { TextureSource } from 'pixi.js';

/** No more than this is sent to the graphics card per tick. A larger picture is sent alone. */
const MAX_PIXELS_PER_TICK = 1_000_000;

interface PendingUpload {
  readonly source: TextureSource;
  readonly done: () => void;
}

/**
 * Sends pictures to the graphics card before they are shown, a few in each frame. Otherwise many that arrive together
 * would hold up the frame that first shows them.
 */
class TextureUploadQueue {
  private pendingUploads: PendingUpload[] = [];
  private uploadTexture: ((source: TextureSource) => void) | null = null;

  /** Sets the function that sends a picture to the graphics card. Without one, as in tests, `add` doesn't wait. */
  setUploader(uploadTexture: (source: TextureSource) => void) {
    this.uploadTexture = uploadTexture;
  }

  /** Resolves when the picture is on the graphics card, so that showing it no longer holds up a frame. */
  add(source: TextureSource) {
    return new Promise<void>((done) => {
      if (this.uploadTexture) this.pendingUploads.push({ source, done });
      else done();
    });
  }

  /**
   * Sends some of the waiting pictures to the graphics card. Called once a frame. After more `ticks`, more is sent, so
   * that a slow screen shows its pictures no later.
   */
  uploadPending(ticks: number) {
    const maxPixels = MAX_PIXELS_PER_TICK * Math.max(1, ticks);
    let pixelCount = 0;
    let uploadCount = 0;
    for (const { source, done } of [...this.pendingUploads]) {
      pixelCount += source.pixelWidth * source.pixelHeight;
      if (pixelCount > maxPixels && uploadCount > 0) return;
      this.pendingUploads.shift();
      uploadCount += 1;
      this.uploadTexture?.(source);
      done();
    }
  }
}

export const uploadQueue = new TextureUploadQueue();
