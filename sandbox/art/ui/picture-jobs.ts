import { altPreloadLists, preloadLists } from '../../../src/boot/preload-list.data';
import { type ArtJob, pictureJob } from '../kit/job';
import type { ControlState } from '../kit/lacquer';
import type { Recipe } from './recipes';

/** Pictures of pressed or chosen buttons that windows load when they open. The preload lists lack them. */
const pressedPicturesNotPreloaded = [
  'SplitResource/Btns/add (2)',
  'SplitResource/Btns/auxiliary_check (2)',
  'SplitResource/Btns/vscroll$up (2)',
  'SplitResource/Btns/vscroll$down (2)',
  'SplitResource/Btns/chat_hanghui (2)',
  'SplitResource/Btns/chat_duiwu (2)',
  'SplitResource/Btns/chat_siliao (2)',
];

/** Paths of the pictures in the preload lists and in `pressedPicturesNotPreloaded`, without their ending. */
export const clientPicturePaths = [...Object.values(preloadLists), ...Object.values(altPreloadLists)]
  .flat()
  .filter((path) => path.endsWith('.png'))
  .map((path) => path.slice(0, -'.png'.length))
  .concat(pressedPicturesNotPreloaded);

const FULL_SCREEN_PICTURE_PATTERN = /^LoginScene\/(login|bj_)|login_bg|rolescene_bg|Animation\/door/;

/**
 * Jobs for the pictures of some recipes, by path. A second state without a recipe of its own, such as "btn_ok (2)", is
 * "btn_ok" drawn pressed.
 */
export function pictureJobs(recipes: Readonly<Record<string, Recipe>>): ArtJob[] {
  const recipeJob = (path: string, recipe: Recipe, state: ControlState) => {
    const costMs = FULL_SCREEN_PICTURE_PATTERN.test(path) ? 300 : 3;
    return pictureJob(`resources/${path}.png`, () => recipe(state), costMs);
  };
  const jobs = Object.entries(recipes).map(([path, recipe]) => recipeJob(path, recipe, 'up'));
  for (const path of new Set(clientPicturePaths)) {
    // Some names end in a space.
    const pathAtRest = path.replace(/ *\(\d\)$/, '').trimEnd();
    const recipe = recipes[pathAtRest];
    if (recipe && !recipes[path]) jobs.push(recipeJob(path, recipe, path.endsWith(')') ? 'down' : 'up'));
  }
  return jobs;
}
