import { pictureJobs } from '../picture-jobs';
import { button, type Recipe, tab, withFixedState } from '../recipes';

/** The generals and the treasure hunt. */
const recipes: Record<string, Recipe> = {
  'HeroTreasureWin/find_view_btn_disable': tab(120, 36),
  'HeroTreasureWin/find_view_btn_checkmark': withFixedState('down', tab(120, 36)),
  'HeroTreasureWin/buy_btn0': button(120, 38, '寻宝一次'),
  'HeroTreasureWin/buy_btn1': button(120, 38, '寻宝十次'),
  'HeroTreasureWin/buy_btn2': button(120, 38, '寻宝二十次'),
};

export const jobs = pictureJobs(recipes);
