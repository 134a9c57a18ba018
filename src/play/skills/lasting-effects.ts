import { Animationmodule } from '../../res/animation/animation-module';
import { skillTable } from '../../res/rules/skill-table';
import { getMapLayerNode } from '../../res/scene-nodes';
import type { ObjectRole } from '../../world/actors/object-role';
import type { Cell } from '../../world/map/directions';
import { pointOf } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { type Frames, show } from './effects';

const TIME = 80;
const STRONG = 3;

/** Kinds of fire with pictures of their own. */
const FIRES = new Map<number, Frames>([
  [115, { path: 'data/magic7-16/', start: 90, count: 8 }],
  [116, { path: 'data/magic7-16/', start: 100, count: 8 }],
  [117, { path: 'data/magic7-16/', start: 110, count: 8 }],
]);

/** Something burns on the ground until `Animationmodule.removeAniname` puts it out by the event's id. */
export function firewall(event: number, effect: number, kind: number, cell: Cell) {
  const row = skillTable.getskilldata(effect);
  const root = getMapLayerNode(1);
  if (!row?.fl_name || !root || Animationmodule.hasAni(root, `${event}`)) return;
  const frames = FIRES.get(kind) ?? { path: row.fl_name, start: row.gethit_start, count: row.gethit_frame };
  const ani = show(root, frames, { loop: true, time: TIME, position: pointOf(cell) });
  if (ani) ani.name = `${event}`;
}

const SHIELD = 29;
const TAOIST_SHIELD = 58;
const shieldName = (id: number) => `eqsecure${id}`;
const secondName = (id: number) => `eqsecure2${id}`;

/** A magic shield stands around an actor. */
export function EQsecure(effect: number, actor: ObjectRole, magic: number) {
  const row = skillTable.getskilldata(effect, magic);
  if (!row || Animationmodule.hasAni(actor.node, shieldName(actor.id))) return;
  const frames = { path: row.fl_name, start: row.fly_start, count: row.fly_frame };
  const shield = show(actor.node, frames, { loop: true, time: TIME });
  if (!shield) return;
  shield.name = shieldName(actor.id);
  if (magic === TAOIST_SHIELD) shield.type = TAOIST_SHIELD;
  if ((actor.humLook?.btMagBubbleLevel ?? 0) <= STRONG) return;
  const second = show(actor.node, { path: 'data/magic6/', start: 720, count: 3 }, { loop: true, time: TIME });
  if (second) second.name = secondName(actor.id);
}

export function closeEQsecure(id: number) {
  Animationmodule.removeAniname(shieldName(id));
  Animationmodule.removeAniname(secondName(id));
}

/** The shield takes a blow. */
export function playEQsecurestruck(actor: ObjectRole) {
  const shield = Animationmodule.getAni(actor.node, shieldName(actor.id));
  if (!shield) return;
  const isTaoist = shield.type === TAOIST_SHIELD;
  const row = skillTable.getskilldata(SHIELD, isTaoist ? TAOIST_SHIELD : undefined);
  if (row) show(actor.node, { path: row.fl_name, start: isTaoist ? 723 : 3900, count: 3 }, { time: TIME });
}

/** Shows an actor's shield by the id of its spell, or removes it for null. */
export function showMagicShield(id: number, magic: number | null) {
  const actor = findobject(id);
  if (magic === null) closeEQsecure(id);
  else if (actor) EQsecure(SHIELD, actor, magic);
}
