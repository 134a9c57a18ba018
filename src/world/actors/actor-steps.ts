import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import type { Node } from '../../engine/tree/node';
import { playMusicFormat } from '../../res/sound/sounds';
import { type Cell, isSameCell, reverse8dis } from '../map/directions';
import { moveshift, movestep } from '../map/grid';
import { type ActorFields, MONSTER_STATE, PLAYER_STATE, STATE_WALK } from './actor-fields';
import { ownPlay } from './own-play';

const { MONSTER, PLAYER } = OBJECT_Type;

/** Part of the actor that a step reads and moves. */
interface Walker extends ActorFields {
  readonly node: Node;
  readonly isMe: boolean;
  readonly rides: boolean;
  readonly obj_frames: readonly string[];
  placeOnCell(cell: Cell): void;
}

/** Whether an action moves the actor to another cell. */
export function isStepAction(type: number, state: number) {
  if (type === MONSTER) return state === STATE_WALK || state === MONSTER_STATE.LEAP;
  return type === PLAYER && (state === STATE_WALK || state === PLAYER_STATE.RUN || state === PLAYER_STATE.CHARGE);
}

/** Number of cells that one step of the current action covers. */
export function cellsPerStep({ type, cur_state: state, rides }: Walker) {
  if (type === MONSTER) return state === MONSTER_STATE.LEAP ? 2 : 1;
  if (type !== PLAYER) return 0;
  if (state === STATE_WALK || state === PLAYER_STATE.CHARGE || state === PLAYER_STATE.SLIDE) return 1;
  if (state !== PLAYER_STATE.RUN) return 0;
  return rides ? 3 : 2;
}

/**
 * Moves the actor to where the next frame of its step shows it, or ends the step at once. The caller counts the frames
 * afterwards.
 */
export function advanceStep(actor: Walker, endNow: boolean) {
  const frameCount = actor.obj_frames.length;
  const cells = cellsPerStep(actor);
  if (cells === 0) return;
  if (actor.cur_frame_index >= frameCount && !endNow) return;
  if (actor.isMe) playStepSound(actor.cur_frame_index, cells);
  let dir = actor.cur_dir ?? 0;
  if (actor.is_backstep) {
    dir = reverse8dis(dir) ?? dir;
    // Every second frame is left out, since a push-back is twice as fast.
    actor.cur_frame_index += 1;
  }
  const nextFrame = actor.cur_frame_index + 1;
  // A monster that rises from the ground plays its walk, but stays on its cell.
  const leavesCell = !isSameCell(actor.grid, actor.target_pos);
  if (!Config.GlobalCfglist.smooth && frameCount > 0 && leavesCell) {
    const shift = moveshift(dir, cells, nextFrame, frameCount);
    // 0 stands for an axis along which the actor does not move.
    const { x, y } = movestep(dir, actor.grid, shift, cells);
    actor.node.setPosition(x || actor.node.x, y ? -y : actor.node.y);
  }
  if (endNow || nextFrame > frameCount - 1) endStep(actor);
}

/** Ends an unfinished step at once: the actor then stands on its goal. */
export function interruptStep(actor: Walker) {
  // An actor can die on the cell that he is just leaving. His picture, already on its way, is put back there.
  if (isSameCell(actor.grid, actor.target_pos)) actor.placeOnCell(actor.grid);
  else endStep(actor, { isInterrupted: true });
}

/** Places the actor on the goal of its step and resets the fields that belong to the step. */
function endStep(actor: Walker, { isInterrupted } = { isInterrupted: false }) {
  actor.play_count = 0;
  actor.trans_count = 0;
  actor.action_over = true;
  actor.is_backstep = false;
  actor.is_springback = false;
  // While the joystick is held, the next step follows at once.
  actor.is_moveing = actor.isMe && Config.use_move_start;
  actor.placeOnCell(actor.target_pos);
  if (!actor.isMe) return;
  ownPlay.onStepEnd(actor.grid, isInterrupted);
  EventMgr.raiseEvent('UPDATEPOS');
}

/** The names of the sounds are swapped: a run of two cells plays those called "walk". */
const STEP_SOUNDS = {
  run: { 1: Config.S_ROLE_WALK, 4: Config.S_ROLE_WALK2 },
  other: { 1: Config.S_ROLE_RUN, 4: Config.S_ROLE_RUN2 },
};

/** Plays a sound at the second and the fifth frame, when a foot comes down. */
function playStepSound(frame: number, cells: number) {
  const sounds = cells === 2 ? STEP_SOUNDS.run : STEP_SOUNDS.other;
  if (frame === 1 || frame === 4) playMusicFormat(sounds[frame]);
}
