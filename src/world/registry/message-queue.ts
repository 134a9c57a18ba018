import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { type ActorBody, hasLook } from '../../defs/provisional/bodies';
import type { Message } from '../../net/message';
import { readDirection } from '../../net/words';
import { STATE_STAND } from '../actors/actor-fields';
import { frameWaits } from '../actors/frame-waits';
import type { ObjectRole } from '../actors/object-role';
import { findobject, object_list } from './object-list';

/** Messages that contain the cell to which the actor moves. */
const STEP_IDENTS = new Set<number>([SM.RUN, SM.HORSERUN, SM.WALK, SM.RUSH, SM.HIT100, SM.RUSHKUNG, SM.BACKSTEP]);
/** Movement, attack and spell messages, which an actor handles one after another. */
const QUEUED_IDENTS = new Set<number>([
  ...STEP_IDENTS,
  SM.POWERHIT,
  SM.LONGHIT,
  SM.WIDEHIT,
  SM.FIREHIT,
  SM.HIT66,
  SM.TWNHIT,
  SM.SWORDHIT,
  SM.HEAVYHIT,
  SM.BIGHIT,
  SM.HIT,
  SM.HIT_2,
  SM.HIT_3,
  SM.HIT_4,
  SM.HIT_5,
  SM.HIT60,
  SM.HIT61,
  SM.HIT62,
  SM.CRSHIT,
  SM.HIT43,
  SM.HIT101,
  SM.HIT102,
  SM.HIT103,
  SM.FLYAXE,
  SM.SPELL,
  SM.MAGICFIRE,
]);

/** Longest queue of another player or a monster. It only gets that long while the page is hidden. */
const MAX_QUEUE_LENGTH = 100;

/** The last step in an actor's queue. */
const findLastStep = ({ msg_list }: ObjectRole) => msg_list.findLast(({ ident }) => STEP_IDENTS.has(ident));

/** Called when a hidden page is shown again: drops the queues of other actors and places them where their steps led. */
export function skipQueuedActions() {
  for (const actor of object_list) {
    if (actor.isMe) continue;
    const lastStep = findLastStep(actor);
    actor.msg_list.length = 0;
    actor.super_time = false;
    if (!lastStep || actor.is_die) continue;
    const { param: x, tag: y, series } = lastStep;
    actor.changestate(STATE_STAND, readDirection(series), { loop: true });
    actor.placeOnCell({ x, y });
  }
}

/** Gives the steps in an actor's queue his new look or name: they were sent before these changed. */
export function updateQueuedSteps({ msg_list }: ObjectRole, { look, name }: Partial<ActorBody>) {
  for (const message of msg_list as Message<ActorBody>[]) {
    if (!STEP_IDENTS.has(message.ident) || !hasLook(message)) continue;
    if (look) message.body.look = look;
    // Not every server repeats the name in a message about a new look.
    if (name) message.body.name = name;
  }
}

/** Queues a message at its actor. Returns false for messages that are handled at once, such as those of NPCs. */
export function queueForActor(message: Message): boolean {
  if (!QUEUED_IDENTS.has(message.ident)) return false;
  const actor = findobject(message.record);
  // An actor without frames never finishes an action, so his queue would not be read.
  if (!actor || actor.type === OBJECT_Type.NPC || actor.obj_frames.length === 0) return false;
  // On a page that is hidden for hours the queue would keep growing, although only the last step will count.
  if (actor.msg_list.length >= MAX_QUEUE_LENGTH && !actor.isMe) {
    const lastStep = findLastStep(actor);
    actor.msg_list = lastStep ? [lastStep] : [];
  }
  actor.msg_list.push(message);
  frameWaits.checkInNextTick(actor);
  return true;
}
