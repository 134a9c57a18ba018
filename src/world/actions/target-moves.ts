import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { ActorRecord } from '../actors/actor-record';
import { frameWaits } from '../actors/frame-waits';
import { ObjectRole } from '../actors/object-role';
import type { Cell } from '../map/directions';

const isSetCell = ({ x, y }: Cell) => x !== 0 && y !== 0;

/** Called when another actor takes a step. Starts a chase when the attacked player moves away. */
export function targetMoveHandle(record: ActorRecord, actor: ObjectRole) {
  const { own } = ObjectRole;
  if (!own || actor.type !== OBJECT_Type.PLAYER) return;
  const { attackerID: targetId } = Config;
  if (targetId === actor.id) {
    const { param: x, tag: y } = record;
    const distance = Math.floor(Math.hypot(own.grid.x - x, own.grid.y - y));
    Config.disAfterTargetMoved = distance < 2 ? 0 : distance;
    if (distance < 2 || !isSetCell(own.target_pos)) return;
    own.is_moveing = true;
    Config.chaseing = true;
    Config.firstUpdatePath = true;
  } else if (targetId === 0) {
    Config.otherPlayerCatch = true;
    if (isSetCell(actor.target_pos)) actor.is_moveing = true;
    frameWaits.endWait(actor);
  }
}
