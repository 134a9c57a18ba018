import { Config } from '../defs/config';
import type { WindowName } from '../defs/windows';

/** Windows that exchange items with the bag, by the side of the bag on which they stand. */
const LEFT_WINDOWS: readonly WindowName[] = ['warehouseBg', 'HumWin', 'HeroWin', 'HeroBagWin'];
const RIGHT_WINDOWS: readonly WindowName[] = ['MakeDeal', 'MyShop', 'OtherShop'];
/** X position of the bag beside a deal or a stall. */
const BAG_X_BESIDE_TRADE = -200;
/** Windows of the jewellery box and the god-bless bag, which hold more worn items. */
const BOX_WINDOWS: readonly WindowName[] = ['ShouShiWin', 'ShousWin'];
/** X position of these windows beside the character window, and over it. */
export const BOX_WINDOW_X = 410;
const BOX_WINDOW_X_WITH_BAG = -252;

const findOpenWindows = (names: readonly WindowName[]) =>
  names.flatMap((name) => Config.MainScene?.instanceOfMem(name) ?? []);

/** Places the jewellery box and the god-bless bag beside the character window, or over it while the bag is open. */
export function placeBoxWindows() {
  const x = Config.g_OpenBag ? BOX_WINDOW_X_WITH_BAG : BOX_WINDOW_X;
  for (const boxWindow of findOpenWindows(BOX_WINDOWS)) boxWindow.x = x;
}

/** Places the bag and the windows that exchange items with it side by side. A single window is centred. */
export function arrangeBagWindows() {
  // While the player's bag is closed, the hero's bag takes its place.
  const [bag] = findOpenWindows(['BagWin', 'HeroBagWin']);
  const leftWindows = findOpenWindows(LEFT_WINDOWS).filter((window) => window !== bag);
  const rightWindows = findOpenWindows(RIGHT_WINDOWS);
  for (const window of leftWindows) window.setPosition(bag ? -window.width / 2 : 0, 0);
  for (const window of rightWindows)
    window.setPosition(bag ? BAG_X_BESIDE_TRADE + (bag.width + window.width) / 2 : 0, 0);
  if (rightWindows.length > 0) bag?.setPosition(BAG_X_BESIDE_TRADE, 0);
  else bag?.setPosition(leftWindows.length > 0 ? bag.width / 2 : 0, 0);
  placeBoxWindows();
}
