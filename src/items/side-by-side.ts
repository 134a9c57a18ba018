import { Config } from '../defs/config';
import type { WindowName } from '../defs/windows';

/** Windows that exchange items with the bag, by the side of the bag on which they stand. */
const LEFT: readonly WindowName[] = ['warehouseBg', 'HumWin', 'HeroWin', 'HeroBagWin'];
const RIGHT: readonly WindowName[] = ['MakeDeal', 'MyShop', 'OtherShop'];
/** Place of the bag beside a deal or a stall. */
const ASIDE = -200;
/** Windows of the jewellery box and the god-bless bag, which hold more worn items. */
const BOXES: readonly WindowName[] = ['ShouShiWin', 'ShousWin'];
export const BESIDE_CHARACTER = 410;
const OVER_CHARACTER = -252;

const openWindows = (names: readonly WindowName[]) =>
  names.flatMap((name) => Config.MainScene?.instanceOfMem(name) ?? []);

/** Places the two boxes beside the character window, or over it while the bag is open. */
export function placeBoxes() {
  for (const box of openWindows(BOXES)) box.x = Config.g_OpenBag ? OVER_CHARACTER : BESIDE_CHARACTER;
}

/** Places the bag and the windows that exchange items with it side by side. A single window is centred. */
export function placeBesideBag() {
  // While the player's bag is closed, the hero's bag takes its place.
  const [bag] = openWindows(['BagWin', 'HeroBagWin']);
  const left = openWindows(LEFT).filter((window) => window !== bag);
  const right = openWindows(RIGHT);
  for (const window of left) window.setPosition(bag ? -window.width / 2 : 0, 0);
  for (const window of right) window.setPosition(bag ? ASIDE + (bag.width + window.width) / 2 : 0, 0);
  if (right.length > 0) bag?.setPosition(ASIDE, 0);
  else bag?.setPosition(left.length > 0 ? bag.width / 2 : 0, 0);
  placeBoxes();
}
