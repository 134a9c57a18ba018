import { type MonsterKind, monsters, npcs } from '../data/cast';
import { maps } from '../data/maps';
import { giveItem, makeItem } from '../items/bag';
import { hasBagSpace } from '../items/inventory';
import { ITEM_ORIGIN } from '../items/item';
import { balanceMessages } from '../items/purse';
import { deliverMail } from '../social/mails';
import type { Character } from './character';
import { CrowdActor } from './crowd';
import { teleport } from './map-changes';
import { Monster } from './monsters';
import { monsterStats } from './monsters.data';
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

/** Carries out the order `place` of a test. */
function placeCharacter(realm: Realm, character: Character, order: NonNullable<WorldOrders['place']>) {
  const map = order.map === undefined ? character.map : maps.find(({ file }) => file === order.map);
  if (!map) throw new Error(`there is no map ${order.map}`);
  character.dir = order.dir ?? character.dir;
  teleport(realm, character, map, { x: order.x ?? map.start.x, y: order.y ?? map.start.y });
  if (order.dir !== undefined) realm.broadcast(character, character.messageWithLook('TURN'));
}

/** Carries out the order `give` of a test. */
function giveItems(
  realm: Realm,
  character: Character,
  { items = {}, gold = 0, ingots = 0, ore = 0 }: NonNullable<WorldOrders['give']>,
) {
  const itemCounts = Object.entries(items);
  if (!hasBagSpace(character.items, itemCounts.length)) throw new Error(`${character.name} has no room for that`);
  for (const [name, count] of itemCounts) giveItem(character, makeItem(realm, name, count, { how: ITEM_ORIGIN.given }));
  character.items.gold += gold;
  character.items.ingots += ingots;
  character.items.ore += ore;
  character.send(...balanceMessages(character));
}

/** Carries out the order `mail` of a test. */
function sendMail(character: Character, { title, text = '', items = {}, days = 0 }: NonNullable<WorldOrders['mail']>) {
  const itemCounts = Object.entries(items).map(([name, count]) => ({ name, count }));
  deliverMail(character, { from: npcs.elder.name, title, text, things: itemCounts, days });
}

/** Carries out the order `spawn` of a test: fills the screen with actors that can't be fought. */
function spawnCrowd(realm: Realm, character: Character, orders: NonNullable<WorldOrders['spawn']>) {
  const { count, moving = 0, kind, radius = 10 } = orders;
  if (kind && kind !== 'player' && !Object.hasOwn(monsters, kind)) throw new Error(`there is no monster ${kind}`);
  for (let i = 0; i < count; i++) {
    const cell = realm.findFreeCell(character.map, character, radius);
    const isMoving = i < moving;
    realm.add(new CrowdActor(realm, character.map, cell, kind, isMoving));
  }
}

/** Carries out the order `hunt` of a test: puts monsters that fight beside a player. */
function spawnMonstersNear(
  realm: Realm,
  { map, x, y }: Character,
  { kind, count = 1 }: NonNullable<WorldOrders['hunt']>,
) {
  const stats = monsterStats[kind];
  if (!stats) throw new Error(`there is no monster ${kind}`);
  for (let i = 0; i < count; i++) realm.add(new Monster(realm, { kind, map, x, y, count: 1, radius: 3 }, stats));
}

/** Carries out what a test has asked for. */
export function carryOutWorldOrders(realm: Realm, characters: readonly Character[], orders: WorldOrders) {
  const { peace: isPeaceful, age: auctionAgeMs } = orders;
  if (isPeaceful !== undefined) realm.isPeaceful = isPeaceful;
  if (auctionAgeMs) for (const order of realm.shared.auction.orders) order.since -= auctionAgeMs;
  for (const character of characters) {
    const isAddressed = ({ account }: { account?: string }) => !account || character.session?.account.name === account;
    if (orders.place && isAddressed(orders.place)) placeCharacter(realm, character, orders.place);
    if (orders.give && isAddressed(orders.give)) giveItems(realm, character, orders.give);
    if (orders.mail && isAddressed(orders.mail)) sendMail(character, orders.mail);
    if (orders.hurt && isAddressed(orders.hurt)) {
      const { power } = orders.hurt;
      if (power < 0) character.recover(-power);
      else character.takeDamage(power, undefined, 'poison');
    }
    if (orders.spawn) spawnCrowd(realm, character, orders.spawn);
    if (orders.hunt) spawnMonstersNear(realm, character, orders.hunt);
  }
  if (orders.clear)
    for (const actor of [...realm.actors.values()]) if (actor instanceof CrowdActor) realm.remove(actor);
}
