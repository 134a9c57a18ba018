import { director } from '../../engine/director';
import { Rocker } from './rocker';

export const joysticks = {
  /** The player stands on another map. */
  release() {
    for (const rocker of director.root.all(Rocker)) rocker.mapChanged();
  },
};
