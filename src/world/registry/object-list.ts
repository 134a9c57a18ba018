import type { ObjectRole } from '../actors/object-role';

/** All actors on the map. The map layer sorts them twice a second, from the back of the picture to its front. */
export const object_list: ObjectRole[] = [];
const actorsById = new Map<number, ObjectRole>();

/** All actors in the order in which they came. */
export const actorsInArrivalOrder = () => actorsById.values();

export const findobject = (id: number): ObjectRole | null => actorsById.get(id) ?? null;

/** Adds an actor unless one with its id exists. */
export function addActor(actor: ObjectRole) {
  if (actorsById.has(actor.id)) return;
  actorsById.set(actor.id, actor);
  object_list.push(actor);
}

/** Removes and returns all actors for which `shouldRemove` is true. */
export function removeActors(shouldRemove: (actor: ObjectRole) => boolean): ObjectRole[] {
  const removed = object_list.filter(shouldRemove);
  for (const actor of removed) actorsById.delete(actor.id);
  const remaining = object_list.filter((actor) => actorsById.get(actor.id) === actor);
  object_list.splice(0, object_list.length, ...remaining);
  return removed;
}

export function removeActor(id: number): ObjectRole | null {
  const actor = findobject(id);
  if (!actor) return null;
  actorsById.delete(id);
  object_list.splice(object_list.indexOf(actor), 1);
  return actor;
}
