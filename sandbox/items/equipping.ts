import type { Realm } from '../world/realm';
import type { Belongings } from './belongings';
import { makeItem } from './handing';
import { isTitle } from './item-kind';
import { itemKinds } from './item-kinds';
import {
  firstClothes,
  firstSupplies,
  type Kit,
  newcomer,
  VETERAN_LEVEL,
  veteranBag,
  veteranClothes,
  veterans,
} from './kits.data';

interface Who {
  job: number;
  sex: number;
  level: number;
}

function addKit(realm: Realm, own: Belongings, { wears, carries, gold, ingots }: Kit) {
  for (const [slot, name] of Object.entries(wears)) own.worn[Number(slot)] = makeItem(realm, name);
  for (const [name, count] of Object.entries(carries)) own.bag.push(makeItem(realm, name, count));
  Object.assign(own, { gold, ingots });
}

/** What a character has when it enters the world for the first time. */
export function equip(realm: Realm, own: Belongings, { job, sex, level }: Who) {
  const clothes = level < VETERAN_LEVEL ? firstClothes : veteranClothes;
  own.worn[0] = makeItem(realm, clothes[job]?.[sex] ?? clothes[0][0]);
  if (level < VETERAN_LEVEL) {
    addKit(realm, own, { ...newcomer, carries: { ...newcomer.carries, ...firstSupplies[job] } });
    return;
  }
  addKit(realm, own, { wears: veterans[job] ?? {}, carries: veteranBag, gold: 200_000, ingots: 5000 });
  const others = [...itemKinds.values()].filter(({ Name }) => !(Name in veteranBag));
  for (const kind of others) {
    const list = isTitle(kind) ? own.titles : own.warehouse;
    list.push(makeItem(realm, kind.Name));
  }
  Object.assign(own, { ore: 3000, extraWarehouse: 60 });
}
