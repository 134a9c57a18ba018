import type { Packet } from '../../src/net/message';
import { refuse, refuseExplained } from '../answers';
import { serverPacket } from '../server-packet';
import { importantMessages, systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { duraForCount } from './counts';
import { bagSize } from './inventory';
import { type Item, itemRecord, kindByName, kindOf, type Origin } from './item';
import { isTitle } from './item-kind';

/** Marks an item that comes back to the bag. The client offers to wear new items, but not those that come back. */
const TAG_RETURNED = 2;

/** Refuses the request if the player is dead; a chat line says so. */
export function requireAlive(character: Character) {
  if (!character.dead) return;
  character.send(systemMessage('你已经倒下了，先站起来再说。'));
  refuseExplained();
}

/** Whose bag a request is about: the player's own, or that of his hero. */
export interface BagOwner {
  /** The bag. Refuses when it can't be used now, for example because the player is dead. */
  itemsOf(character: Character): Item[];
  capacityOf: (character: Character) => number;
  /** Messages about his bag. */
  ADDITEM: 'ADDITEM' | 'HEROADDITEM';
  UPDATEITEM: 'UPDATEITEM' | 'HEROUPDATEITEM';
}
/** The player's own bag, for functions that also work with the bag of his hero. */
export const playerBag: BagOwner = {
  itemsOf(character) {
    requireAlive(character);
    return character.items.bag;
  },
  capacityOf: ({ items }) => bagSize(items),
  ADDITEM: 'ADDITEM',
  UPDATEITEM: 'UPDATEITEM',
};

/** Puts an item back into the client's bag. */
export const itemReturnedMessage = (item: Item, holder = playerBag): Packet =>
  serverPacket(holder.ADDITEM, { tag: TAG_RETURNED, body: itemRecord(item) });
/** Puts an item back that the client has removed from the bag already, if it still belongs to the player. */
export function restoreItemMessages({ items }: Character, id: number): Packet[] {
  const item = items.bag.find((bagItem) => bagItem.id === id);
  return item ? [itemReturnedMessage(item)] : [];
}
/** Shows the client the new state of an item in the bag, such as its count. */
export const itemUpdatedMessage = (item: Item, holder = playerBag): Packet =>
  serverPacket(holder.UPDATEITEM, { body: itemRecord(item) });
export const itemRemovedMessage = (item: Item): Packet => serverPacket('DELITEM', { body: itemRecord(item) });

export function makeItem(realm: Realm, name: string, count = 1, origin?: Omit<Origin, 'at'>): Item {
  const kind = kindByName(name);
  return {
    id: realm.newItemId(),
    name,
    dura: duraForCount(kind, count),
    duraMax: kind.DuraMax ?? 1,
    ...(origin && { origin: { ...origin, at: Date.now() } }),
  };
}

const TAG_TITLE = 1;

/** Puts a new item into the bag, or a new title among the titles. */
export function giveItem(character: Character, item: Item) {
  const { titles, bag } = character.items;
  const isNewTitle = isTitle(kindOf(item));
  const list = isNewTitle ? titles : bag;
  list.push(item);
  character.send(serverPacket('ADDITEM', { tag: isNewTitle ? TAG_TITLE : 0, body: itemRecord(item) }));
}

export const goldMessage = ({ items, offeredGold }: Character): Packet =>
  serverPacket('GOLDCHANGED', { record: items.gold - offeredGold });

/** Takes the price, or refuses. Without a `reason` for the client, a chat line says why. */
export function payGold(character: Character, price: number, reason?: number) {
  const { items, offeredGold } = character;
  if (price > items.gold - offeredGold) {
    if (reason !== undefined) refuse(reason);
    character.send(systemMessage('你的金币不够。'));
    refuseExplained();
  }
  items.gold -= price;
  character.send(goldMessage(character));
}

/** The item of the bag with this id. Refuses when there is none, or when it is in a deal or at a stall. */
export function requireItem(character: Character, id: number, holder = playerBag): Item {
  const item = holder.itemsOf(character).find((bagItem) => bagItem.id === id) ?? refuse();
  if (!character.offeredItems.has(item)) return item;
  character.send(...importantMessages(`${item.name}正在交易或出售，现在不能动。`));
  return refuseExplained();
}

interface SpaceOptions {
  slots?: number;
  reason?: number | undefined;
  holder?: BagOwner;
}

/** Refuses when the bag has too few free slots. Without a `reason` for the client, a chat line says why. */
export function requireBagSpace(character: Character, { slots = 1, reason, holder = playerBag }: SpaceOptions = {}) {
  if (holder.itemsOf(character).length + slots <= holder.capacityOf(character)) return;
  if (reason !== undefined) refuse(reason);
  character.send(systemMessage(holder === playerBag ? '你的包裹满了。' : '你的英雄的包裹满了。'));
  refuseExplained();
}
