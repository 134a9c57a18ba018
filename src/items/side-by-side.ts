import { Config } from '../defs/config';
import type { WindowName } from '../defs/windows';

/** What things go to or come from, by the side of the bag on which it stands. */
const LEFT: readonly WindowName[] = ['warehouseBg', 'HumWin', 'HeroWin', 'HeroBagWin'];
const RIGHT: readonly WindowName[] = ['MakeDeal', 'MyShop', 'OtherShop'];
/** Place of the bag beside a deal or a stall. */
const ASIDE = -200;
/** Boxes with more of what the character wears. */
const BOXES: readonly WindowName[] = ['ShouShiWin', 'ShousWin'];
export const BESIDE_CHARACTER = 410;
const OVER_CHARACTER = -252;

const open = (names: readonly WindowName[]) => names.flatMap((name) => Config.MainScene?.instanceOfMem(name) ?? []);

/** The boxes stand beside the character, or over it while the bag is there. */
export function placeBoxes() {
  for (const box of open(BOXES)) box.x = Config.g_OpenBag ? OVER_CHARACTER : BESIDE_CHARACTER;
}

/** The bag and what things go to or come from stand side by side; one alone stands in the middle of the screen. */
export function placeBesideBag() {
  // The hero's bag takes the place of the player's while that is closed.
  const [bag] = open(['BagWin', 'HeroBagWin']);
  const [left, right] = [open(LEFT).filter((one) => one !== bag), open(RIGHT)];
  for (const one of left) one.setPosition(bag ? -one.width / 2 : 0, 0);
  for (const one of right) one.setPosition(bag ? ASIDE + (bag.width + one.width) / 2 : 0, 0);
  if (right.length > 0) bag?.setPosition(ASIDE, 0);
  else bag?.setPosition(left.length > 0 ? bag.width / 2 : 0, 0);
  placeBoxes();
}
