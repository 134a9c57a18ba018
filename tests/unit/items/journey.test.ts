import { expect, test } from 'vitest';
import { seeded } from '../../../sandbox/data/random';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as Cell } from '../../../src/defs/enums';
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
  const random = seeded('h');
  const pick = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];
  npc('仓库').choose('@storage');
  expect(Config.g_StoreCount).toBeGreaterThan(20);
  faults.refuse([], { every: 2 });

  const drop = (from: Cell, list: ItemSlot[], to: Cell, target: ItemSlot[]) => {
    const itemData = pick(itemsIn(list));
    const index = Math.floor(random() * 46);
    if (itemData)
      dropOnCell(
        { dragItemType: from, itemData, indexInList: list.indexOf(itemData) },
        { type: to, index, item: target[index] ?? null },
      );
  };
  const deeds = [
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
    () => drop(Cell.bagItem, Config.g_BagItemsList, Cell.bagItem, Config.g_BagItemsList),
    () => drop(Cell.bagItem, Config.g_BagItemsList, Cell.wareHouseItem, Config.g_StoreItemList),
    () => drop(Cell.wareHouseItem, Config.g_StoreItemList, Cell.bagItem, Config.g_BagItemsList),
    () => drop(Cell.HumanItem, Config.g_UserItemList, Cell.bagItem, Config.g_BagItemsList),
  ];
  for (let round = 0; round < 600; round++) {
    const it = pick(itemsIn(Config.g_BagItemsList));
    if (it) pick(deeds)?.(it);
    if (round % 3 === 0) exchange();
    if (round % 30 !== 0) continue;
    exchange();
    const { client, server } = belongings();
    expect(client, `round ${round}`).toEqual(server);
  }
  exchange();
  // The server answers a request to store an item only when it refuses it.
  const waiting = Config.g_itemRequests.filter(({ isSilent }) => !isSilent);
  expect(waiting.map(({ ident, item }) => [ident, item.s.Name])).toEqual([]);
});
