import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { MONSTER_ACTION, PLAYER_ACTION } from '../actors/actor-fields';
import type { ObjectRole } from '../actors/object-role';
import { skillEffects } from '../actors/skill-effects';
import { CUSTOM_RACE } from '../looks/monster-models';
import { getMovePoint } from '../map/grid';
import { type Action, type ActionDetails, cellOf, placeActor, playCry, ROW, SINKING_RACE, setRow } from './action';
import { attackeffect } from './monster-effects';
import { CRY } from './monster-sounds';

const { PLAYER } = OBJECT_Type;

export const SPECIAL_HITS: readonly number[] = [SM.HIT, SM.HIT_2, SM.HIT_3, SM.HIT_4, SM.HIT_5];

function specialHit({ actor, record, look, number }: ActionDetails) {
  const index = SPECIAL_HITS.indexOf(record.ident);
  if (index < 0 || look?.wRaceImg !== CUSTOM_RACE) return;
  setRow(actor, ROW.firstHit + index);
  if (number !== undefined) skillEffects.diyMonSpecilHit(actor, index, number);
}

export const hit: Action = (details) => {
  const { actor, dir, look } = details;
  specialHit(details);
  playCry(details, CRY.attack);
  placeActor(details);
  if (actor.type === PLAYER) return actor.changestate(PLAYER_ACTION.HIT, dir, { endEvent: 'play_over_test' });
  if (look?.wRaceImg === SINKING_RACE) actor.changestate(MONSTER_ACTION.CRITICAL, 0);
  else actor.changestate(MONSTER_ACTION.ATTACK, dir);
  if (look) attackeffect(actor, dir, look);
};

export const bigHit: Action = ({ actor, dir }) => {
  if (actor.type === PLAYER) actor.changestate(PLAYER_ACTION.BIG_HIT, dir, { endEvent: 'play_over_test' });
  else actor.changestate(MONSTER_ACTION.ATTACK, dir, { endEvent: 'play_by_stand' });
};

/** Attack that plays a skill effect on the cell ahead. */
export const skillHit =
  (effect: number, magic: number): Action =>
  ({ actor, dir, number }) =>
    skillEffects.playself(effect, magic, actor, getMovePoint(actor.grid, dir, 1), actor.id, number);

/** Effect numbers that depend on the caster's job. */
const BY_JOB = new Map<number, readonly (number | undefined)[]>([
  [61, [611, undefined, 61]],
  [62, [621, 62, undefined]],
  [64, [undefined, 641, 64]],
]);

/** Effect number of a spell for this caster; undefined when his job has none. */
export function effectOf(caster: ObjectRole, effect: number): number | undefined {
  const byJob = BY_JOB.get(effect);
  return byJob ? byJob[caster.getJob() ?? -1] : effect;
}

export const spell: Action = ({ actor, record, number }) => {
  const effect = effectOf(actor, record.series);
  const magic = record.magicid ?? 0;
  // The later message about the spell's hit contains the effect, but not the magic id.
  actor.currMagicId = magic;
  if (effect !== undefined) skillEffects.playself(effect, magic, actor, cellOf(record), actor.id, number);
};
