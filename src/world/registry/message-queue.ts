import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { Message } from '../../net/message';
import { findobject } from './object-list';

/** What actors do one thing after another. */
const QUEUED = new Set<number>([
  ...[SM.RUN, SM.HORSERUN, SM.WALK, SM.RUSH, SM.HIT100, SM.RUSHKUNG, SM.BACKSTEP],
  ...[SM.POWERHIT, SM.LONGHIT, SM.WIDEHIT, SM.FIREHIT, SM.HIT66, SM.TWNHIT, SM.SWORDHIT, SM.HEAVYHIT, SM.BIGHIT],
  ...[SM.HIT, SM.HIT_2, SM.HIT_3, SM.HIT_4, SM.HIT_5, SM.HIT60, SM.HIT61, SM.HIT62, SM.CRSHIT, SM.HIT43],
  ...[SM.HIT101, SM.HIT102, SM.HIT103, SM.FLYAXE, SM.SPELL, SM.MAGICFIRE],
]);

/** Puts a message into the queue of the actor that it is about, and tells so. NPCs act at once. */
export function queueForActor(message: Message): boolean {
  if (!QUEUED.has(message.ident)) return false;
  const actor = findobject(message.record);
  // Without frames nothing is ever over: nobody would look into the queue.
  if (!actor || actor.type === OBJECT_Type.NPC || actor.obj_frames.length === 0) return false;
  actor.msg_list.push(message);
  return true;
}
