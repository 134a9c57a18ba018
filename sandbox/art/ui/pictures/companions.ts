import { picturesOf } from '../pictures-of';
import { always, button, type Recipe, tab } from '../recipes';

/** The generals and the treasure hunt. */
const recipes: Record<string, Recipe> = {
  'HeroTreasureWin/find_view_btn_disable': tab(120, 36),
  'HeroTreasureWin/find_view_btn_checkmark': always('down', tab(120, 36)),
  ...Object.fromEntries(
    ['寻宝一次', '寻宝十次', '寻宝二十次'].map((word, i) => [`HeroTreasureWin/buy_btn${i}`, button(120, 38, word)]),
  ),
};

export const jobs = picturesOf(recipes);
