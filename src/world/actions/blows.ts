import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { END_EVENT, MONSTER_STATE, PLAYER_STATE } from '../actors/actor-fields';
import type { ObjectRole } from '../actors/object-role';
import { skillEffects } from '../actors/skill-effects';
import { CUSTOM_MONSTER_RACE } from '../looks/monster-models';
import { getMovePoint } from '../map/grid';
import {
  ACTION_ROW,
  type ActionDetails,
  type ActionHandler,
  cellOfRecord,
  FIXED_DIR_SINKING_RACE,
  placeActor,
  playMonsterSound,
  setCustomMonsterRow,
} from './action';
import { attackeffect } from './monster-effects';
import { MONSTER_SOUND } from './monster-sounds';

const { PLAYER } = OBJECT_Type;

/** Messages about ordinary hits. A custom monster has an attack of its own for each of them. */
export const HIT_IDENTS: readonly number[] = [SM.HIT, SM.HIT_2, SM.HIT_3, SM.HIT_4, SM.HIT_5];

/** Chooses the attack frames of a custom monster and plays the effect of the attack. */
function startCustomMonsterHit({ actor, record, look, levelOrTarget: target }: ActionDetails) {
  const attackIndex = HIT_IDENTS.indexOf(record.ident);
  if (attackIndex < 0 || look?.wRaceImg !== CUSTOM_MONSTER_RACE) return;
  setCustomMonsterRow(actor, ACTION_ROW.firstHit + attackIndex);
  if (target !== undefined) skillEffects.diyMonSpecilHit(actor, attackIndex, target);
}

/** The actor strikes. */
export const applyHit: ActionHandler = (details) => {
  const { actor, dir, look } = details;
  startCustomMonsterHit(details);
  playMonsterSound(details, MONSTER_SOUND.attack);
  placeActor(details);
  if (actor.type === PLAYER) return actor.changestate(PLAYER_STATE.HIT, dir, { endEvent: END_EVENT.GUARD });
  // This race always faces the same way, and has its attack in the place of a critical hit.
  if (look?.wRaceImg === FIXED_DIR_SINKING_RACE) actor.changestate(MONSTER_STATE.CRITICAL, 0);
  else actor.changestate(MONSTER_STATE.ATTACK, dir);
  if (look) attackeffect(actor, dir, look);
};

/** The actor strikes with a large swing. */
export const applyBigHit: ActionHandler = ({ actor, dir }) => {
  if (actor.type === PLAYER) actor.changestate(PLAYER_STATE.BIG_HIT, dir, { endEvent: END_EVENT.GUARD });
  else actor.changestate(MONSTER_STATE.ATTACK, dir, { endEvent: END_EVENT.STAND });
};

/** Returns a handler for blows with a skill. They play the skill's effect on the cell ahead. */
export const applySkillHit =
  ({ effect, magicId }: { effect: number; magicId: number }): ActionHandler =>
  ({ actor, dir, levelOrTarget: level }) => {
    const cellAhead = getMovePoint(actor.grid, dir, 1);
    skillEffects.playself(effect, magicId, actor, cellAhead, actor.id, level);
  };

/** Effect numbers that depend on the caster's job: those of a warrior, a wizard and a Taoist. */
const EFFECTS_BY_JOB = new Map<number, readonly (number | undefined)[]>([
  [61, [611, undefined, 61]],
  [62, [621, 62, undefined]],
  [64, [undefined, 641, 64]],
]);

/** Number of the effect that shows a spell. Some spells look different for each job; undefined if his has none. */
export function effectForJob(caster: ObjectRole, effect: number): number | undefined {
  const effectsByJob = EFFECTS_BY_JOB.get(effect);
  if (!effectsByJob) return effect;
  const job = caster.getJob();
  return job === null ? undefined : effectsByJob[job];
}

/** The actor casts a spell. */
export const applySpell: ActionHandler = ({ actor, record, levelOrTarget: level }) => {
  const { series: usualEffect, magicid: magicId = 0 } = record;
  const effect = effectForJob(actor, usualEffect);
  // The later message about the spell's hit contains the effect, but not the magic id.
  actor.currMagicId = magicId;
  if (effect !== undefined) skillEffects.playself(effect, magicId, actor, cellOfRecord(record), actor.id, level);
};
