import { expect, test } from 'vitest';
import { seededRandom } from '../../../sandbox/data/random';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as CellType } from '../../../src/defs/enums';
import type { ItemSlot, TClientItem } from '../../../src/defs/records/item';
import { dropOnCell } from '../../../src/items/drop-rules';
import { equipmentItems, toUnloadEquip } from '../../../src/items/item-moves';
import { delBagItemByName, delBagItems } from '../../../src/items/lists/bag';
import { sendItemRequest } from '../../../src/items/lists/requests-in-flight';
import { blessbottle, sendDropItem } from '../../../src/items/net/requests';
import { getItemType } from '../../../src/items/rules/slots';
import { checkItemCanBreakUp, stackCount } from '../../../src/items/rules/stacks';
import { setOwnActor, useBelongings } from './belongings';
import { enterWorld, itemsIn } from './own-world';

useBelongings();

test('after hundreds of actions, half of them refused, client and server hold the same items', () => {
  setOwnActor({ MaxWeight: 9999 });
  const { faults, exchange, npc, belongings } = enterWorld('hoard');
  const random = seededRandom('h');
  const pick = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];
  npc('仓库').choose('@storage');
  expect(Config.g_StoreCount).toBeGreaterThan(20);
  faults.refuseRequests([], { every: 2 });

  const drop = (from: CellType, list: ItemSlot[], to: CellType, target: ItemSlot[]) => {
    const itemData = pick(itemsIn(list));
    const index = Math.floor(random() * 46);
    if (itemData)
      dropOnCell(
        { dragItemType: from, itemData, indexInList: list.indexOf(itemData) },
        { type: to, index, item: target[index] ?? null },
      );
  };
  const actions = [
    (it: TClientItem) => delBagItemByName(it.s.Name),
    (it: TClientItem) => getItemType(it.s) >= 0 && equipmentItems(it, getItemType(it.s)),
    (it: TClientItem) => sendItemRequest(sendDropItem(it, 1), it) && delBagItems(it.MakeIndex),
    (it: TClientItem) =>
      checkItemCanBreakUp(it) &&
      stackCount(it) > 1 &&
      sendItemRequest(blessbottle(it, 1), it) &&
      delBagItems(it.MakeIndex),
    () => {
      const worn = pick(itemsIn(Config.g_UserItemList));
      if (worn) toUnloadEquip(worn, Config.g_UserItemList.indexOf(worn));
    },
    () => drop(CellType.bagItem, Config.g_BagItemsList, CellType.bagItem, Config.g_BagItemsList),
    () => drop(CellType.bagItem, Config.g_BagItemsList, CellType.wareHouseItem, Config.g_StoreItemList),
    () => drop(CellType.wareHouseItem, Config.g_StoreItemList, CellType.bagItem, Config.g_BagItemsList),
    () => drop(CellType.HumanItem, Config.g_UserItemList, CellType.bagItem, Config.g_BagItemsList),
  ];
  for (let round = 0; round < 600; round++) {
    const it = pick(itemsIn(Config.g_BagItemsList));
    if (it) pick(actions)?.(it);
    if (round % 3 === 0) exchange();
    if (round % 30 !== 0) continue;
    exchange();
    const { client, server } = belongings();
    expect(client, `round ${round}`).toEqual(server);
  }
  exchange();
  // The server answers a request to store an item only when it refuses it.
  const waiting = Config.g_itemRequests.filter(({ isAnsweredOnlyWhenRefused }) => !isAnsweredOnlyWhenRefused);
  expect(waiting.map(({ ident, item }) => [ident, item.s.Name])).toEqual([]);
});
