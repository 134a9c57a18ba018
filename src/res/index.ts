import { bind } from '../engine/bind';
import { images } from '../engine/pictures/images';
import { loadPicture } from './loading/pictures';

export function start() {
  // Layouts get their pictures from here.
  bind(images, { load: loadPicture });
}
