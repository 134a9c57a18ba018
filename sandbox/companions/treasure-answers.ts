import type { TreasureLogEntry } from '../../src/defs/records/treasure';
import { noReply, refuse } from '../answers';
import { goldMessage, makeItem, requireAlive } from '../items/bag';
import {
  countPieces,
  giveAndStack,
  mergeIntoStacks,
  removePieces,
  requireSpaceFor,
  slotsNeeded,
} from '../items/bag-stacks';
import { countOf, isUsedUp } from '../items/counts';
import { hasBagSpace, removeById } from '../items/inventory';
import { ITEM_ORIGIN, type Item, itemRecord, kindNumberOf, kindOf } from '../items/item';
import { mineralsMessage } from '../items/purse';
import { sampleRecord } from '../items/sample';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';
import {
  BIG_PRIZE,
  DIAMOND,
  DIAMONDS_PER_DRAW,
  goods,
  MIN_VALUABLE_PRICE,
  PILL,
  POINTS_PER_DRAW,
  prizes,
  TICKET,
  TICKETS_PER_DRAW,
} from './treasure.data';

const DRAW_COUNTS = [1, 10, 20];
const WAREHOUSE_SLOTS = 260;
const MAX_LOG_ENTRIES = 50;
const BAG_FULL = -1;
const DRAW_FAILURE = { diamonds: -1, bagFull: -2, warehouseFull: -3 } as const;
const EXCHANGE_FAILURE = { unknown: -1, score: -2, usedUp: -3, bagFull: -4 } as const;

/** Contains each prize as many times as it comes in a thousand draws. */
const weightedPrizes = prizes.flatMap((prize) => {
  const [, , frequency] = prize;
  return Array.from({ length: frequency }, () => prize);
});

const prizeLogs = new WeakMap<Realm, TreasureLogEntry[]>();
/** Prizes that all players have won in the treasure hunt, the latest first, for the list in its window. */
function prizeLogOf(realm: Realm): TreasureLogEntry[] {
  const log = prizeLogs.get(realm) ?? [];
  prizeLogs.set(realm, log);
  return log;
}

/** What a player can pay with in the treasure window. */
const treasureBalance = (character: Character) => ({
  diamond: character.items.diamonds,
  point: character.savedData.treasure.score,
  ticketNum: countPieces(character, TICKET),
});

/** What the player can pay with, and the latest prizes of himself and of all players. */
const treasureStateMessage = (realm: Realm, character: Character) =>
  serverPacket('HERO_TREASURE_FIND_EXCHANGE', {
    body: { ...treasureBalance(character), sysLog: prizeLogOf(realm), log: character.savedData.treasure.log },
  });

/** Draws one prize in the treasure hunt. It goes into the treasure warehouse, from where the player can take it. */
function winPrize({ realm, character }: WorldRequest) {
  const { warehouse, log } = character.savedData.treasure;
  const [name, count] = realm.pickRandom(weightedPrizes) ?? prizes[0];
  const prize = makeItem(realm, name, count, { how: ITEM_ORIGIN.chest, whose: character.name, what: '英雄寻宝' });
  for (const stack of mergeIntoStacks(prize, warehouse))
    character.send(serverPacket('UPDATE_XUNBAOITEM', { body: itemRecord(stack) }));
  if (!isUsedUp(prize)) warehouse.push(prize);
  for (const entries of [log, prizeLogOf(realm)]) {
    entries.unshift({ itemId: kindNumberOf(name), playerName: character.name, time: Math.floor(Date.now() / 1000) });
    entries.splice(MAX_LOG_ENTRIES);
  }
}

/** Takes tickets if there are enough of them. Else the player buys pills for diamonds: each comes with a free draw. */
function payForDraws({ realm, character }: WorldRequest, drawCount: number) {
  const { items, savedData } = character;
  if (savedData.treasure.warehouse.length + drawCount > WAREHOUSE_SLOTS) refuse(DRAW_FAILURE.warehouseFull);
  if (countPieces(character, TICKET) >= TICKETS_PER_DRAW * drawCount)
    return removePieces(character, TICKET, TICKETS_PER_DRAW * drawCount);
  if (items.diamonds < DIAMONDS_PER_DRAW * drawCount) refuse(DRAW_FAILURE.diamonds);
  const pills = makeItem(realm, PILL, drawCount, { how: ITEM_ORIGIN.shop, whose: character.name });
  requireSpaceFor(character, pills, drawCount, DRAW_FAILURE.bagFull);
  items.diamonds -= DIAMONDS_PER_DRAW * drawCount;
  character.send(mineralsMessage(character));
  giveAndStack(character, pills);
}

const hasRoomFor = (character: Character, item: Item) => hasBagSpace(character.items, slotsNeeded(character, item));

/** Sells the cheap items of the treasure warehouse. */
export function sellCheapTreasure(character: Character) {
  const { warehouse } = character.savedData.treasure;
  const priceOf = (item: Item) => (kindOf(item).Price ?? 0) * countOf(item);
  const cheapItems = warehouse.filter((item) => (kindOf(item).Price ?? 0) < MIN_VALUABLE_PRICE);
  if (!cheapItems.length) return character.send(systemMessage('仓库里没有可以回收的东西。'));
  const gold = Math.floor(cheapItems.reduce((sum, item) => sum + priceOf(item), 0) / 2);
  for (const { id } of cheapItems) removeById(warehouse, id);
  character.items.gold += gold;
  // On one message, the client removes all items of that kind.
  const oneOfEachKind = new Map(cheapItems.map((item) => [item.name, item]));
  for (const item of oneOfEachKind.values())
    character.send(serverPacket('DELETE_XUNBAOITEM', { body: itemRecord(item) }));
  character.send(goldMessage(character), systemMessage(`回收了 ${cheapItems.length} 件宝物，得到 ${gold} 金币。`));
}

/** Fills the treasure window: what can be won, and what a draw costs. */
export function sendTreasureInfo({ character }: WorldRequest) {
  const { diamond, point, ticketNum } = treasureBalance(character);
  const info = {
    diamond,
    point,
    ticketNum,
    bigId: kindNumberOf(BIG_PRIZE),
    ticketId: kindNumberOf(TICKET),
    diamondId: kindNumberOf(DIAMOND),
    diamondCost: DIAMONDS_PER_DRAW,
    ticketCost: TICKETS_PER_DRAW,
    previewIds: prizes.map(([name]) => kindNumberOf(name)),
  };
  const items = [
    ...prizes.map(([name, count]) => sampleRecord(name, count)),
    sampleRecord(DIAMOND),
    sampleRecord(TICKET),
  ];
  character.send(serverPacket('HERO_TREASURE_FIND_LIST', { body: { items, info } }));
}

export const treasureAnswers: WorldHandlers = {
  HERO_TREASURE_FIND_LIST: {
    handle: sendTreasureInfo,
    refusal: noReply,
  },

  HERO_TREASURE_FIND_EXCHANGE: {
    handle: (request) => {
      const { realm, character, message } = request;
      const { record: drawCount } = message;
      if (drawCount) {
        if (!DRAW_COUNTS.includes(drawCount)) refuse(DRAW_FAILURE.diamonds);
        requireAlive(character);
        payForDraws(request, drawCount);
        for (let i = 0; i < drawCount; i++) winPrize(request);
        character.savedData.treasure.score += POINTS_PER_DRAW * drawCount;
      }
      character.send(treasureStateMessage(realm, character));
    },
    refusal: (_request, reason = DRAW_FAILURE.diamonds) =>
      serverPacket('HERO_TREASURE_FIND_EXCHANGE', { record: reason }),
  },

  HERO_TREASURE_WAREHOUSE_LIST: {
    handle: ({ character }) => {
      const items = character.savedData.treasure.warehouse.map(itemRecord);
      character.send(serverPacket('HERO_TREASURE_WAREHOUSE_LIST', { body: { items } }));
    },
    refusal: noReply,
  },

  HERO_TREASURE_WAREHOUSE_ONKEY_GET: {
    handle: ({ character }) => {
      const { warehouse } = character.savedData.treasure;
      for (const item of [...warehouse]) {
        if (!hasRoomFor(character, item)) continue;
        removeById(warehouse, item.id);
        giveAndStack(character, item);
      }
      character.send(serverPacket('HERO_TREASURE_WAREHOUSE_ONKEY_GET', { record: warehouse.length ? BAG_FULL : 0 }));
    },
    refusal: () => serverPacket('HERO_TREASURE_WAREHOUSE_ONKEY_GET', { record: BAG_FULL }),
  },

  HERO_TREASURE_SOCRE_LIST: {
    handle: ({ character }) => {
      const { exchanged } = character.savedData.treasure;
      const info = goods.map(({ name, num, ...good }) => ({
        ...good,
        itemId: kindNumberOf(name),
        num: num - (exchanged[name] ?? 0),
      }));
      character.send(
        serverPacket('HERO_TREASURE_SOCRE_LIST', {
          body: { items: goods.map(({ name }) => sampleRecord(name)), info },
        }),
      );
    },
    refusal: noReply,
  },

  HERO_TREASURE_SCORE_EXCHANGE: {
    handle: ({ realm, character, message: { record: itemId } }) => {
      const { treasure } = character.savedData;
      const { name, point, count, num } =
        goods.find((good) => kindNumberOf(good.name) === itemId) ?? refuse(EXCHANGE_FAILURE.unknown);
      const boughtCount = treasure.exchanged[name] ?? 0;
      if (boughtCount >= num) refuse(EXCHANGE_FAILURE.usedUp);
      if (treasure.score < point) refuse(EXCHANGE_FAILURE.score);
      const item = makeItem(realm, name, count, { how: ITEM_ORIGIN.shop, whose: character.name });
      requireSpaceFor(character, item, count, EXCHANGE_FAILURE.bagFull);
      treasure.score -= point;
      treasure.exchanged[name] = boughtCount + 1;
      giveAndStack(character, item);
      const body = { point: treasure.score, itemId, num: num - boughtCount - 1 };
      character.send(serverPacket('HERO_TREASURE_SCORE_EXCHANGE', { body }));
    },
    refusal: (_request, reason = EXCHANGE_FAILURE.unknown) =>
      serverPacket('HERO_TREASURE_SCORE_EXCHANGE', { record: reason }),
  },
};
