import { expect, test } from 'vitest';
import type { Role } from '../../../sandbox/accounts';
import { seeded } from '../../../sandbox/data/random';
import { Faults } from '../../../sandbox/faults';
import { createWorld } from '../../../sandbox/world/index';
import type { Player } from '../../../sandbox/world/player';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as Cell } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { splitActorBody } from '../../../src/defs/provisional/bodies';
import type { ItemSlot, TClientItem } from '../../../src/defs/records/item';
import { dropOnCell } from '../../../src/items/drop-rules';
import { equipmentItems, toUnloadEquip } from '../../../src/items/item-moves';
import { delBagItemByName, delBagItems } from '../../../src/items/lists/bag';
import { ask } from '../../../src/items/lists/requests-in-flight';
import { blessbottle, sendDropItem } from '../../../src/items/net/requests';
import { getItemType } from '../../../src/items/rules/slots';
import { checkItemCanBreakUp, stackCount } from '../../../src/items/rules/stacks';
import { type Message, messageText, type Packet, packet, readMessage } from '../../../src/net/message';
import { DecodeString } from '../../../src/net/sixbit';
import { asked, be, tell, useBelongings } from './belongings';

useBelongings();

const read = (one: Packet) => readMessage(messageText(one)) as Message;

test('a restless owner whose every second wish is refused: client and server hold the same things', () => {
  const faults = new Faults();
  const world = createWorld({ seed: 'hoard', faults });
  const role: Role = { name: '青云', job: 0, sex: 0, level: 60 };
  const news: Packet[] = [];
  const send = (one: Packet | string) => void (typeof one !== 'string' && news.push(one));
  const player = { account: { name: 'test' }, role, macKey: '', cut() {}, send } as Player;
  const random = seeded('h');
  const pick = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];
  be({ MaxWeight: 9999 });

  /** What is on its way, each way. Answers may be late: more may have been asked meanwhile. */
  const exchange = () => {
    for (const message of asked.splice(0)) world.answer(player, message);
    for (const one of news.splice(0)) tell(one);
  };
  world.enter(player);
  world.order({ peace: true, place: { map: 'town', x: 55, y: 43 } });
  world.answer(player, read(packet(CM.NOTICE_REPLY)));
  const keeper = news.find(
    ({ ident, body }) => ident === SM.TURN && DecodeString(splitActorBody(body).name)?.includes('[仓库]'),
  );
  exchange();
  world.answer(player, read(packet(CM.MERCHANTDLGSELECT, { record: keeper?.record ?? 0, text: '@storage' })));
  exchange();
  expect(Config.g_StoreCount).toBeGreaterThan(20);
  faults.refuse([], { every: 2 });

  const held = (list: readonly ItemSlot[]) => list.filter((it): it is TClientItem => it !== null);
  const drop = (from: Cell, list: ItemSlot[], to: Cell, target: ItemSlot[]) => {
    const itemData = pick(held(list));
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
    (it: TClientItem) => ask(sendDropItem(it, 1), it) && delBagItems(it.MakeIndex),
    (it: TClientItem) =>
      checkItemCanBreakUp(it) && stackCount(it) > 1 && ask(blessbottle(it, 1), it) && delBagItems(it.MakeIndex),
    () => {
      const worn = pick(held(Config.g_UserItemList));
      if (worn) toUnloadEquip(worn, Config.g_UserItemList.indexOf(worn));
    },
    () => drop(Cell.bagItem, Config.g_BagItemsList, Cell.bagItem, Config.g_BagItemsList),
    () => drop(Cell.bagItem, Config.g_BagItemsList, Cell.wareHouseItem, Config.g_StoreItemList),
    () => drop(Cell.wareHouseItem, Config.g_StoreItemList, Cell.bagItem, Config.g_BagItemsList),
    () => drop(Cell.HumanItem, Config.g_UserItemList, Cell.bagItem, Config.g_BagItemsList),
  ];
  const state = (list: readonly { id: number; dura: number }[]) => list.map(({ id, dura }) => `${id}: ${dura}`).sort();
  const client = (list: readonly ItemSlot[]) => state(held(list).map((it) => ({ id: it.MakeIndex, dura: it.Dura })));
  for (let round = 0; round < 600; round++) {
    const it = pick(held(Config.g_BagItemsList));
    if (it) pick(deeds)?.(it);
    if (round % 3 === 0) exchange();
    if (round % 30 !== 0) continue;
    exchange();
    const own = role.parts?.items;
    expect([client(Config.g_BagItemsList), client(Config.g_StoreItemList)], `round ${round}`).toEqual([
      state(own?.bag ?? []),
      state(own?.warehouse ?? []),
    ]);
    expect(Config.g_UserItemList.flatMap((one, slot) => (one ? [[slot, one.MakeIndex]] : []))).toEqual(
      Object.entries(own?.worn ?? {}).map(([slot, { id }]) => [Number(slot), id]),
    );
  }
  exchange();
  expect(Config.g_itemRequests.map(({ ident, item }) => [ident, item.s.Name])).toEqual([]);
});
