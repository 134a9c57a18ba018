import { clock } from '../../engine/time/clock';
import { loadPicture } from '../../res/loading/pictures';
import { skinPictures } from '../skin-pictures';
import { createRoleLayout } from './create-role.layout';
import { restoreRoleLayout } from './restore-role.layout';
import { roleLayout } from './role.layout';
import { JOB_BACKGROUNDS } from './role-preview';
import { JOB_ICONS, roleSlotLayout } from './role-slot';

const LAYOUTS = [roleLayout, roleSlotLayout, createRoleLayout, restoreRoleLayout];

/** All pictures that only role select shows. */
export const PICTURES = [...new Set([...LAYOUTS.flatMap(skinPictures), ...JOB_ICONS, ...JOB_BACKGROUNDS])];

/** Milliseconds after which role select is shown even if pictures are missing. */
const LONGEST_LOAD = 3000;

/** Loads the pictures while another one still covers the screen. `done` is called once, even if some don't load. */
export function prepareRoles(done: () => void) {
  const missing = new Set(PICTURES);
  const finish = () => {
    cancel();
    missing.clear();
    done();
  };
  const cancel = clock.after(LONGEST_LOAD, finish);
  for (const path of PICTURES)
    loadPicture(path, () => {
      const wasMissing = missing.delete(path);
      if (wasMissing && missing.size === 0) finish();
    });
}
