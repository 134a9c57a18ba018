import { Picture } from '../../engine/pictures/frame';

type Done = (content: unknown) => void;

interface Early {
  arrived?: { content: unknown };
  /** Took the file before it was there. */
  taker?: Done;
}

/** Files fetched before their turn, by path. Who asks for one takes it. */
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

  /** Nobody will ask for it any more. */
  drop(path: string) {
    this.take(path, (content) => content instanceof Picture && content.release());
  }
}
