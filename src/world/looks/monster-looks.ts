import { frameNames } from '../../res/rules/texts';
import type { FrameTable, LayerFrames } from './frames';
import { getActonModel, NPC_RACE } from './monster-models';
import { getMonsterOffSet, getMonsterPack } from './monster-packs';
import { getNpcOffSet, loadNpcSurface } from './npc-packs';
import { getLookChange, stateOfLook } from './special-looks';

/** Actions of monsters and NPCs by `cur_state`, whose values stand in `actors/actor-fields.ts`. */
const ACTION_BY_STATE = [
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

/** Name of a monster's action in the frame table. */
export const getstatenamebymon = (state: number) => ACTION_BY_STATE[state] ?? 'ActStand';

/** Pack, first frame and direction of a look that has no special rules. */
function defaultLook(race: number, appearance: number, dir: number) {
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
  const actionName = getstatenamebymon(shownState);
  const special = getLookChange(race, appearance, shownState, actionName);
  const usualAction = model?.[actionName];
  const shownAction = model?.[special.action ?? actionName];
  if (!usualAction || !shownAction) return undefined;

  const defaults = defaultLook(race, appearance, direction);
  const file = special.file ?? defaults.file;
  if (special.singleFrame !== undefined)
    return { file, ftime: shownAction.ftime, frames: frameNames(special.singleFrame + series, 1) };

  const dir = special.hasFourDirs ? Math.floor(defaults.dir / 2) : (special.dir ?? defaults.dir);
  const framesToNextDir = (special.framesPerDir ?? usualAction.frame) + (special.skip ?? usualAction.skip);
  const firstFrame = (special.base ?? defaults.base) + (special.start ?? usualAction.start) + dir * framesToNextDir;
  return { file, ftime: shownAction.ftime, frames: frameNames(firstFrame, special.count ?? shownAction.frame) };
}
