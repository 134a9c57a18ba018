import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { ActorRecord } from '../actors/actor-record';
import { frameWaits } from '../actors/frame-waits';
import { ObjectRole } from '../actors/object-role';
import type { Cell } from '../map/directions';

/** Whether a field contains a cell. The outermost cells, such as (0, 0), can't be entered. */
const isSetCell = ({ x, y }: Cell) => x !== 0 && y !== 0;

/** Called when another actor takes a step. If he is the player whom the own actor attacks, he may have to be chased. */
export function targetMoveHandle(record: ActorRecord, actor: ObjectRole) {
  const { own } = ObjectRole;
  if (!own || actor.type !== OBJECT_Type.PLAYER) return;
  const { attackerID: targetId } = Config;
  if (targetId === actor.id) {
    const { param: x, tag: y } = record;
    const distance = Math.floor(Math.hypot(own.grid.x - x, own.grid.y - y));
    const isInReach = distance < 2;
    Config.disAfterTargetMoved = isInReach ? 0 : distance;
    if (isInReach || !isSetCell(own.target_pos)) return;
    // The own actor runs after him, and plans a new path for that.
    own.is_moveing = true;
    Config.chaseing = true;
    Config.firstUpdatePath = true;
  } else if (targetId === 0) {
    // The own actor attacks nobody, so nobody is chased: the other player just takes his step.
    Config.otherPlayerCatch = true;
    if (isSetCell(actor.target_pos)) actor.is_moveing = true;
    frameWaits.checkInNextTick(actor);
  }
}
