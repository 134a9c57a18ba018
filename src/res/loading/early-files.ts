import { Picture } from '../../engine/pictures/frame';

type Done = (content: unknown) => void;

interface Early {
  arrived?: { content: unknown };
  /** Receives the file on arrival, if it was taken before that. */
  taker?: Done;
}

/** Files that are fetched before they are requested, by path. The first request for a file takes it out. */
export class EarlyFiles {
  private readonly files = new Map<string, Early>();

  fetch(path: string, load: (done: Done) => void) {
    if (this.files.has(path)) return;
    const file: Early = {};
    this.files.set(path, file);
    load((content) => {
      file.arrived = { content };
      file.taker?.(content);
    });
  }

  /** False when the file was not fetched early. */
  take(path: string, taker: Done) {
    const file = this.files.get(path);
    if (!file) return false;
    this.files.delete(path);
    if (file.arrived) taker(file.arrived.content);
    else file.taker = taker;
    return true;
  }

  /** Frees a file that will not be requested any more. */
  drop(path: string) {
    this.take(path, (content) => {
      if (content instanceof Picture) content.release();
    });
  }
}
