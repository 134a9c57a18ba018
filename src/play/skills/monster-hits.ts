import { Config } from '../../defs/config';
import { packFolder } from '../../res/rules/custom-skills';
import type { ObjectRole } from '../../world/actors/object-role';
import { getAngle, getorientation16 } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { effectPlans, type Frames, groupOf, show } from './effects';

const TIME = 100;
const FLYING = [1, 2];

const framesOf = (pack: number, [start = 0, count = 0]: readonly number[]): Frames => ({
  path: packFolder(pack) ?? '',
  start,
  count,
});

/** Shows special blow number `index` of a custom monster, which the server has defined itself. */
export function diyMonSpecilHit(attacker: ObjectRole, index: number, targetId: number) {
  const monster = Config.g_diymonsterlist.find(({ MonAppr }) => MonAppr === attacker.monLook?.wAppr);
  const target = findobject(targetId);
  if (!monster || !target) return;
  const { btFlyMaigcType, EffFileIdxArr, AttMaigcEffInfo, BowFileIdxArr, AttBowMagic } = monster.ClientMonMagicInfo;
  const { ActionArr: action = [] } = AttMaigcEffInfo[index] ?? {};
  const frames = framesOf(EffFileIdxArr[index] ?? 0, action);
  if (!FLYING.includes(btFlyMaigcType[index] ?? 0)) {
    show(target.node, frames, { time: TIME });
    return;
  }
  const [, , skip = 0] = action;
  const dir = getorientation16(getAngle(attacker.grid, target.grid));
  const strike = framesOf(BowFileIdxArr[index] ?? 0, AttBowMagic[index]?.ActionArr ?? []);
  effectPlans().fly({
    from: attacker.grid,
    to: target.grid,
    frames: groupOf(frames, skip, dir),
    manner: { loop: true, time: TIME },
    onArrival: () => {
      if (findobject(targetId) === target) show(target.node, strike, { time: TIME });
    },
  });
}
