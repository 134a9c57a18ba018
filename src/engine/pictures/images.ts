import { boundLater } from '../bind';
import type { SpriteFrame } from './frame';

export type ImageLoader = (path: string, done: (frame: SpriteFrame | null) => void) => void;

/** Loads the pictures that layouts name by path. `res` gives the real loader at start. */
export const images = boundLater<{ load: ImageLoader }>('images', {
  load: (_path, done) => done(null),
});
