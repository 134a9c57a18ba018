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

/** Folder, first picture and direction of a monster or an NPC whose look has no special rules. */
function defaultLook(race: number, appearance: number, dir: number) {
  if (race !== NPC_RACE) {
    return { file: getMonsterPack(race, appearance), base: getMonsterOffSet(appearance), dir };
  }
  // NPCs are drawn in three directions only.
  return { file: `npc${loadNpcSurface(appearance) || ''}`, base: getNpcOffSet(appearance), dir: dir % 3 };
}

/**
 * Body frames of a monster or an NPC with a built-in look. Undefined if the frame table lacks the model or the action.
 */
export function rulebymon(
  table: FrameTable,
  race: number,
  appearance: number,
  state: number,
  direction: number,
  wallDamage = 0,
): LayerFrames | undefined {
  const model = table[getActonModel(race, appearance)];
  const shownState = stateOfLook(race, appearance, state);
  const actionName = getstatenamebymon(shownState);
  const exceptions = getLookChange(race, appearance, shownState, actionName);
  const usualAction = model?.[actionName];
  const shownAction = model?.[exceptions.action ?? actionName];
  if (!usualAction || !shownAction) return undefined;

  const defaults = defaultLook(race, appearance, direction);
  const file = exceptions.file ?? defaults.file;
  if (exceptions.singleFrame !== undefined)
    return { file, ftime: shownAction.ftime, frames: frameNames(exceptions.singleFrame + wallDamage, 1) };

  const dir = exceptions.hasFourDirs ? Math.floor(defaults.dir / 2) : (exceptions.dir ?? defaults.dir);
  const framesToNextDir = (exceptions.framesPerDir ?? usualAction.frame) + (exceptions.skip ?? usualAction.skip);
  const firstFrame =
    (exceptions.base ?? defaults.base) + (exceptions.start ?? usualAction.start) + dir * framesToNextDir;
  return { file, ftime: shownAction.ftime, frames: frameNames(firstFrame, exceptions.count ?? shownAction.frame) };
}
