import { type MonsterKind, monsters, npcs } from '../data/cast';
import { maps } from '../data/maps';
import { hasRoom } from '../items/belongings';
import { give, makeItem } from '../items/handing';
import { MADE } from '../items/item';
import { pursesOf } from '../items/purse';
import { post } from '../social/mails';
import type { Character } from './character';
import { Extra } from './extras';
import { Monster } from './monsters';
import { natures } from './monsters.data';
import { teleport } from './places';
import type { Realm } from './realm';

/** What a test may want to happen in the world. Orders without an account are for all players. */
export interface WorldOrders {
  /** Moves the world's clock forward by so many milliseconds at once. */
  pass?: number;
  /** Puts players on another cell or another map, or turns them. */
  place?: { account?: string; map?: string; x?: number; y?: number; dir?: number };
  /** Puts items into the bags, by name and number, and money into the purses. */
  give?: { account?: string; items?: Readonly<Record<string, number>>; gold?: number; ingots?: number; ore?: number };
  /** Sends the players a mail, with items by name and number. */
  mail?: { account?: string; title: string; text?: string; items?: Readonly<Record<string, number>>; days?: number };
  /** Does so much harm to the players; below 0 it heals. */
  hurt?: { account?: string; power: number };
  /** Fills the screen around the players with actors that can't be fought; `moving` of them walk up and down. */
  spawn?: { count: number; moving?: number; kind?: MonsterKind | 'player'; radius?: number };
  /** Puts monsters near the players that fight and can be killed. */
  hunt?: { kind: MonsterKind; count?: number };
  /** Removes the actors that `spawn` has added. */
  clear?: boolean;
  /** Makes all orders of the auction house so many milliseconds older. */
  age?: number;
  /** Monsters leave players alone. */
  peace?: boolean;
}

function place(realm: Realm, character: Character, to: NonNullable<WorldOrders['place']>) {
  const map = to.map === undefined ? character.map : maps.find(({ file }) => file === to.map);
  if (!map) throw new Error(`there is no map ${to.map}`);
  character.dir = to.dir ?? character.dir;
  teleport(realm, character, map, { x: to.x ?? map.start.x, y: to.y ?? map.start.y });
  if (to.dir !== undefined) realm.tellAll(character, character.appearance('TURN'));
}

function hand(
  realm: Realm,
  character: Character,
  { items = {}, gold = 0, ingots = 0, ore = 0 }: NonNullable<WorldOrders['give']>,
) {
  const things = Object.entries(items);
  if (!hasRoom(character.items, things.length)) throw new Error(`${character.name} has no room for that`);
  for (const [name, count] of things) give(character, makeItem(realm, name, count, { how: MADE.given }));
  character.items.gold += gold;
  character.items.ingots += ingots;
  character.items.ore += ore;
  character.send(...pursesOf(character));
}

function write(character: Character, { title, text = '', items = {}, days = 0 }: NonNullable<WorldOrders['mail']>) {
  const things = Object.entries(items).map(([name, count]) => ({ name, count }));
  post(character, { from: npcs.elder.name, title, text, things, days });
}

function spawn(realm: Realm, around: Character, orders: NonNullable<WorldOrders['spawn']>) {
  const { count, moving = 0, kind, radius = 10 } = orders;
  if (kind && kind !== 'player' && !Object.hasOwn(monsters, kind)) throw new Error(`there is no monster ${kind}`);
  for (let i = 0; i < count; i++) {
    const cell = realm.freeNear(around.map, around, radius);
    const moves = i < moving;
    realm.add(new Extra(realm, around.map, cell, kind, moves));
  }
}

function hunt(realm: Realm, { map, x, y }: Character, { kind, count = 1 }: NonNullable<WorldOrders['hunt']>) {
  const nature = natures[kind];
  if (!nature) throw new Error(`there is no monster ${kind}`);
  for (let i = 0; i < count; i++) realm.add(new Monster(realm, { kind, map, x, y, count: 1, radius: 3 }, nature));
}

export function obeyInWorld(realm: Realm, characters: readonly Character[], orders: WorldOrders) {
  if (orders.peace !== undefined) realm.isPeaceful = orders.peace;
  if (orders.age) for (const order of realm.shared.auction.orders) order.since -= orders.age;
  for (const character of characters) {
    const isMeant = ({ account }: { account?: string }) => !account || character.player?.account.name === account;
    if (orders.place && isMeant(orders.place)) place(realm, character, orders.place);
    if (orders.give && isMeant(orders.give)) hand(realm, character, orders.give);
    if (orders.mail && isMeant(orders.mail)) write(character, orders.mail);
    if (orders.hurt && isMeant(orders.hurt)) {
      const { power } = orders.hurt;
      if (power < 0) character.recover(-power);
      else character.suffer(power, undefined, 'poison');
    }
    if (orders.spawn) spawn(realm, character, orders.spawn);
    if (orders.hunt) hunt(realm, character, orders.hunt);
  }
  if (orders.clear) for (const actor of [...realm.actors.values()]) if (actor instanceof Extra) realm.remove(actor);
}
