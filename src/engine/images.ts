import type { SpriteFrame } from './frame';

export type ImageLoader = (path: string, done: (frame: SpriteFrame | null) => void) => void;

let loader: ImageLoader = (_path, done) => done(null);

/** Layouts name their pictures by path; whoever keeps the resources binds the loader at start. */
export const images = {
  bind(load: ImageLoader) {
    loader = load;
  },
  load: (path: string, done: (frame: SpriteFrame | null) => void) => loader(path, done),
};
