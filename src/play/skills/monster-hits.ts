import { Config } from '../../defs/config';
import { packFolder } from '../../res/rules/custom-skills';
import type { ObjectRole } from '../../world/actors/object-role';
import { getAngle, getorientation16 } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { delayedEffects, type FrameRange, framesOfDirection, playFrames } from './effects';

const FRAME_MS = 100;
/** Values of `btFlyMaigcType` for attacks that fly to their target. */
const FLYING_TYPES = [1, 2];

const parseFrames = (pack: number, [start = 0, count = 0]: readonly number[]): FrameRange => ({
  path: packFolder(pack) ?? '',
  start,
  count,
});

/** Shows special blow number `index` of a custom monster, which the server has defined itself. */
export function diyMonSpecilHit(attacker: ObjectRole, index: number, targetId: number) {
  const monster = Config.g_diymonsterlist.find(({ MonAppr }) => MonAppr === attacker.monsterLook?.wAppr);
  const target = findobject(targetId);
  if (!monster || !target) return;
  const { btFlyMaigcType, EffFileIdxArr, AttMaigcEffInfo, BowFileIdxArr, AttBowMagic } = monster.ClientMonMagicInfo;
  const { ActionArr: action = [] } = AttMaigcEffInfo[index] ?? {};
  const attackFrames = parseFrames(EffFileIdxArr[index] ?? 0, action);
  if (!FLYING_TYPES.includes(btFlyMaigcType[index] ?? 0)) {
    playFrames(target.node, attackFrames, { time: FRAME_MS });
    return;
  }
  const [, , skip = 0] = action;
  const dir = getorientation16(getAngle(attacker.grid, target.grid));
  const hitFrames = parseFrames(BowFileIdxArr[index] ?? 0, AttBowMagic[index]?.ActionArr ?? []);
  delayedEffects().playFlight({
    from: attacker.grid,
    to: target.grid,
    frames: framesOfDirection(attackFrames, skip, dir),
    options: { loop: true, time: FRAME_MS },
    onArrival: () => {
      if (findobject(targetId) === target) playFrames(target.node, hitFrames, { time: FRAME_MS });
    },
  });
}
