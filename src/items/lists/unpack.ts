import { Config } from '../../defs/config';
import { holdPlayer, mayAct } from '../../defs/may-act';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { heroEat, sendEat } from '../net/requests';
import { stackCount } from '../rules/stacks';
import { delBagItems } from './bag';
import { delHeroBagItems } from './hero';
import { sendItemRequest } from './requests-in-flight';

/** Finds the pack to open when at most `threshold` pieces of an item are left. */
function findPack(bag: readonly ItemSlot[], threshold: number, itemName: string): TClientItem | undefined {
  const remainingPieces = bag.reduce((sum, item) => sum + (item?.s.Name === itemName ? stackCount(item) : 0), 0);
  if (remainingPieces > threshold) return undefined;
  const packNames = Config.g_unpackList.get(itemName)?.split('|') ?? [];
  for (const packName of packNames) {
    const pack = bag.find((item) => item?.s.Name === packName);
    if (pack) return pack;
  }
  return undefined;
}

/** Opens a pack that contains an item when at most `threshold` pieces of this item are left in the bag. */
export function autounpack(threshold: number, itemName: string): boolean {
  if (!mayAct('useItem')) return false;
  const pack = findPack(Config.g_BagItemsList, threshold, itemName);
  if (!pack || !sendItemRequest(sendEat(pack), pack)) return false;
  // He can use no other item until the server has answered.
  holdPlayer('item');
  delBagItems(pack.MakeIndex);
  return true;
}

/** Opens a pack that contains an item when at most `threshold` pieces of this item are left in the hero's bag. */
export function heroAutounpack(threshold: number, itemName: string): boolean {
  const pack = findPack(Config.g_HeroBagItemsList, threshold, itemName);
  if (!pack || !sendItemRequest(heroEat(pack), pack)) return false;
  delHeroBagItems(pack.MakeIndex);
  return true;
}
