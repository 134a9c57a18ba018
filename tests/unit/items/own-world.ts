import type { Role } from '../../../sandbox/accounts';
import { Faults } from '../../../sandbox/faults';
import { type Item, kindOf } from '../../../sandbox/items/item';
import { freshSharedData } from '../../../sandbox/shared-data';
import { createWorld } from '../../../sandbox/world/index';
import type { Session } from '../../../sandbox/world/session';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { actorBodies } from '../../../src/defs/provisional/bodies';
import type { ItemSlot, TClientItem } from '../../../src/defs/records/item';
import { resetItemRequests } from '../../../src/items/lists/requests-in-flight';
import { clearInFlight } from '../../../src/net/in-flight';
import { encodePacket, type Message, type Packet, packet, readMessage } from '../../../src/net/message';
import { deliver, sentRequests } from './belongings';

/** A packet as the other side receives it. */
const encodeAndRead = (sent: Packet) => readMessage(encodePacket(sent)) as Message;
/** The items of a list without its empty places. */
export const itemsIn = (list: readonly ItemSlot[]) => list.filter((it): it is TClientItem => it !== null);

/** Describes one of the client's items: its id with its durability (or count) and its attack, which can change. */
export const describeItem = ({ MakeIndex, Dura, s }: TClientItem) => `${MakeIndex}: ${Dura}, ${s.MaxDC}`;
const describeItems = (list: readonly ItemSlot[]) => itemsIn(list).map(describeItem).sort();
const describeWorn = (list: readonly ItemSlot[]) =>
  list.flatMap((item, slot) => (item ? [`${slot}: ${describeItem(item)}`] : []));

/** The same for the server's items. */
const describeServerItem = (item: Item) => `${item.id}: ${item.dura}, ${kindOf(item).MaxDC ?? 0}`;
const describeServerItems = (list: readonly Item[] = []) => list.map(describeServerItem).sort();
const describeServerWorn = (worn: Readonly<Record<number, Item>> = {}) =>
  Object.entries(worn).map(([slot, item]) => `${slot}: ${describeServerItem(item)}`);

/** Puts the client into a sandbox world of its own, in the same process. */
export function enterWorld(seed: string, level = 60) {
  const faults = new Faults();
  const shared = freshSharedData();
  let world = createWorld({ seed, faults, shared });
  const role: Role = { name: '青云', job: 0, sex: 0, level };
  /** Messages on their way to the client. Those on their way to the server are in `sentRequests`. */
  const messages: Packet[] = [];
  let lastItemId = 1_000_000;
  const send = (message: Packet | string) => {
    if (typeof message !== 'string') messages.push(message);
  };
  const player = { account: { name: 'test' }, role, macKey: '', disconnect() {}, send } as Session;
  /**
   * Delivers waiting requests to the server, then waiting messages to the client: all of them, or the first so many. If
   * answers are held back like this, a test can send more requests before they arrive.
   */
  const exchange = (requestCount = Infinity, messageCount = Infinity) => {
    for (const request of sentRequests.splice(0, requestCount)) world.answer(player, request);
    for (const message of messages.splice(0, messageCount)) deliver(message);
  };
  /**
   * Cuts the connection and drops all waiting messages. Then the player logs in again. With `isRestart`, the server is
   * restarted meanwhile and reads its saved data.
   */
  const cut = (isRestart = false) => {
    world.leave(player);
    if (isRestart) {
      world.savePositions();
      // More than a test ever makes, so that no new item gets the id of an old one.
      lastItemId += 10_000;
      const saved = JSON.parse(JSON.stringify({ shared, parts: role.parts }));
      role.parts = saved.parts;
      world = createWorld({ seed: `${seed} again`, faults, shared: saved.shared, lastItemId });
    }
    sentRequests.length = 0;
    messages.length = 0;
    clearInFlight();
    resetItemRequests();
    world.enter(player);
    world.answer(player, encodeAndRead(packet(CM.NOTICE_REPLY)));
  };
  /** Sends a request and waits for its answers. */
  const ask = (...request: Parameters<typeof packet>) => {
    world.answer(player, encodeAndRead(packet(...request)));
    exchange();
  };
  world.enter(player);
  world.carryOutOrders({ peace: true, place: { map: 'town' } });
  world.answer(player, encodeAndRead(packet(CM.NOTICE_REPLY)));
  const people = messages.filter(({ ident }) => ident === SM.TURN);
  exchange();
  return {
    get world() {
      return world;
    },
    role,
    shared,
    faults,
    exchange,
    ask,
    cut,
    /** Goes to the NPC with this trade, which stands in brackets above his name. */
    npc(trade: string) {
      const found = people.find((person) => actorBodies.TURN.read(encodeAndRead(person)).name.includes(`[${trade}]`));
      const { record: id = 0, param: x = 0, tag: y = 0 } = found ?? {};
      Config.G_NPC_ID = id;
      world.carryOutOrders({ place: { x, y: y + 2 } });
      exchange();
      return { choose: (text: string) => ask(CM.MERCHANTDLGSELECT, { record: Config.G_NPC_ID, text }) };
    },
    /** All that the player and his hero have, as the client and as the server knows it. */
    belongings() {
      const { items, companions } = role.parts ?? {};
      return {
        client: {
          // Items that the player offers to others stay his own until they are taken.
          bag: describeItems([...Config.g_BagItemsList, ...Config.g_MyJiaoYiList, ...Config.g_boxItemArr]),
          store: describeItems(Config.g_StoreItemList),
          worn: describeWorn(Config.g_UserItemList),
          hero: describeItems(Config.g_HeroBagItemsList),
          heroWears: describeWorn(Config.g_HeroItemList),
        },
        server: {
          bag: describeServerItems(items?.bag),
          // The client learns what is in the warehouse only when it is opened.
          store: Config.g_StoreCount < 0 ? [] : describeServerItems(items?.warehouse),
          worn: describeServerWorn(items?.worn),
          hero: describeServerItems(companions?.bag),
          heroWears: describeServerWorn(companions?.worn),
        },
      };
    },
  };
}
