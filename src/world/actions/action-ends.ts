import { OBJECT_Type } from '../../defs/enums';
import { type EndEvent, STATE_GUARD, STATE_STAND } from '../actors/actor-fields';
import type { ObjectRole } from '../actors/object-role';
import { dieeffects } from './monster-effects';

/** Puts a player into war-mode stand after an attack or a spell. */
function playover(actor: ObjectRole) {
  if (actor.type === OBJECT_Type.PLAYER) actor.changestate(STATE_GUARD, actor.cur_dir);
}

/** Handlers of the events that end an action. */
export const actionEndHandlers: readonly (readonly [EndEvent, (actor: ObjectRole) => void])[] = [
  ['play_over_test', playover],
  ['play_by_stand', (actor) => actor.changestate(STATE_STAND, actor.cur_dir, { loop: true })],
  ['play_by_die_effects', dieeffects],
  ['play_by_mining', playover],
];
