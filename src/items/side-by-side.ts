import { Config } from '../defs/config';

const open = (name: 'BagWin' | 'warehouseBg' | 'HumWin') => Config.MainScene?.instanceOfMem(name);

/** The bag and what things go to or come from meet in the middle of the screen; one alone stands there. */
export function placeBesideBag() {
  const bag = open('BagWin');
  const others = [open('warehouseBg'), open('HumWin')].filter((one) => one !== undefined);
  bag?.setPosition(others.length > 0 ? bag.width / 2 : 0, 0);
  for (const one of others) one.setPosition(bag ? -one.width / 2 : 0, 0);
}
