import { clock } from '../../engine/time/clock';
import { loadPicture } from '../../res/loading/pictures';
import { collectLaunchPictures } from '../skin-pictures';
import { createRoleLayout } from './create-role.layout';
import { restoreRoleLayout } from './restore-role.layout';
import { roleLayout } from './role.layout';
import { JOB_BACKGROUNDS } from './role-preview';
import { JOB_ICONS, roleSlotLayout } from './role-slot';

const LAYOUTS = [roleLayout, roleSlotLayout, createRoleLayout, restoreRoleLayout];

/** All pictures that only role select shows. */
export const ROLE_PICTURES = [
  ...new Set([...LAYOUTS.flatMap(collectLaunchPictures), ...JOB_ICONS, ...JOB_BACKGROUNDS]),
];

/** Time after which role select is shown even if pictures are missing. */
const MAX_LOAD_MS = 3000;

/**
 * Loads the pictures of role select while another one still covers the screen. `done` is called once, even if some
 * don't load.
 */
export function preloadRolePictures(done: () => void) {
  const pendingPictures = new Set(ROLE_PICTURES);
  const finish = () => {
    cancelTimeout();
    pendingPictures.clear();
    done();
  };
  const cancelTimeout = clock.after(MAX_LOAD_MS, finish);
  for (const path of ROLE_PICTURES)
    loadPicture(path, () => {
      const wasPending = pendingPictures.delete(path);
      if (wasPending && pendingPictures.size === 0) finish();
    });
}
