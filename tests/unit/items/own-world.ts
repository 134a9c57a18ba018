import type { Role } from '../../../sandbox/accounts';
import { Faults } from '../../../sandbox/faults';
import { type Item, kindOf } from '../../../sandbox/items/item';
import { freshShared } from '../../../sandbox/shared';
import { createWorld } from '../../../sandbox/world/index';
import type { Player } from '../../../sandbox/world/player';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { actorBodies } from '../../../src/defs/provisional/bodies';
import type { ItemSlot, TClientItem } from '../../../src/defs/records/item';
import { forgetRequests } from '../../../src/items/lists/requests-in-flight';
import { type Message, messageText, type Packet, packet, readMessage } from '../../../src/net/message';
import { forgetSent } from '../../../src/net/under-way';
import { asked, tell } from './belongings';

const read = (one: Packet) => readMessage(messageText(one)) as Message;
export const held = (list: readonly ItemSlot[]) => list.filter((it): it is TClientItem => it !== null);

/** An item's id with the values that change: its durability (or count) and its attack. */
export const known = ({ MakeIndex, Dura, s }: TClientItem) => `${MakeIndex}: ${Dura}, ${s.MaxDC}`;
const kept = (item: Item) => `${item.id}: ${item.dura}, ${kindOf(item).MaxDC ?? 0}`;
const mine = (list: readonly ItemSlot[]) => held(list).map(known).sort();
const theirs = (list: readonly Item[] = []) => list.map(kept).sort();
const wornBy = (list: readonly ItemSlot[]) => list.flatMap((one, slot) => (one ? [`${slot}: ${known(one)}`] : []));
const dressed = (worn: Readonly<Record<number, Item>> = {}) =>
  Object.entries(worn).map(([slot, item]) => `${slot}: ${kept(item)}`);

/** Puts the client into a sandbox world of its own, in the same process. */
export function enterWorld(seed: string, level = 60) {
  const faults = new Faults();
  const shared = freshShared();
  let world = createWorld({ seed, faults, shared });
  const role: Role = { name: '青云', job: 0, sex: 0, level };
  const news: Packet[] = [];
  let lastItem = 1_000_000;
  const send = (one: Packet | string) => void (typeof one !== 'string' && news.push(one));
  const player = { account: { name: 'test' }, role, macKey: '', cut() {}, send } as Player;
  /**
   * Delivers waiting requests to the server, then waiting messages to the client: all of them, or the first so many. If
   * answers are held back like this, a test can send more requests before they arrive.
   */
  const exchange = (requests = Infinity, answers = Infinity) => {
    for (const message of asked.splice(0, requests)) world.answer(player, message);
    for (const one of news.splice(0, answers)) tell(one);
  };
  /**
   * Cuts the connection and drops all waiting messages. Then the player logs in again. With `isRestart`, the server is
   * restarted meanwhile and reads its saved data.
   */
  const cut = (isRestart = false) => {
    world.leave(player);
    if (isRestart) {
      world.remember();
      lastItem += 10_000;
      const kept = JSON.parse(JSON.stringify({ shared, parts: role.parts }));
      role.parts = kept.parts;
      world = createWorld({ seed: `${seed} again`, faults, shared: kept.shared, lastItem });
    }
    for (const way of [asked, news]) way.length = 0;
    forgetSent();
    forgetRequests();
    world.enter(player);
    world.answer(player, read(packet(CM.NOTICE_REPLY)));
  };
  const ask = (...request: Parameters<typeof packet>) => {
    world.answer(player, read(packet(...request)));
    exchange();
  };
  world.enter(player);
  world.order({ peace: true, place: { map: 'town' } });
  world.answer(player, read(packet(CM.NOTICE_REPLY)));
  const people = news.filter(({ ident }) => ident === SM.TURN);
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
      const found = people.find((turn) => actorBodies.TURN.read(read(turn)).name.includes(`[${trade}]`));
      const { record = 0, param: x = 0, tag = 0 } = found ?? {};
      Config.G_NPC_ID = record;
      world.order({ place: { x, y: tag + 2 } });
      exchange();
      return { choose: (text: string) => ask(CM.MERCHANTDLGSELECT, { record: Config.G_NPC_ID, text }) };
    },
    /** All that the player and his hero have, as the client and as the server knows it. */
    belongings() {
      const { items, companions } = role.parts ?? {};
      return {
        client: {
          // Items that the player offers to others stay his own until they are taken.
          bag: mine([...Config.g_BagItemsList, ...Config.g_MyJiaoYiList, ...Config.g_boxItemArr]),
          store: mine(Config.g_StoreItemList),
          worn: wornBy(Config.g_UserItemList),
          hero: mine(Config.g_HeroBagItemsList),
          heroWears: wornBy(Config.g_HeroItemList),
        },
        server: {
          bag: theirs(items?.bag),
          // The client learns what is in the warehouse only when it is opened.
          store: Config.g_StoreCount < 0 ? [] : theirs(items?.warehouse),
          worn: dressed(items?.worn),
          hero: theirs(companions?.bag),
          heroWears: dressed(companions?.worn),
        },
      };
    },
  };
}
