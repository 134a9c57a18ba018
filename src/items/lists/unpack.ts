import { Config } from '../../defs/config';
import { hold, mayAct } from '../../defs/may-act';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { heroEat, sendEat } from '../net/requests';
import { stackCount } from '../rules/stacks';
import { delBagItems } from './bag';
import { delHeroBagItems } from './hero';
import { ask } from './requests-in-flight';

/** The pack to open when at most `threshold` pieces of an item are left. */
function packFor(bag: readonly ItemSlot[], threshold: number, name: string): TClientItem | undefined {
  const left = bag.reduce((sum, item) => sum + (item?.s.Name === name ? stackCount(item) : 0), 0);
  if (left > threshold) return undefined;
  for (const pack of Config.g_unpackList.get(name)?.split('|') ?? []) {
    const found = bag.find((item) => item?.s.Name === pack);
    if (found) return found;
  }
  return undefined;
}

/** Opens a pack when what it holds is running out. */
export function autounpack(threshold: number, name: string): boolean {
  const pack = mayAct('useItem') && packFor(Config.g_BagItemsList, threshold, name);
  if (!pack || !ask(sendEat(pack), pack)) return false;
  hold('item');
  delBagItems(pack.MakeIndex);
  return true;
}

export function heroAutounpack(threshold: number, name: string): boolean {
  const pack = packFor(Config.g_HeroBagItemsList, threshold, name);
  if (!pack || !ask(heroEat(pack), pack)) return false;
  delHeroBagItems(pack.MakeIndex);
  return true;
}
