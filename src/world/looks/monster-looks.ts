import { frameNames } from '../../res/rules/texts';
import type { FrameTable, LayerFrames } from './frames';
import { getActonModel, NPC_RACE } from './monster-models';
import { getMonsterOffSet, getMonsterPack } from './monster-packs';
import { getNpcOffSet, loadNpcSurface } from './npc-packs';
import { getLookChange, stateOfLook } from './special-looks';

/** Actions of monsters and NPCs by `cur_state`, whose values stand in `actors/actor-fields.ts`. */
const ACTIONS = [
  'ActStand',
  'ActStand',
  'ActWalk',
  'ActAttack',
  'ActCritical',
  'ActStruck',
  'ActDie',
  'ActDeath',
  'ActAttack2',
  'ActWalk',
  'ActAttack',
  'ActAttack',
  'ActAttack',
];

export const getstatenamebymon = (state: number) => ACTIONS[state] ?? 'ActStand';

function plainLook(race: number, appearance: number, dir: number) {
  if (race !== NPC_RACE) {
    return { file: getMonsterPack(race, appearance), base: getMonsterOffSet(appearance), dir };
  }
  return { file: `npc${loadNpcSurface(appearance) || ''}`, base: getNpcOffSet(appearance), dir: dir % 3 };
}

/**
 * Body frames of a monster or an NPC with a built-in look; `series` is the damage of a wall. Undefined when the frame
 * table lacks the model or the action.
 */
export function rulebymon(
  table: FrameTable,
  race: number,
  appearance: number,
  state: number,
  direction: number,
  series = 0,
): LayerFrames | undefined {
  const model = table[getActonModel(race, appearance)];
  const shownState = stateOfLook(race, appearance, state);
  const action = getstatenamebymon(shownState);
  const change = getLookChange(race, appearance, shownState, action);
  const usual = model?.[action];
  const shown = model?.[change.action ?? action];
  if (!usual || !shown) return undefined;

  const plain = plainLook(race, appearance, direction);
  const file = change.file ?? plain.file;
  if (change.only !== undefined) return { file, ftime: shown.ftime, frames: frameNames(change.only + series, 1) };

  const dir = change.halfDir ? Math.floor(plain.dir / 2) : (change.dir ?? plain.dir);
  const stride = (change.run ?? usual.frame) + (change.skip ?? usual.skip);
  const first = (change.base ?? plain.base) + (change.start ?? usual.start) + dir * stride;
  return { file, ftime: shown.ftime, frames: frameNames(first, change.count ?? shown.frame) };
}
