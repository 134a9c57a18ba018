import type { Packet } from '../../src/net/message';
import { refuse, refuseExplained } from '../answers';
import { notice, remarks } from '../social/speech';
import { tell } from '../tell';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { bagSize } from './belongings';
import { duraOf } from './counts';
import { type Item, itemRecord, kindNamed, kindOf, type Origin } from './item';
import { isTitle } from './item-kind';

/** Marks an item that comes back to the bag. The client offers to wear new items, but not these. */
const RETURNED = 2;

/** Refuses the request if the player is dead; a chat line says so. */
export function needLife(character: Character) {
  if (!character.dead) return;
  character.send(notice('你已经倒下了，先站起来再说。'));
  refuseExplained();
}

/** Whose bag a request is about: the player's own, or that of his hero. */
export interface Holder {
  /** The bag. Refuses when it can't be used now, for example because the player is dead. */
  bagOf(character: Character): Item[];
  size: (character: Character) => number;
  /** Messages about his bag. */
  ADDITEM: 'ADDITEM' | 'HEROADDITEM';
  UPDATEITEM: 'UPDATEITEM' | 'HEROUPDATEITEM';
}
export const playerHolder: Holder = {
  bagOf(character) {
    needLife(character);
    return character.items.bag;
  },
  size: ({ items }) => bagSize(items),
  ADDITEM: 'ADDITEM',
  UPDATEITEM: 'UPDATEITEM',
};

export const returned = (item: Item, holder = playerHolder): Packet =>
  tell(holder.ADDITEM, { tag: RETURNED, body: itemRecord(item) });
/** Gives an item back that the client has removed from the bag already, if it still belongs to the player. */
export function givenBack({ items }: Character, id: number): Packet[] {
  const item = items.bag.find((one) => one.id === id);
  return item ? [returned(item)] : [];
}
export const updated = (item: Item, holder = playerHolder): Packet =>
  tell(holder.UPDATEITEM, { body: itemRecord(item) });
export const removed = (item: Item): Packet => tell('DELITEM', { body: itemRecord(item) });

export function makeItem(realm: Realm, name: string, count = 1, origin?: Omit<Origin, 'at'>): Item {
  const kind = kindNamed(name);
  return {
    id: realm.newItemId(),
    name,
    dura: duraOf(kind, count),
    duraMax: kind.DuraMax ?? 1,
    ...(origin && { origin: { ...origin, at: Date.now() } }),
  };
}

const TITLE = 1;

/** Puts a new item into the bag, or a new title among the titles. */
export function give(character: Character, item: Item) {
  const { titles, bag } = character.items;
  const titled = isTitle(kindOf(item));
  const list = titled ? titles : bag;
  list.push(item);
  character.send(tell('ADDITEM', { tag: titled ? TITLE : 0, body: itemRecord(item) }));
}

export const goldChanged = ({ items, staked }: Character): Packet =>
  tell('GOLDCHANGED', { record: items.gold - staked });

/** Takes the price, or refuses. Without a `reason` for the client, a chat line says why. */
export function pay(character: Character, price: number, reason?: number) {
  const { items, staked } = character;
  if (price > items.gold - staked) {
    if (reason !== undefined) refuse(reason);
    character.send(notice('你的金币不够。'));
    refuseExplained();
  }
  items.gold -= price;
  character.send(goldChanged(character));
}

/** The item of the bag with this id. Refuses when there is none, or when it is in a deal or at a stall. */
export function ownItem(character: Character, id: number, holder = playerHolder): Item {
  const item = holder.bagOf(character).find((one) => one.id === id) ?? refuse();
  if (!character.pledged.has(item)) return item;
  character.send(...remarks(`${item.name}正在交易或出售，现在不能动。`));
  return refuseExplained();
}

interface Room {
  places?: number;
  reason?: number | undefined;
  holder?: Holder;
}

/** Refuses when the bag has too few free slots. Without a `reason` for the client, a chat line says why. */
export function needRoom(character: Character, { places = 1, reason, holder = playerHolder }: Room = {}) {
  if (holder.bagOf(character).length + places <= holder.size(character)) return;
  if (reason !== undefined) refuse(reason);
  character.send(notice(holder === playerHolder ? '你的包裹满了。' : '你的英雄的包裹满了。'));
  refuseExplained();
}
