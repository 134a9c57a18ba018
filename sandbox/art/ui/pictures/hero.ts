import { drawMedallion } from '../../kit/lacquer';
import { pictureJobs } from '../picture-jobs';
import { playerPortrait } from '../portrait';
import { barFill, card, createRecipe, type Recipe, roundButton, windowPanel } from '../recipes';

/** The player's hero: his portrait on the main screen, and the background of his bag. */
const recipes: Record<string, Recipe> = {
  'SplitResource/Btns/heroguard_btn': roundButton(44, 'shield', '守护'),
  'SplitResource/Btns/herolock_btn': roundButton(44, 'eye', '锁定'),
  'SplitResource/Btns/herobag_btn': roundButton(44, 'bag', '背包'),
  'SplitResource/Btns/herostate_btn1': roundButton(44, 'clock', '休息'),
  'GameScene/herostate_btn1': roundButton(44, 'clock', '休息'),
  'GameScene/herostate_btn2': roundButton(44, 'boots', '跟随'),
  'GameScene/herostate_btn3': roundButton(44, 'sword', '攻击'),
  'HeroWin/herohead_bg': createRecipe(68, 68, (g) => drawMedallion(g, 34, 34, 33)),
  'HeroWin/herohead0': playerPortrait(60, 0, 0),
  'HeroWin/herohead1': playerPortrait(60, 1, 0),
  'HeroWin/hero_blood_bg': card(170, 84),
  'HeroWin/hero_hp': barFill(138, 15, 'red'),
  'HeroWin/hero_mp': barFill(138, 15, 'blue'),
  'HeroWin/hero_exp': barFill(138, 5, 'gold'),
  'HeroWin/hero_power': barFill(138, 9, 'purple'),
  'HeroWin/herobag_bg': windowPanel(440, 420, { title: '' }),
};

export const jobs = pictureJobs(recipes);
