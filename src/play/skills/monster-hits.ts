import { Config } from '../../defs/config';
import { packFolder } from '../../res/rules/custom-skills';
import type { ObjectRole } from '../../world/actors/object-role';
import { getAngle, getorientation16 } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { delayedEffects, type FrameRange, framesOfDirection, playFrames } from './effects';

const FRAME_MS = 100;
/** Values of `btFlyMaigcType` for attacks that fly to their target. */
const FLYING_TYPES = [1, 2];

/** The pictures of a custom monster's attack: the number of their pack, and the first picture and the count in a list. */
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
  // Lists with an entry for each special blow: its type, and the packs and pictures of the attack and of the impact.
  const { btFlyMaigcType: types, EffFileIdxArr: attackPacks, AttMaigcEffInfo: attacks } = monster.ClientMonMagicInfo;
  const { BowFileIdxArr: impactPacks, AttBowMagic: impacts } = monster.ClientMonMagicInfo;
  const { ActionArr: action = [] } = attacks[index] ?? {};
  const attackFrames = parseFrames(attackPacks[index] ?? 0, action);
  const isFlying = FLYING_TYPES.includes(types[index] ?? 0);
  if (!isFlying) {
    playFrames(target.node, attackFrames, { time: FRAME_MS });
    return;
  }
  const [, , gapBetweenDirections = 0] = action;
  const dir = getorientation16(getAngle(attacker.grid, target.grid));
  const impactFrames = parseFrames(impactPacks[index] ?? 0, impacts[index]?.ActionArr ?? []);
  delayedEffects().playFlight({
    from: attacker.grid,
    to: target.grid,
    frames: framesOfDirection(attackFrames, gapBetweenDirections, dir),
    options: { loop: true, time: FRAME_MS },
    onArrival: () => {
      if (findobject(targetId) === target) playFrames(target.node, impactFrames, { time: FRAME_MS });
    },
  });
}
