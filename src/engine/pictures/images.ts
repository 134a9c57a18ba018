import { asks } from '../bind';
import type { SpriteFrame } from './frame';

export type ImageLoader = (path: string, done: (frame: SpriteFrame | null) => void) => void;

/** Layouts name their pictures by path; whoever keeps the resources gives the loader at start. */
export const images = asks<{ load: ImageLoader }>('images', {
  load: (_path, done) => done(null),
});
