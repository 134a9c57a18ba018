import { Config } from '../defs/config';
import type { WindowName } from '../defs/windows';
import type { Node } from '../engine/tree/node';

/** What things go to or come from, by the side of the bag on which it stands. */
const LEFT: readonly WindowName[] = ['warehouseBg', 'HumWin', 'HeroWin', 'HeroBagWin'];
const RIGHT: readonly WindowName[] = ['MakeDeal', 'MyShop', 'OtherShop'];
/** Place of the bag beside a deal or a stall. */
const ASIDE = -200;

const open = (names: readonly WindowName[]) => names.flatMap((name) => Config.MainScene?.instanceOfMem(name) ?? []);

/** On a narrow screen they move closer to its middle, and get smaller where that is not enough. */
function fitOnScreen(windows: readonly Node[]) {
  const room = Config.CurScene?.UIBox?.width ?? Number.POSITIVE_INFINITY;
  const start = Math.min(...windows.map(({ x, width }) => x - width / 2));
  const end = Math.max(...windows.map(({ x, width }) => x + width / 2));
  const scale = Math.min(1, room / (end - start));
  const shift = Math.max(-room / 2 - start * scale, Math.min(0, room / 2 - end * scale));
  for (const window of windows) {
    window.scale = scale;
    window.setPosition(window.x * scale + shift, 0);
  }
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
  fitOnScreen([...(bag ? [bag] : []), ...left, ...right]);
}
