import { _MAKELONG } from '../../src/net/words';
import { refuse } from '../answers';
import { takeOut } from '../items/belongings';
import { give, givenBack, goldChanged, makeItem, ownItem, removed } from '../items/handing';
import { type Item, kindOf, MADE } from '../items/item';
import { notice, remarks } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { worth } from './dealing';
import { talkerNear } from './townspeople';
import { townspeople } from './townspeople.data';

/** The item that the elder is waiting for, and what he pays for it. */
export const WANTED = { name: '旧书信', gold: 2000 } as const;
const SCRAP = '赤铜锭';

/** An item that is handed to an NPC. The client has taken it out of the bag already. */
function handed({ realm, character, message: { record: npc, param, tag } }: Ask): Item {
  talkerNear(realm, character, npc);
  return ownItem(character, _MAKELONG(param, tag));
}
const handBack = {
  refusal: ({ character, message: { param, tag } }: Ask) => givenBack(character, _MAKELONG(param, tag)),
  excuse: () => notice('这件东西派不上用场，还给你。'),
};

const canMelt = (item: Item) => Boolean(kindOf(item).MaxDC || kindOf(item).MaxAC);

/** Why the smith has nothing to melt down. */
export const nothingToMelt = ({ disposable }: Character): string | undefined =>
  disposable.some(canMelt) ? undefined : '你的包裹里没有能熔炼的兵器和护甲。';

export const errandAnswers: Requests = {
  /** Hands in what an NPC has asked for. */
  UPGRADEDLGITEM: {
    grant: (ask) => {
      const { character } = ask;
      const item = handed(ask);
      if (item.name !== WANTED.name) refuse();
      takeOut(character.items.bag, item.id);
      character.items.gold += WANTED.gold;
      character.send(goldChanged(character));
    },
    ...handBack,
  },

  /** Lets the smith melt arms and armour down. */
  OPENITEMBOXEX: {
    grant: (ask) => {
      const { realm, character } = ask;
      const item = handed(ask);
      if (!canMelt(item)) refuse();
      takeOut(character.items.bag, item.id);
      character.send(removed(item));
      give(character, makeItem(realm, SCRAP, 1, { how: MADE.given, whose: character.name }));
    },
    ...handBack,
  },

  /** Offers an item for sale. It is sold at once, unless the price is higher than what merchants pay. */
  SELLOFFITEM: {
    grant: (ask) => {
      const { character, message } = ask;
      const item = handed(ask);
      const price = Number(message.text().split('/').at(-1));
      const isWanted = townspeople.some(({ knows }) => knows?.includes(kindOf(item).StdMode));
      if (!isWanted) refuse();
      if (!(price > 0 && price <= worth(item))) refuse(worth(item));
      takeOut(character.items.bag, item.id);
      character.items.gold += Math.floor(price);
      const sold = `当场有人买下${item.name}，付了${Math.floor(price)}金币。`;
      character.send(goldChanged(character), ...remarks(sold));
    },
    refusal: ({ message: { param, tag } }) => tell('SELLITEM_FAIL', { record: _MAKELONG(param, tag) }),
    excuse: (_ask, most) => notice(most ? `这个价钱没有人要，最多能卖${most}金币。` : '镇上没有人收这样东西。'),
  },
};
