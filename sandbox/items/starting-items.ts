import { U_Type } from '../../src/defs/enums';
import type { Realm } from '../world/realm';
import { makeItem } from './bag';
import type { Inventory } from './inventory';
import { isTitle } from './item-kind';
import { itemKinds } from './item-kinds';
import {
  type Kit,
  newcomerClothes,
  newcomerKit,
  newcomerSupplies,
  VETERAN_LEVEL,
  veteranBag,
  veteranClothes,
  veteranEquipment,
} from './kits.data';

interface NewCharacter {
  job: number;
  sex: number;
  level: number;
}

function addKit(realm: Realm, inventory: Inventory, { wornItems, bagItems, gold, ingots }: Kit) {
  for (const [slot, name] of Object.entries(wornItems)) inventory.worn[Number(slot)] = makeItem(realm, name);
  for (const [name, count] of Object.entries(bagItems)) inventory.bag.push(makeItem(realm, name, count));
  Object.assign(inventory, { gold, ingots });
}

/** What a character has when it enters the world for the first time. */
export function giveStartingItems(realm: Realm, inventory: Inventory, { job, sex, level }: NewCharacter) {
  const clothes = level < VETERAN_LEVEL ? newcomerClothes : veteranClothes;
  inventory.worn[U_Type.DRESS] = makeItem(realm, clothes[job]?.[sex] ?? clothes[0][0]);
  if (level < VETERAN_LEVEL) {
    addKit(realm, inventory, { ...newcomerKit, bagItems: { ...newcomerKit.bagItems, ...newcomerSupplies[job] } });
    return;
  }
  addKit(realm, inventory, {
    wornItems: veteranEquipment[job] ?? {},
    bagItems: veteranBag,
    gold: 200_000,
    ingots: 5000,
  });
  // Only the ready-made accounts begin at such a level. They own one of every item, so that anyone can try it out.
  const otherKinds = [...itemKinds.values()].filter(({ Name }) => !(Name in veteranBag));
  for (const kind of otherKinds) {
    const list = isTitle(kind) ? inventory.titles : inventory.warehouse;
    list.push(makeItem(realm, kind.Name));
  }
  Object.assign(inventory, { ore: 3000, extraWarehouse: 60 });
}
