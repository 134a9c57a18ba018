import { OBJECT_Type } from '../../defs/enums';
import { END_EVENT, type EndEvent, STATE_GUARD, STATE_STAND } from '../actors/actor-fields';
import type { ObjectRole } from '../actors/object-role';
import { dieeffects } from './monster-effects';

/** Called at the end of an attack or a spell: a player stays on guard for a moment before he stands at ease. */
function playover(actor: ObjectRole) {
  if (actor.type === OBJECT_Type.PLAYER) actor.changestate(STATE_GUARD, actor.cur_dir);
}

/** Handlers of the events that end an action. */
export const actionEndHandlers: readonly (readonly [EndEvent, (actor: ObjectRole) => void])[] = [
  [END_EVENT.GUARD, playover],
  [END_EVENT.STAND, (actor) => actor.changestate(STATE_STAND, actor.cur_dir, { loop: true })],
  [END_EVENT.DEATH_EFFECT, dieeffects],
  [END_EVENT.GUARD_AFTER_MINING, playover],
];
