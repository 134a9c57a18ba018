import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { SKILL_MODE } from '../../defs/skill-numbers';
import { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { type Cell, distance, getorientation, isSameCell } from '../../world/map/directions';
import { getMovePoint } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { useskill } from '../fight/casting';
import { Movemodule } from '../move-module';
import { CELL_BLOCKED } from '../player';
import { Skillmodule } from '../skills/skill-module';
import { judgeMagicMp } from '../spell-cost';

const HEALING_SKILLS = ['治愈术', '群体治疗术'];
/** If the first and last of this many walks follow the same path, the next one leads past the target. */
const MAX_RECENT_PATHS = 3;
const DETOUR_CELLS = 4;

/** Paths of the last walks to targets that no missile could reach, the latest last. */
const recentPaths: Cell[][] = [];

/** Finds a learned skill by its name. */
export const hasskill = (name: string | undefined): TClientMagic | null =>
  (name && Config.g_UserMagicList.find(({ Def }) => Def.sMagicName === name)) || null;

/** Finds a learned skill by its name, if the player can use it on the locked target now. */
export function hastriggerskill(actor: ObjectRole | null, name: string | undefined) {
  const magic = hasskill(name);
  if (!magic || !judgeMagicMp(magic, actor)) return null;
  // Without a target, or on one that the server has frozen, only healing works.
  const isTargetFree = findobject(Config.lockingID)?.ddl_state === 0;
  return isTargetFree || HEALING_SKILLS.includes(magic.Def.sMagicName) ? magic : null;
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
    if (AStart.cur_matx?.[cell.y]?.[cell.x] === CELL_BLOCKED) return false;
  }
  return true;
}

/** Whether the player walks back and forth: two walks have followed the same path, with another one in between. */
function isPathJammed() {
  const [firstPath, , thirdPath] = recentPaths;
  if (!firstPath || !thirdPath || firstPath.length !== thirdPath.length) return false;
  return firstPath.every((cell, index) => isSameCell(cell, thirdPath[index] ?? { x: -1, y: -1 }));
}

/** Walks to a target that no missile can reach. If this has led nowhere, the walk leads past the target. */
function walkToTarget(own: ObjectRole, { x, y }: Cell) {
  Movemodule.startmove(own.grid, isPathJammed() ? { x: x + DETOUR_CELLS, y } : { x, y });
  recentPaths.push([...Movemodule.move_list]);
  if (recentPaths.length > MAX_RECENT_PATHS) recentPaths.shift();
}

/** Casts a skill. During automatic hunting, the player first walks to where a missile can reach the target. */
export function setSkill(magic: TClientMagic | null, cell: Cell | null = null) {
  const { own } = ObjectRole;
  if (!magic || !own) return;
  const { btEffect: effect, wMagicId: magicId } = magic.Def;
  const row = Skillmodule.getskilldata(effect, magicId);
  const target = findobject(Config.lockingID);
  const isMissile = row?.mode === SKILL_MODE.SINGLE_TARGET && row.fly_frame !== 0;
  if (isMissile && Config.autohookstate && target && !checkFly()) return walkToTarget(own, target.grid);
  Movemodule.stopmove();
  // The target is in reach now. How the player came there no longer matters.
  recentPaths.length = 0;
  Object.assign(Config, { activate_skilluse: effect, activate_skilltype: magicId, activate_skillpos: cell });
  useskill(effect, magicId, cell, magic.Level);
}
