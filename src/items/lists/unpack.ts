import { Config } from '../../defs/config';
import { holdPlayer, mayAct } from '../../defs/may-act';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { heroEat, sendEat } from '../net/requests';
import { stackCount } from '../rules/stacks';
import { delBagItems } from './bag';
import { delHeroBagItems } from './hero';
import { sendItemRequest } from './requests-in-flight';

/** The pack to open when at most `threshold` pieces of an item are left. */
function packFor(bag: readonly ItemSlot[], threshold: number, name: string): TClientItem | undefined {
  const piecesLeft = bag.reduce((sum, item) => sum + (item?.s.Name === name ? stackCount(item) : 0), 0);
  if (piecesLeft > threshold) return undefined;
  const packNames = Config.g_unpackList.get(name)?.split('|') ?? [];
  for (const packName of packNames) {
    const pack = bag.find((item) => item?.s.Name === packName);
    if (pack) return pack;
  }
  return undefined;
}

/** Opens a pack of the item `name` when at most `threshold` pieces of this item are left in the bag. */
export function autounpack(threshold: number, name: string): boolean {
  if (!mayAct('useItem')) return false;
  const pack = packFor(Config.g_BagItemsList, threshold, name);
  if (!pack || !sendItemRequest(sendEat(pack), pack)) return false;
  holdPlayer('item');
  delBagItems(pack.MakeIndex);
  return true;
}

/** Opens a pack of the item `name` when at most `threshold` pieces of this item are left in the hero's bag. */
export function heroAutounpack(threshold: number, name: string): boolean {
  const pack = packFor(Config.g_HeroBagItemsList, threshold, name);
  if (!pack || !sendItemRequest(heroEat(pack), pack)) return false;
  delHeroBagItems(pack.MakeIndex);
  return true;
}
