import { EFFECT, MAGIC_ID, MAX_BASIC_LEVEL } from '../../defs/skill-numbers';
import { Animationmodule } from '../../res/animation/animation-module';
import { skillTable } from '../../res/rules/skill-table';
import { getMapLayerNode } from '../../res/scene-nodes';
import type { ObjectRole } from '../../world/actors/object-role';
import type { Cell } from '../../world/map/directions';
import { cellToPixels } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { type FrameRange, playFrames } from './effects';

const FRAME_MS = 80;
/** Number of the map layer under the actors. */
const GROUND_LAYER = 1;

/** Pictures of some kinds of fire. All others have those of the skill. */
const FIRE_FRAMES_BY_KIND = new Map<number, FrameRange>([
  [115, { path: 'data/magic7-16/', start: 90, count: 8 }],
  [116, { path: 'data/magic7-16/', start: 100, count: 8 }],
  [117, { path: 'data/magic7-16/', start: 110, count: 8 }],
]);

/**
 * Shows a fire, or another effect of a skill that stays on the ground. Its animation has the event's id as name, by which
 * `Animationmodule.removeAniname` ends it. Some kinds of fire have pictures of their own.
 */
export function firewall(eventId: number, effect: number, kind: number, cell: Cell) {
  const row = skillTable.getskilldata(effect);
  const root = getMapLayerNode(GROUND_LAYER);
  if (!row?.fl_name || !root || Animationmodule.hasAni(root, `${eventId}`)) return;
  const frames = FIRE_FRAMES_BY_KIND.get(kind) ?? {
    path: row.fl_name,
    start: row.gethit_start,
    count: row.gethit_frame,
  };
  const ani = playFrames(root, frames, { loop: true, time: FRAME_MS, position: cellToPixels(cell) });
  if (ani) ani.name = `${eventId}`;
}

/** Pictures of the second shield around players whose shield has a high level. */
const SECOND_SHIELD_FRAMES: FrameRange = { path: 'data/magic6/', start: 720, count: 3 };
/** First picture of a shield that takes a blow. */
const STRUCK_START = 3900;
const STRUCK_START_TAOIST = 723;

/** Name of the animation of an actor's magic shield. */
export const shieldAniName = (id: number) => `eqsecure${id}`;
const secondShieldAniName = (id: number) => `eqsecure2${id}`;

/** Shows a magic shield around an actor until `closeEQsecure` removes it. */
export function EQsecure(effect: number, actor: ObjectRole, magicId: number) {
  const row = skillTable.getskilldata(effect, magicId);
  if (!row || Animationmodule.hasAni(actor.node, shieldAniName(actor.id))) return;
  const frames = { path: row.fl_name, start: row.fly_start, count: row.fly_frame };
  const shield = playFrames(actor.node, frames, { loop: true, time: FRAME_MS });
  if (!shield) return;
  shield.name = shieldAniName(actor.id);
  // Read when the shield takes a blow: the Taoist's then has other pictures.
  if (magicId === MAGIC_ID.TAOIST_SHIELD) shield.type = MAGIC_ID.TAOIST_SHIELD;
  const shieldLevel = actor.playerLook?.btMagBubbleLevel ?? 0;
  if (shieldLevel <= MAX_BASIC_LEVEL) return;
  const secondShield = playFrames(actor.node, SECOND_SHIELD_FRAMES, { loop: true, time: FRAME_MS });
  if (secondShield) secondShield.name = secondShieldAniName(actor.id);
}

/** Removes the magic shield around an actor, and the second one that a high level adds. */
export function closeEQsecure(id: number) {
  Animationmodule.removeAniname(shieldAniName(id));
  Animationmodule.removeAniname(secondShieldAniName(id));
}

/** Shows that the magic shield of an actor takes a blow. */
export function playEQsecurestruck(actor: ObjectRole) {
  const shield = Animationmodule.getAni(actor.node, shieldAniName(actor.id));
  if (!shield) return;
  const isTaoist = shield.type === MAGIC_ID.TAOIST_SHIELD;
  const row = skillTable.getskilldata(EFFECT.SHIELD, isTaoist ? MAGIC_ID.TAOIST_SHIELD : undefined);
  const start = isTaoist ? STRUCK_START_TAOIST : STRUCK_START;
  if (row) playFrames(actor.node, { path: row.fl_name, start, count: 3 }, { time: FRAME_MS });
}

/** Shows the magic shield of an actor. If `magicId` is null, removes it. */
export function showMagicShield(id: number, magicId: number | null) {
  const actor = findobject(id);
  if (magicId === null) closeEQsecure(id);
  else if (actor) EQsecure(EFFECT.SHIELD, actor, magicId);
}
