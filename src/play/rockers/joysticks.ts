import { director } from '../../engine/director';
import { Rocker } from './rocker';

export const joysticks = {
  /** The player stands on another map. Only one joystick is shown; the other one must not let go of a held drag. */
  release() {
    for (const rocker of director.root.all(Rocker)) if (rocker.node.activeInHierarchy) rocker.mapChanged();
  },
};
