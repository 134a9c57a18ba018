import type { TClientDiySkillBaseEffect } from '../../defs/records/diy-skill';
import { type CustomSkillEntry, customSkills, packFolder } from '../../res/rules/custom-skills';
import { PLAYER_ACTION } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import type { CustomCast } from '../../world/actors/skill-effects';
import { type Cell, getAngle, getorientation, getorientation16 } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { castDirection, playGesture } from './caster-effects';
import { effectPlans, type Frames, groupOf, show, showOnGround } from './effects';

/** Milliseconds for which each picture is shown. */
const TIME = 100;
/** Value of `usesActionType`: the caster strikes. With 0 he doesn't move, with others he casts. */
const BLOW = 2;

/** Values of `btDirType`: a layer has a group of pictures for each of 16 or 8 directions. */
const SIXTEEN = 1;
const EIGHT = 2;

type Layer = TClientDiySkillBaseEffect;

function framesOf({ btFileIndex, dwStartIndex: start, btCount: count, btSkip }: Layer, dir: number): Frames | null {
  const path = packFolder(btFileIndex);
  return path === null ? null : groupOf({ path, start, count }, btSkip, dir);
}

/** Shows a custom skill at its caster. */
export function playCustomSkillForTarget(entry: CustomSkillEntry, actor: ObjectRole | null, cell: Cell) {
  if (!actor) return;
  const dir = castDirection(actor, cell);
  const { usesActionType, effect } = entry;
  const gesture = usesActionType === BLOW ? PLAYER_ACTION.HIT : PLAYER_ACTION.SPELL;
  if (usesActionType !== 0) playGesture(actor, gesture, dir);
  for (const layer of [effect.Action.Base, effect.Action.Add]) {
    const frames = framesOf(layer, layer.btDirType === 0 ? 0 : dir);
    if (frames) show(actor.node, frames, { time: TIME });
  }
}

export function applyCustomSkillForOther({ record, magicid, newlv, param: x, tag: y }: CustomCast) {
  const actor = findobject(record);
  const entry = customSkills.findCustomSkill(magicid, newlv);
  if (!actor || !entry) return;
  actor.currMagicId = magicid;
  playCustomSkillForTarget(entry, actor, { x, y });
}

/** Values of `type`: the skill flies to its target, or appears on the ground. With others it appears at the caster. */
const FLIES = 0;
const ON_GROUND = 1;
const LAST_TYPE = 3;

/** Shows the flight of a custom skill and its explosion. */
export function playCustomSkillMagicfire(
  caster: ObjectRole,
  magic: number,
  { tx, ty, lv, targetid }: { tx: number; ty: number; lv: number; targetid: number },
) {
  const entry = customSkills.findCustomSkill(magic, lv);
  if (!entry || entry.type > LAST_TYPE) return;
  const { type, boFiyFried, effect } = entry;
  const cell = { x: tx, y: ty };
  const eight = getorientation(caster.grid, cell) ?? caster.cur_dir ?? 0;
  const sixteen = getorientation16(getAngle(caster.grid, cell));
  const dirs = new Map([
    [SIXTEEN, sixteen],
    [EIGHT, eight],
  ]);
  // In `Exp.Base` of skills that don't fly, the two values of `btDirType` have each other's meaning.
  const swapped = new Map([
    [SIXTEEN, eight],
    [EIGHT, sixteen],
  ]);
  const pictures = (layer: Layer, way = dirs) => framesOf(layer, way.get(layer.btDirType) ?? 0);

  const breakOut = () => {
    const layers = [pictures(effect.Exp.Base, type === FLIES ? dirs : swapped), pictures(effect.Exp.Add)];
    for (const frames of layers) {
      if (!frames) continue;
      if (type === FLIES || type === ON_GROUND) showOnGround(cell, frames, { time: TIME });
      else show(caster.node, frames, { time: TIME });
    }
  };
  if (type !== FLIES) return breakOut();
  const flight = pictures(effect.Fly.Base) ?? { path: '', start: 0, count: 0 };
  effectPlans().fly({
    from: caster.grid,
    to: cell,
    frames: flight,
    manner: { time: TIME },
    onArrival: () => {
      if (targetid !== 0 || boFiyFried) breakOut();
    },
  });
}
