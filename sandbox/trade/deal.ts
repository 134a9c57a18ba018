import { longInParamTag } from '../../src/net/words';
import { refuse, silence } from '../answers';
import { hasRoom, takeOut } from '../items/belongings';
import { give, goldChanged, ownItem } from '../items/handing';
import { type Item, itemRecord } from '../items/item';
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
  gold: number;
  agreed: boolean;
}

/** Who deals with whom at this moment. */
const offers = new WeakMap<Character, Offer>();

const offerOf = (character: Character): Offer => offers.get(character) ?? refuse();

/** The player on the next cell, when the two look at each other. */
function partnerOf(realm: Realm, character: Character): Character {
  const { x, y } = ahead(character, character.dir);
  for (const other of realm.on(character.map)) {
    const isThere = other instanceof Character && other.x === x && other.y === y && !other.dead;
    if (isThere && other.dir === ((character.dir + 4) & 7) && !offers.has(other)) return other;
  }
  return refuse();
}

function end(character: Character, news: 'DEALCANCEL' | 'DEALSUCCESS') {
  const { partner } = offerOf(character);
  for (const one of [character, partner]) {
    offers.delete(one);
    one.send(tell(news));
  }
}

/** Still there, still his, and room for what comes. */
const isSound = (character: Character, { items, gold, partner }: Offer): boolean =>
  items.every((item) => character.items.bag.includes(item)) &&
  gold <= character.items.gold &&
  hasRoom(character.items, offerOf(partner).items.length - items.length);

function exchange(character: Character) {
  const mine = offerOf(character);
  const theirs = offerOf(mine.partner);
  if (!isSound(character, mine) || !isSound(mine.partner, theirs)) return end(character, 'DEALCANCEL');
  end(character, 'DEALSUCCESS');
  for (const [giver, { items, gold, partner }] of [[character, mine] as const, [mine.partner, theirs] as const]) {
    for (const item of items) takeOut(giver.items.bag, item.id);
    giver.items.gold -= gold;
    partner.items.gold += gold;
  }
  for (const { items, partner } of [mine, theirs]) for (const item of items) give(partner, item);
  for (const one of [character, mine.partner]) one.send(goldChanged(one));
}

/** The gold that a player sees while he offers some of it. */
const purse = ({ items }: Character, { gold }: Offer) => ({ record: gold, ...longInParamTag(items.gold - gold) });

const withdraw = ({ character, message: { record } }: Ask) => {
  const offer = offerOf(character);
  const item = takeOut(offer.items, record) ?? refuse();
  character.send(tell('DEALDELITEM_OK', { record }));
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
      if (character.dead || offers.has(character)) refuse();
      const partner = partnerOf(realm, character);
      const sides = [
        [character, partner],
        [partner, character],
      ] as const;
      for (const [one, other] of sides) {
        offers.set(one, { partner: other, items: [], gold: 0, agreed: false });
        one.send(tell('DEALMENU', { body: other.name }));
      }
    },
    refusal: () => tell('DEALTRY_FAIL'),
  },

  DEALADDITEM: {
    grant: ({ character, message: { record } }) => {
      const offer = offerOf(character);
      const item = ownItem(character, record);
      if (offer.agreed || offer.items.includes(item) || offer.items.length >= PLACES) refuse();
      offer.items.push(item);
      character.send(tell('DEALADDITEM_OK', { record }));
      offer.partner.send(tell('DEALREMOTEADDITEM', { body: itemRecord(item) }));
    },
    refusal: ({ message: { record } }) => tell('DEALADDITEM_FAIL', { record }),
  },

  DEALDELITEM: { grant: withdraw, refusal: ({ message: { record } }) => tell('DEALDELITEM_FAIL', { record }) },

  DEALCHGGOLD: {
    grant: ({ character, message: { record: gold } }) => {
      const offer = offerOf(character);
      if (offer.agreed || gold < 0 || gold > character.items.gold) refuse();
      offer.gold = gold;
      character.send(tell('DEALCHGGOLD_OK', purse(character, offer)));
      offer.partner.send(tell('DEALREMOTECHGGOLD', { record: gold }));
    },
    refusal: ({ character }) => {
      const offer = offers.get(character);
      return offer ? tell('DEALCHGGOLD_FAIL', purse(character, offer)) : [];
    },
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
