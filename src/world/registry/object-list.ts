import type { ObjectRole } from '../actors/object-role';

/** All actors on the map. The map layer sorts them twice a second, from the back of the picture to its front. */
export const object_list: ObjectRole[] = [];
const byId = new Map<number, ObjectRole>();

/** All actors in the order in which they came. */
export const actorsAsTheyCame = () => byId.values();

export const findobject = (id: number): ObjectRole | null => byId.get(id) ?? null;

/** Adds an actor unless one with its id exists. */
export function addActor(actor: ObjectRole) {
  if (byId.has(actor.id)) return;
  byId.set(actor.id, actor);
  object_list.push(actor);
}

/** Removes and returns all actors for which `leaves` is true. */
export function takeActors(leaves: (actor: ObjectRole) => boolean): ObjectRole[] {
  const gone = object_list.filter(leaves);
  for (const actor of gone) byId.delete(actor.id);
  const staying = object_list.filter((actor) => byId.get(actor.id) === actor);
  object_list.splice(0, object_list.length, ...staying);
  return gone;
}

export function takeActor(id: number): ObjectRole | null {
  const actor = findobject(id);
  if (!actor) return null;
  byId.delete(id);
  object_list.splice(object_list.indexOf(actor), 1);
  return actor;
}
