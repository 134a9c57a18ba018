import type { ObjectRole } from './actors/object-role';

/** All actors on the map. The map layer sorts them twice a second, from the back of the picture to its front. */
export const object_list: ObjectRole[] = [];
