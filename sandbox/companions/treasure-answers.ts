import type { TreasureLogEntry } from '../../src/defs/records/treasure';
import { refuse, silence } from '../answers';
import { hasRoom, takeOut } from '../items/belongings';
import { collect, moveToStacks, needRoomFor, piecesOf, placesFor, spendPieces } from '../items/collecting';
import { countOf, isUsedUp } from '../items/counts';
import { goldChanged, makeItem, needLife } from '../items/handing';
import { type Item, itemRecord, kindOf, MADE, numberOf } from '../items/item';
import { mineralsOf } from '../items/purse';
import { sample } from '../items/sample';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import {
  BIG_PRIZE,
  DEAR,
  DIAMOND,
  DIAMONDS_A_DRAW,
  goods,
  PILL,
  POINTS_A_DRAW,
  prizes,
  TICKET,
  TICKETS_A_DRAW,
} from './treasure.data';

const BUNDLES = [1, 10, 20];
const WAREHOUSE = 260;
const LOG = 50;
const BAG_FULL = -1;
const NO_DRAW = { diamonds: -1, bagFull: -2, warehouseFull: -3 } as const;
const NO_EXCHANGE = { unknown: -1, score: -2, usedUp: -3, bagFull: -4 } as const;

/** Contains each prize as many times as it comes in a thousand draws. */
const bowl = prizes.flatMap((prize) => {
  const [, , frequency] = prize;
  return Array.from({ length: frequency }, () => prize);
});

/** Prizes that all players have won, the latest first. */
const logs = new WeakMap<Realm, TreasureLogEntry[]>();
function logOf(realm: Realm): TreasureLogEntry[] {
  const log = logs.get(realm) ?? [];
  logs.set(realm, log);
  return log;
}

const purse = (character: Character) => ({
  diamond: character.items.diamonds,
  point: character.parts.treasure.score,
  ticketNum: piecesOf(character, TICKET),
});

const state = (realm: Realm, character: Character) =>
  tell('HERO_TREASURE_FIND_EXCHANGE', {
    body: { ...purse(character), sysLog: logOf(realm), log: character.parts.treasure.log },
  });

function win({ realm, character }: Ask) {
  const { warehouse, log } = character.parts.treasure;
  const [name, count] = realm.pick(bowl) ?? prizes[0];
  const prize = makeItem(realm, name, count, { how: MADE.chest, whose: character.name });
  for (const stack of moveToStacks(prize, warehouse))
    character.send(tell('UPDATE_XUNBAOITEM', { body: itemRecord(stack) }));
  if (!isUsedUp(prize)) warehouse.push(prize);
  for (const list of [log, logOf(realm)]) {
    list.unshift({ itemId: numberOf(name), playerName: character.name, time: Math.floor(Date.now() / 1000) });
    list.splice(LOG);
  }
}

/** Takes tickets when there are enough of them, else diamonds. With diamonds the player buys a pill for each draw. */
function payDraws({ realm, character }: Ask, draws: number) {
  const { items, parts } = character;
  if (parts.treasure.warehouse.length + draws > WAREHOUSE) refuse(NO_DRAW.warehouseFull);
  if (piecesOf(character, TICKET) >= TICKETS_A_DRAW * draws)
    return spendPieces(character, TICKET, TICKETS_A_DRAW * draws);
  if (items.diamonds < DIAMONDS_A_DRAW * draws) refuse(NO_DRAW.diamonds);
  const pills = makeItem(realm, PILL, draws, { how: MADE.shop, whose: character.name });
  needRoomFor(character, pills, draws, NO_DRAW.bagFull);
  items.diamonds -= DIAMONDS_A_DRAW * draws;
  character.send(mineralsOf(character));
  collect(character, pills);
}

const canTake = (character: Character, item: Item) => hasRoom(character.items, placesFor(character, item));

/** Sells the cheap items of the treasure warehouse. */
export function recycle(character: Character) {
  const { warehouse } = character.parts.treasure;
  const priceOf = (item: Item) => (kindOf(item).Price ?? 0) * countOf(item);
  const cheap = warehouse.filter((item) => (kindOf(item).Price ?? 0) < DEAR);
  if (!cheap.length) return character.send(notice('仓库里没有可以回收的东西。'));
  const gold = Math.floor(cheap.reduce((sum, item) => sum + priceOf(item), 0) / 2);
  for (const { id } of cheap) takeOut(warehouse, id);
  character.items.gold += gold;
  const oneOfEach = new Map(cheap.map((item) => [item.name, item]));
  for (const item of oneOfEach.values()) character.send(tell('DELETE_XUNBAOITEM', { body: itemRecord(item) }));
  character.send(goldChanged(character), notice(`回收了 ${cheap.length} 件宝物，得到 ${gold} 金币。`));
}

export function showTreasure({ character }: Ask) {
  const { diamond, point, ticketNum } = purse(character);
  const info = {
    diamond,
    point,
    ticketNum,
    bigId: numberOf(BIG_PRIZE),
    ticketId: numberOf(TICKET),
    diamondId: numberOf(DIAMOND),
    diamondCost: DIAMONDS_A_DRAW,
    ticketCost: TICKETS_A_DRAW,
    previewIds: prizes.map(([name]) => numberOf(name)),
  };
  const items = [...prizes.map(([name, count]) => sample(name, count)), sample(DIAMOND), sample(TICKET)];
  character.send(tell('HERO_TREASURE_FIND_LIST', { body: { items, info } }));
}

export const treasureAnswers: Requests = {
  HERO_TREASURE_FIND_LIST: {
    grant: showTreasure,
    refusal: silence,
  },

  HERO_TREASURE_FIND_EXCHANGE: {
    grant: (ask) => {
      const { realm, character, message } = ask;
      const { record: draws } = message;
      if (draws) {
        if (!BUNDLES.includes(draws)) refuse(NO_DRAW.diamonds);
        needLife(character);
        payDraws(ask, draws);
        for (let i = 0; i < draws; i++) win(ask);
        character.parts.treasure.score += POINTS_A_DRAW * draws;
      }
      character.send(state(realm, character));
    },
    refusal: (_ask, reason = NO_DRAW.diamonds) => tell('HERO_TREASURE_FIND_EXCHANGE', { record: reason }),
  },

  HERO_TREASURE_WAREHOUSE_LIST: {
    grant: ({ character }) => {
      const items = character.parts.treasure.warehouse.map(itemRecord);
      character.send(tell('HERO_TREASURE_WAREHOUSE_LIST', { body: { items } }));
    },
    refusal: silence,
  },

  HERO_TREASURE_WAREHOUSE_ONKEY_GET: {
    grant: ({ character }) => {
      const { warehouse } = character.parts.treasure;
      for (const item of [...warehouse]) {
        if (!canTake(character, item)) continue;
        takeOut(warehouse, item.id);
        collect(character, item);
      }
      character.send(tell('HERO_TREASURE_WAREHOUSE_ONKEY_GET', { record: warehouse.length ? BAG_FULL : 0 }));
    },
    refusal: () => tell('HERO_TREASURE_WAREHOUSE_ONKEY_GET', { record: BAG_FULL }),
  },

  HERO_TREASURE_SOCRE_LIST: {
    grant: ({ character }) => {
      const { exchanged } = character.parts.treasure;
      const info = goods.map(({ name, num, ...good }) => ({
        ...good,
        itemId: numberOf(name),
        num: num - (exchanged[name] ?? 0),
      }));
      character.send(
        tell('HERO_TREASURE_SOCRE_LIST', { body: { items: goods.map(({ name }) => sample(name)), info } }),
      );
    },
    refusal: silence,
  },

  HERO_TREASURE_SCORE_EXCHANGE: {
    grant: ({ realm, character, message: { record: itemId } }) => {
      const { treasure } = character.parts;
      const { name, point, count, num } =
        goods.find((good) => numberOf(good.name) === itemId) ?? refuse(NO_EXCHANGE.unknown);
      const used = treasure.exchanged[name] ?? 0;
      if (used >= num) refuse(NO_EXCHANGE.usedUp);
      if (treasure.score < point) refuse(NO_EXCHANGE.score);
      const item = makeItem(realm, name, count, { how: MADE.shop, whose: character.name });
      needRoomFor(character, item, count, NO_EXCHANGE.bagFull);
      treasure.score -= point;
      treasure.exchanged[name] = used + 1;
      collect(character, item);
      const body = { point: treasure.score, itemId, num: num - used - 1 };
      character.send(tell('HERO_TREASURE_SCORE_EXCHANGE', { body }));
    },
    refusal: (_ask, reason = NO_EXCHANGE.unknown) => tell('HERO_TREASURE_SCORE_EXCHANGE', { record: reason }),
  },
};
