import { GOLD_TYPE } from '../../src/defs/enums';
import { longInParamTag } from '../../src/net/words';
import { refuse, silence } from '../answers';
import { hasRoom, takeOut } from '../items/belongings';
import { give, goldChanged, ownItem } from '../items/handing';
import { type Item, itemRecord, kindOf } from '../items/item';
import { amountOf } from '../items/purse';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { Character } from '../world/character';
import { ahead } from '../world/directions';
import type { Realm } from '../world/realm';

const PLACES = 12;

/** What one side of a deal offers. Until both have agreed, all of it stays where it is. */
interface Offer {
  partner: Character;
  items: Item[];
  agreed: boolean;
}

/** Who deals with whom at this moment. */
const offers = new WeakMap<Character, Offer>();

const offerOf = (character: Character): Offer => offers.get(character) ?? refuse();

/** The player on the next cell, when the two look at each other. */
function partnerOf(realm: Realm, character: Character): Character {
  const { x, y } = ahead(character, character.dir);
  for (const other of realm.on(character.map)) {
    const isThere = other instanceof Character && other.x === x && other.y === y && !other.dead && !other.stallName;
    if (isThere && other.dir === ((character.dir + 4) & 7) && !offers.has(other)) return other;
  }
  return refuse();
}

function end(character: Character, news: 'DEALCANCEL' | 'DEALSUCCESS') {
  const { partner } = offerOf(character);
  for (const one of [character, partner]) {
    offers.delete(one);
    one.staked = 0;
    one.send(tell(news));
  }
}

/** Still there, still his, and room for what comes. */
const isSound = (character: Character, { items, partner }: Offer): boolean =>
  items.every((item) => character.items.bag.includes(item)) &&
  character.staked <= character.items.gold &&
  hasRoom(character.items, offerOf(partner).items.length - items.length);

function exchange(character: Character) {
  const mine = offerOf(character);
  const theirs = offerOf(mine.partner);
  if (!isSound(character, mine) || !isSound(mine.partner, theirs)) return end(character, 'DEALCANCEL');
  for (const [giver, { items, partner }] of [[character, mine] as const, [mine.partner, theirs] as const]) {
    for (const item of items) takeOut(giver.items.bag, item.id);
    giver.items.gold -= giver.staked;
    partner.items.gold += giver.staked;
  }
  end(character, 'DEALSUCCESS');
  for (const { items, partner } of [mine, theirs]) for (const item of items) give(partner, item);
  for (const one of [character, mine.partner]) one.send(goldChanged(one));
}

/** The gold that a player sees while he offers some of it. */
const purse = (character: Character) => ({
  record: character.staked,
  ...longInParamTag(amountOf(character, GOLD_TYPE.g_GameCionNum)),
});

const withdraw = ({ character, message: { record } }: Ask) => {
  const offer = offerOf(character);
  const item = takeOut(offer.items, record) ?? refuse();
  character.send(tell('DEALDELITEM_OK'));
  offer.partner.send(tell('DEALREMOTEDELITEM', { body: itemRecord(item) }));
};

/** Ends the deal of someone who goes away. */
export function leaveDeal(character: Character) {
  if (offers.has(character)) end(character, 'DEALCANCEL');
}

/** Deals between two players who stand face to face. */
export const dealAnswers: Requests = {
  DEALTRY: {
    grant: ({ realm, character }) => {
      if (character.dead || character.stallName || offers.has(character)) refuse();
      const partner = partnerOf(realm, character);
      const sides = [
        [character, partner],
        [partner, character],
      ] as const;
      for (const [one, other] of sides) {
        offers.set(one, { partner: other, items: [], agreed: false });
        one.send(tell('DEALMENU', { body: other.name }));
      }
    },
    // Who deals already has his window open.
    refusal: ({ character }) => (offers.has(character) ? [] : tell('DEALTRY_FAIL')),
  },

  DEALADDITEM: {
    grant: ({ character, message: { record } }) => {
      const offer = offerOf(character);
      const item = ownItem(character, record);
      const isTaken = offer.items.includes(item) || offer.items.length >= PLACES;
      if (offer.agreed || isTaken || kindOf(item).IsBind) refuse();
      offer.items.push(item);
      character.send(tell('DEALADDITEM_OK'));
      offer.partner.send(tell('DEALREMOTEADDITEM', { body: itemRecord(item) }));
    },
    refusal: () => tell('DEALADDITEM_FAIL'),
  },

  DEALDELITEM: { grant: withdraw, refusal: () => tell('DEALDELITEM_FAIL') },

  DEALCHGGOLD: {
    grant: ({ character, message: { record: gold } }) => {
      const offer = offerOf(character);
      if (offer.agreed || gold < 0 || gold > character.items.gold) refuse();
      character.staked = gold;
      character.send(tell('DEALCHGGOLD_OK', purse(character)));
      offer.partner.send(tell('DEALREMOTECHGGOLD', { record: gold }));
    },
    refusal: ({ character }) => tell('DEALCHGGOLD_FAIL', purse(character)),
  },

  DEALEND: {
    grant: ({ character }) => {
      const offer = offerOf(character);
      offer.agreed = true;
      if (offerOf(offer.partner).agreed) exchange(character);
    },
    refusal: silence,
  },

  DEALCANCEL: { grant: ({ character }) => end(character, 'DEALCANCEL'), refusal: silence },
};
