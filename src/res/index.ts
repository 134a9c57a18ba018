import { bind } from '../engine/bind';
import { images } from '../engine/images';
import { loadPicture } from './pictures';

export function start() {
  // Layouts get their pictures from here.
  bind(images, { load: loadPicture });
}
