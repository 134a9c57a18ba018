import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { type Cell, distance, getorientation, isSameCell } from '../../world/map/directions';
import { getMovePoint } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { useskill } from '../fight/casting';
import { Movemodule } from '../move-module';
import { Skillmodule } from '../skills/skill-module';
import { judgeMagicMp } from '../spell-cost';

const HEALS = ['治愈术', '群体治疗术'];
const WALL = 1;
/** If the first and last of this many walks follow the same path, the next one leads past the target. */
const WALKS_KEPT = 3;
const DETOUR = 4;

/** Walks to targets that no missile could reach, the latest last. */
const walks: Cell[][] = [];

export const hasskill = (name: string | undefined): TClientMagic | null =>
  (name && Config.g_UserMagicList.find(({ Def }) => Def.sMagicName === name)) || null;

/** A learned skill by its name, if the player can use it on the locked target now. */
export function hastriggerskill(actor: ObjectRole | null, name: string | undefined) {
  const magic = hasskill(name);
  if (!magic || !judgeMagicMp(magic, actor)) return null;
  const isTargetFree = findobject(Config.lockingID)?.ddl_state === 0;
  return isTargetFree || HEALS.includes(magic.Def.sMagicName) ? magic : null;
}

/** Whether no wall stands between the player and the locked target. */
export function checkFly() {
  const { own } = ObjectRole;
  const target = findobject(Config.lockingID);
  if (!own || !target) return false;
  let cell: Cell = own.grid;
  while (distance(cell, own.grid) < distance(target.grid, own.grid)) {
    const dir = getorientation(cell, target.grid);
    if (dir === undefined) return true;
    cell = getMovePoint(cell, dir, 1);
    if (AStart.cur_matx?.[cell.y]?.[cell.x] === WALL) return false;
  }
  return true;
}

function isPathJammed() {
  const [first, , third] = walks;
  if (!first || !third || first.length !== third.length) return false;
  return first.every((cell, index) => isSameCell(cell, third[index] ?? { x: -1, y: -1 }));
}

function walkToTarget(own: ObjectRole, { x, y }: Cell) {
  Movemodule.startmove(own.grid, isPathJammed() ? { x: x + DETOUR, y } : { x, y });
  walks.push([...Movemodule.move_list]);
  if (walks.length > WALKS_KEPT) walks.shift();
}

/** Casts a skill. During automatic hunting, the player first walks to where a missile can reach the target. */
export function setSkill(magic: TClientMagic | null, cell: Cell | null = null) {
  const { own } = ObjectRole;
  if (!magic || !own) return;
  const { btEffect: effect, wMagicId: id } = magic.Def;
  const row = Skillmodule.getskilldata(effect, id);
  const target = findobject(Config.lockingID);
  const flies = row?.mode === 0 && row.fly_frame !== 0;
  if (flies && Config.autohookstate && target && !checkFly()) return walkToTarget(own, target.grid);
  Movemodule.stopmove();
  walks.length = 0;
  Object.assign(Config, { activate_skilluse: effect, activate_skilltype: id, activate_skillpos: cell });
  useskill(effect, id, cell, magic.Level);
}
