import type { TClientDiySkillBaseEffect } from '../../defs/records/diy-skill';
import { type CustomSkillEntry, customSkills, packFolder } from '../../res/rules/custom-skills';
import { PLAYER_STATE } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import type { CustomCast } from '../../world/actors/skill-effects';
import { type Cell, getAngle, getorientation, getorientation16 } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { castDirection, playGesture } from './caster-effects';
import { delayedEffects, type FrameRange, framesOfDirection, playFrames, playFramesOnGround } from './effects';

const FRAME_MS = 100;
/** Values of `usesActionType`: the caster doesn't move, or he strikes. With others, he casts. */
const ACTION_NONE = 0;
const ACTION_BLOW = 2;

/** Values of `btDirType`: a layer has one group of pictures, or one for each of 16 or 8 directions. */
const DIRS_NONE = 0;
const DIRS_16 = 1;
const DIRS_8 = 2;

type Layer = TClientDiySkillBaseEffect;

/** The pictures of one layer of a custom skill, for a direction. Null if the server has no such pack. */
function layerFrames(
  { btFileIndex, dwStartIndex: start, btCount: count, btSkip }: Layer,
  dir: number,
): FrameRange | null {
  const path = packFolder(btFileIndex);
  return path === null ? null : framesOfDirection({ path, start, count }, btSkip, dir);
}

/** Shows the caster's part of a custom skill: his gesture and the pictures around him. */
export function playCustomSkillForTarget(entry: CustomSkillEntry, actor: ObjectRole | null, cell: Cell) {
  if (!actor) return;
  const dir = castDirection(actor, cell);
  const { usesActionType, effect } = entry;
  const gesture = usesActionType === ACTION_BLOW ? PLAYER_STATE.HIT : PLAYER_STATE.SPELL;
  if (usesActionType !== ACTION_NONE) playGesture(actor, gesture, dir);
  for (const layer of [effect.Action.Base, effect.Action.Add]) {
    const frames = layerFrames(layer, layer.btDirType === DIRS_NONE ? 0 : dir);
    if (frames) playFrames(actor.node, frames, { time: FRAME_MS });
  }
}

/** Shows the caster's part of a custom skill that another actor casts. */
export function applyCustomSkillForOther(cast: CustomCast) {
  const { record: casterId, magicid: magicId, newlv: level, param: x, tag: y } = cast;
  const actor = findobject(casterId);
  const entry = customSkills.findCustomSkill(magicId, level);
  if (!actor || !entry) return;
  // The later message about the strike doesn't name the skill.
  actor.currMagicId = magicId;
  // Despite its name, it shows what happens at the caster.
  playCustomSkillForTarget(entry, actor, { x, y });
}

/** Values of `type`: the skill flies to its target, or appears on the ground. With others, it appears at the caster. */
const TYPE_FLYING = 0;
const TYPE_ON_GROUND = 1;
const MAX_TYPE = 3;

/** Shows the flight of a custom skill and its explosion. */
export function playCustomSkillMagicfire(
  caster: ObjectRole,
  magicId: number,
  { tx, ty, lv, targetid }: { tx: number; ty: number; lv: number; targetid: number },
) {
  const entry = customSkills.findCustomSkill(magicId, lv);
  if (!entry || entry.type > MAX_TYPE) return;
  const { type, boFiyFried, effect } = entry;
  const cell = { x: tx, y: ty };
  const dirOf8 = getorientation(caster.grid, cell) ?? caster.cur_dir ?? 0;
  const dirOf16 = getorientation16(getAngle(caster.grid, cell));
  const dirByType = new Map([
    [DIRS_16, dirOf16],
    [DIRS_8, dirOf8],
  ]);
  // In `Exp.Base` of skills that don't fly, the two values of `btDirType` have each other's meaning.
  const swappedDirByType = new Map([
    [DIRS_16, dirOf8],
    [DIRS_8, dirOf16],
  ]);
  const framesOf = (layer: Layer, dirs = dirByType) => layerFrames(layer, dirs.get(layer.btDirType) ?? 0);

  const explode = () => {
    const layers = [
      framesOf(effect.Exp.Base, type === TYPE_FLYING ? dirByType : swappedDirByType),
      framesOf(effect.Exp.Add),
    ];
    for (const frames of layers) {
      if (!frames) continue;
      if (type === TYPE_FLYING || type === TYPE_ON_GROUND) playFramesOnGround(cell, frames, { time: FRAME_MS });
      else playFrames(caster.node, frames, { time: FRAME_MS });
    }
  };
  if (type !== TYPE_FLYING) return explode();
  const flightFrames = framesOf(effect.Fly.Base) ?? { path: '', start: 0, count: 0 };
  delayedEffects().playFlight({
    from: caster.grid,
    to: cell,
    frames: flightFrames,
    options: { time: FRAME_MS },
    onArrival: () => {
      if (targetid !== 0 || boFiyFried) explode();
    },
  });
}
