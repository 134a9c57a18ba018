import { Picture } from '../../engine/pictures/frame';

type OnLoad = (content: unknown) => void;

interface PrefetchedFile {
  result?: { content: unknown };
  /** Called when the file arrives, if it was taken before that. */
  onArrive?: OnLoad;
}

/** Files that are fetched before they are requested, by path. The first request for a file takes it out. */
export class PrefetchedFiles {
  private readonly files = new Map<string, PrefetchedFile>();

  /** Begins to load a file, and keeps it until `take` asks for it. */
  prefetch(path: string, load: (onLoad: OnLoad) => void) {
    if (this.files.has(path)) return;
    const file: PrefetchedFile = {};
    this.files.set(path, file);
    load((content) => {
      file.result = { content };
      file.onArrive?.(content);
    });
  }

  /** Passes a file to `onLoad`, at once or when it arrives. False if it was not fetched early. */
  take(path: string, onLoad: OnLoad) {
    const file = this.files.get(path);
    if (!file) return false;
    this.files.delete(path);
    if (file.result) onLoad(file.result.content);
    else file.onArrive = onLoad;
    return true;
  }

  /** Frees a file that will not be requested any more. */
  discard(path: string) {
    this.take(path, (content) => {
      if (content instanceof Picture) content.release();
    });
  }
}
