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

/** A thing as it is by now: how much is left of it, and how sharp it is. */
export const known = ({ MakeIndex, Dura, s }: TClientItem) => `${MakeIndex}: ${Dura}, ${s.MaxDC}`;
const kept = (item: Item) => `${item.id}: ${item.dura}, ${kindOf(item).MaxDC ?? 0}`;
const mine = (list: readonly ItemSlot[]) => held(list).map(known).sort();
const theirs = (list: readonly Item[] = []) => list.map(kept).sort();
const wornBy = (list: readonly ItemSlot[]) => list.flatMap((one, slot) => (one ? [`${slot}: ${known(one)}`] : []));
const dressed = (worn: Readonly<Record<number, Item>> = {}) =>
  Object.entries(worn).map(([slot, item]) => `${slot}: ${kept(item)}`);

/** The client in a world of its own, in the same program. */
export function enterWorld(seed: string, level = 60) {
  const faults = new Faults();
  const shared = freshShared();
  let world = createWorld({ seed, faults, shared });
  const role: Role = { name: '青云', job: 0, sex: 0, level };
  const news: Packet[] = [];
  let lastItem = 1_000_000;
  const send = (one: Packet | string) => void (typeof one !== 'string' && news.push(one));
  const player = { account: { name: 'test' }, role, macKey: '', cut() {}, send } as Player;
  /** So much of what is on its way arrives, each way. Answers may be late: more may have been asked meanwhile. */
  const exchange = (requests = Infinity, answers = Infinity) => {
    for (const message of asked.splice(0, requests)) world.answer(player, message);
    for (const one of news.splice(0, answers)) tell(one);
  };
  /** What is on its way is lost, and the player comes back: to the same servers, or to others that read what these kept. */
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
    ...{ role, shared, faults, exchange, ask, cut },
    /** Goes to one of the townspeople, by what stands over his name. */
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
          // What is offered to others stays the player's own until they take it.
          bag: mine([...Config.g_BagItemsList, ...Config.g_MyJiaoYiList, ...Config.g_boxItemArr]),
          store: mine(Config.g_StoreItemList),
          worn: wornBy(Config.g_UserItemList),
          hero: mine(Config.g_HeroBagItemsList),
          heroWears: wornBy(Config.g_HeroItemList),
        },
        server: {
          bag: theirs(items?.bag),
          // It is told when it is opened.
          store: Config.g_StoreCount < 0 ? [] : theirs(items?.warehouse),
          worn: dressed(items?.worn),
          hero: theirs(companions?.bag),
          heroWears: dressed(companions?.worn),
        },
      };
    },
  };
}
