import { altPreloadLists, preloadLists } from '../../../src/boot/preload-list.data';
import { type ArtJob, picture } from '../kit/job';
import type { State } from '../kit/lacquer';
import type { Recipe } from './recipes';

/** Pictures of pressed or chosen buttons that windows load when they open. The preload lists lack them. */
const laterTwins = [
  'SplitResource/Btns/add (2)',
  'SplitResource/Btns/auxiliary_check (2)',
  'SplitResource/Btns/vscroll$up (2)',
  'SplitResource/Btns/vscroll$down (2)',
  'SplitResource/Btns/chat_hanghui (2)',
  'SplitResource/Btns/chat_duiwu (2)',
  'SplitResource/Btns/chat_siliao (2)',
];

/** Paths of the pictures in the preload lists and in `laterTwins`, without their ending. */
export const namedPictures = [...Object.values(preloadLists), ...Object.values(altPreloadLists)]
  .flat()
  .filter((path) => path.endsWith('.png'))
  .map((path) => path.slice(0, -'.png'.length))
  .concat(laterTwins);

/** Pictures that fill the screen: they take long to draw. */
const SCREENS = /^LoginScene\/(login|bj_)|login_bg|rolescene_bg|Animation\/door/;

/**
 * Jobs for the pictures of some recipes. A second state without a recipe of its own, such as "btn_ok (2)", is "btn_ok"
 * drawn pressed.
 */
export function picturesOf(recipes: Readonly<Record<string, Recipe>>): ArtJob[] {
  const pictureJob = (path: string, recipe: Recipe, state: State) =>
    picture(`resources/${path}.png`, () => recipe(state), SCREENS.test(path) ? 300 : 3);
  const jobs = Object.entries(recipes).map(([path, recipe]) => pictureJob(path, recipe, 'up'));
  for (const path of new Set(namedPictures)) {
    // Some names end in a space.
    const firstState = path.replace(/ *\(\d\)$/, '').trimEnd();
    const recipe = recipes[firstState];
    if (recipe && !recipes[path]) jobs.push(pictureJob(path, recipe, path.endsWith(')') ? 'down' : 'up'));
  }
  return jobs;
}
