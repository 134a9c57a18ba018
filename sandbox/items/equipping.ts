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
  VETERAN,
  veteranBag,
  veteranClothes,
  veterans,
} from './kits.data';

interface Who {
  job: number;
  sex: number;
  level: number;
}

function put(realm: Realm, own: Belongings, { wears, carries, gold, ingots }: Kit) {
  for (const [slot, name] of Object.entries(wears)) own.worn[Number(slot)] = makeItem(realm, name);
  for (const [name, count] of Object.entries(carries)) own.bag.push(makeItem(realm, name, count));
  Object.assign(own, { gold, ingots });
}

/** What a character has when it enters the world for the first time. */
export function equip(realm: Realm, own: Belongings, { job, sex, level }: Who) {
  const clothes = level < VETERAN ? firstClothes : veteranClothes;
  own.worn[0] = makeItem(realm, clothes[job]?.[sex] ?? clothes[0][0]);
  if (level < VETERAN) {
    put(realm, own, { ...newcomer, carries: { ...newcomer.carries, ...firstSupplies[job] } });
    return;
  }
  put(realm, own, { wears: veterans[job] ?? {}, carries: veteranBag, gold: 200_000, ingots: 5000 });
  const rest = [...itemKinds.values()].filter(({ Name }) => !(Name in veteranBag));
  for (const kind of rest) {
    own[isTitle(kind) ? 'titles' : 'warehouse'].push(makeItem(realm, kind.Name));
  }
  Object.assign(own, { ore: 3000, extraWarehouse: 60 });
}
