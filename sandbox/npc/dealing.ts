import { _MAKELONG } from '../../src/net/words';
import { refuse, silence } from '../answers';
import { takeOut } from '../items/belongings';
import { countOf, isStack } from '../items/counts';
import { wearsOut } from '../items/fitting';
import { goldChanged, ownItem, pay } from '../items/handing';
import { type Item, kindOf } from '../items/item';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { talkerNear } from './townspeople';
import type { Townsman } from './townspeople.data';

/** The item that the player asks an NPC about. Refuses when the NPC doesn't deal in such items. */
function itemInQuestion({ realm, character, message: { record: npc, param, tag } }: Ask): Item {
  const { townsman } = talkerNear(realm, character, npc);
  const item = ownItem(character, _MAKELONG(param, tag));
  return dealsIn(townsman, item) ? item : refuse();
}

/** The item that an NPC is to repair. Refuses when it can't be repaired. */
function itemToMend(ask: Ask): Item {
  const item = itemInQuestion(ask);
  return wearsOut(item) ? item : refuse();
}

const dealsIn = ({ knows = [] }: Townsman, item: Item) => knows.includes(kindOf(item).StdMode);

/** Why a merchant has nothing to buy. */
export const nothingToSell = ({ disposable }: Character, man: Townsman): string | undefined =>
  disposable.some((item) => dealsIn(man, item)) ? undefined : '你的包裹里没有我收的东西。';

/** Why there is nothing to repair in the bag. Undamaged items are shown only if no worn item needs a repair. */
export function nothingToMend({ disposable, items: { worn } }: Character, man: Townsman): string | undefined {
  const canMend = (item: Item) => dealsIn(man, item) && wearsOut(item);
  const mendable = disposable.filter(canMend);
  const isDamaged = (item: Item) => item.dura < item.duraMax;
  if (mendable.some(isDamaged)) return undefined;
  if (Object.values(worn).some((item) => canMend(item) && isDamaged(item)))
    return '穿在身上的东西我没法修。先脱下来，放进包裹再来找我。';
  return mendable.length ? undefined : '你的包裹里没有我能修的东西。';
}

/** What merchants pay: half of the price of a new item, less for lost durability. */
export function worth(item: Item): number {
  const { Price = 0 } = kindOf(item);
  const share = isStack(item) ? countOf(item) : item.dura / item.duraMax;
  return Math.floor((Price / 2) * share);
}

/** A quarter of the price for full durability, less for a part of it. */
function repairCost(item: Item): number {
  const { Price = 0 } = kindOf(item);
  return Math.ceil((Price / 4) * (1 - item.dura / item.duraMax));
}

const price = (record: number) => tell('ITEMPRICE', { record });
const NO_DEAL = () => price(-1);

export const dealingAnswers: Requests = {
  MERCHANTQUERYSELLPRICE: { grant: (ask) => ask.character.send(price(worth(itemInQuestion(ask)))), refusal: NO_DEAL },
  MERCHANTQUERYREPAIRCOST: {
    grant: (ask) => ask.character.send(price(repairCost(itemToMend(ask)))),
    refusal: NO_DEAL,
  },

  USERSELLITEM: {
    grant: (ask) => {
      const { character } = ask;
      const item = itemInQuestion(ask);
      takeOut(character.items.bag, item.id);
      character.items.gold += worth(item);
      character.send(tell('USERSELLITEM_OK', { record: item.id }), goldChanged(character));
    },
    refusal: ({ message: { param, tag } }) => tell('USERSELLITEM_FAIL', { record: _MAKELONG(param, tag) }),
    excuse: () => notice('这件东西现在卖不掉。'),
  },

  USERREPAIRITEM: {
    grant: (ask) => {
      const { character } = ask;
      const item = itemToMend(ask);
      pay(character, repairCost(item));
      item.dura = item.duraMax;
      const record = character.items.gold - character.staked;
      character.send(tell('USERREPAIRITEM_OK', { record, param: item.dura, tag: item.duraMax }));
    },
    refusal: silence,
    excuse: () => notice('这件东西现在修不了。'),
  },
};
