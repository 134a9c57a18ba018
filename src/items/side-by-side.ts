import { Config } from '../defs/config';

/** Bag and warehouse meet in the middle of the screen; one alone stands there. */
export function placeBagAndWarehouse() {
  const [bag, warehouse] = (['BagWin', 'warehouseBg'] as const).map((name) => Config.MainScene?.instanceOfMem(name));
  bag?.setPosition(warehouse ? bag.width / 2 : 0, 0);
  warehouse?.setPosition(bag ? -warehouse.width / 2 : 0, 0);
}
