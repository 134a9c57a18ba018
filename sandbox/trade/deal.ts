import { GOLD_TYPE } from '../../src/defs/enums';
import { longInParamTag } from '../../src/net/words';
import { refuse, silence, TOLD } from '../answers';
import { hasRoom, takeOut } from '../items/belongings';
import { give, goldChanged, needLife, ownItem } from '../items/handing';
import { type Item, itemRecord, kindOf } from '../items/item';
import { amountOf } from '../items/purse';
import { remarks } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { Character } from '../world/character';
import { ahead, distance } from '../world/directions';
import { playersIn } from '../world/people';
import type { Realm } from '../world/realm';

const PLACES = 12;
/** Milliseconds after a change in which no agreement counts: it was meant for the offer before the change. */
const READING = 1000;
const HASTY = -1;

/** What one side of a deal offers. Until both have agreed, all of it stays where it is, and as it is. */
interface Offer {
  partner: Character;
  items: Item[];
  agreed: boolean;
  changedAt: number;
}

/** The offers of all players who are dealing now. */
const offers = new WeakMap<Character, Offer>();

const offerOf = (character: Character): Offer => offers.get(character) ?? refuse();

/** The player on the next cell, when the two look at each other. */
function partnerOf(realm: Realm, character: Character): Character {
  const { x, y } = ahead(character, character.dir);
  const opposite = (character.dir + 4) & 7;
  for (const other of realm.on(character.map)) {
    if (!(other instanceof Character) || other.x !== x || other.y !== y || other.dir !== opposite) continue;
    const isFree = !other.dead && !other.stallName && !offers.has(other);
    if (isFree) return other;
  }
  return refuse();
}

function end(character: Character, news: 'DEALCANCEL' | 'DEALSUCCESS', why?: string) {
  const { partner } = offerOf(character);
  for (const one of [character, partner]) {
    offers.delete(one);
    one.staked = 0;
    one.pledged.clear();
    one.send(tell(news), ...(why ? remarks(why) : []));
  }
}

/** The gold that a player offers, and the rest that his client shows. */
const purse = (character: Character) => ({
  record: character.staked,
  ...longInParamTag(amountOf(character, GOLD_TYPE.g_GameCionNum)),
});

/** Cancels a player's agreement. By it his window has locked the field for gold; this unlocks it if he offers none. */
const notAgreed = (character: Character, why?: string) => [
  ...(why ? remarks(why) : []),
  tell('DEALCHGGOLD_FAIL', purse(character)),
];

/** Called when a player has changed his offer: both have to agree again. */
function offerChanged(character: Character) {
  const offer = offerOf(character);
  offer.changedAt = character.realm.now;
  for (const one of [character, offer.partner]) {
    const own = offerOf(one);
    if (own.agreed) one.send(...notAgreed(one, `${character.name}改动了交易，请看清后重新确认。`));
    own.agreed = false;
  }
}

function exchange(character: Character) {
  const { partner, items: mine } = offerOf(character);
  const { items: theirs } = offerOf(partner);
  const sides = [
    { giver: character, taker: partner, given: mine, received: theirs },
    { giver: partner, taker: character, given: theirs, received: mine },
  ];
  const full = sides.find(({ giver, given, received }) => !hasRoom(giver.items, received.length - given.length));
  if (full) return end(character, 'DEALCANCEL', `${full.giver.name}的背包放不下这些东西，交易取消了。`);
  for (const { giver, taker, given } of sides) {
    for (const item of given) takeOut(giver.items.bag, item.id);
    giver.items.gold -= giver.staked;
    taker.items.gold += giver.staked;
  }
  end(character, 'DEALSUCCESS');
  for (const { taker, given } of sides) for (const item of given) give(taker, item);
  for (const { giver } of sides) giver.send(goldChanged(giver));
}

const withdraw = ({ character, message: { record } }: Ask) => {
  const offer = offerOf(character);
  const item = takeOut(offer.items, record) ?? refuse();
  character.pledged.delete(item);
  offerChanged(character);
  character.send(tell('DEALDELITEM_OK'));
  offer.partner.send(tell('DEALREMOTEDELITEM', { body: itemRecord(item) }));
};

export const isDealing = (character: Character): boolean => offers.has(character);

/** Ends the deal of someone who goes away. */
export function leaveDeal(character: Character) {
  if (isDealing(character)) end(character, 'DEALCANCEL');
}

/** A deal ends when the two are no longer beside each other. */
export function endFarDeals(realm: Realm) {
  for (const one of playersIn(realm)) {
    const partner = offers.get(one)?.partner;
    const isBeside = partner?.map === one.map && distance(one, partner) <= 1 && !one.dead;
    if (partner && !isBeside) end(one, 'DEALCANCEL', '你们已经不在一处，交易取消了。');
  }
}

/** Deals between two players who stand face to face. */
export const dealAnswers: Requests = {
  DEALTRY: {
    grant: ({ realm, character }) => {
      needLife(character);
      if (character.stallName || offers.has(character)) refuse();
      const partner = partnerOf(realm, character);
      const sides = [
        [character, partner],
        [partner, character],
      ] as const;
      for (const [one, other] of sides) {
        offers.set(one, { partner: other, items: [], agreed: false, changedAt: Number.NEGATIVE_INFINITY });
        one.send(tell('DEALMENU', { body: other.name }));
      }
    },
    // A player who is dealing already has the window open.
    refusal: ({ character }, reason) => (offers.has(character) || reason === TOLD ? [] : tell('DEALTRY_FAIL')),
  },

  DEALADDITEM: {
    grant: ({ character, message: { record } }) => {
      const offer = offerOf(character);
      const item = ownItem(character, record);
      const isTaken = offer.items.includes(item) || offer.items.length >= PLACES;
      if (isTaken || kindOf(item).IsBind) refuse();
      offer.items.push(item);
      character.pledged.add(item);
      offerChanged(character);
      character.send(tell('DEALADDITEM_OK'));
      offer.partner.send(tell('DEALREMOTEADDITEM', { body: itemRecord(item) }));
    },
    refusal: () => tell('DEALADDITEM_FAIL'),
  },

  DEALDELITEM: { grant: withdraw, refusal: () => tell('DEALDELITEM_FAIL') },

  DEALCHGGOLD: {
    grant: ({ character, message: { record: gold } }) => {
      const offer = offerOf(character);
      if (gold < 0 || gold > character.items.gold) refuse();
      character.staked = gold;
      offerChanged(character);
      character.send(tell('DEALCHGGOLD_OK', purse(character)));
      offer.partner.send(tell('DEALREMOTECHGGOLD', { record: gold }));
    },
    refusal: ({ character }) => tell('DEALCHGGOLD_FAIL', purse(character)),
  },

  DEALEND: {
    grant: ({ character }) => {
      const offer = offerOf(character);
      const { agreed, changedAt } = offerOf(offer.partner);
      if (character.realm.now - changedAt < READING) refuse(HASTY);
      offer.agreed = true;
      if (agreed) return exchange(character);
      character.send(...remarks('你已确认交易，等对方确认。'));
      offer.partner.send(...remarks(`${character.name}已确认交易，等你确认。`));
    },
    refusal: ({ character }, reason) => {
      if (!offers.has(character)) return [];
      return notAgreed(character, reason === HASTY ? '对方刚刚改动了交易，请看清后再确认。' : undefined);
    },
  },

  DEALCANCEL: { grant: ({ character }) => end(character, 'DEALCANCEL'), refusal: silence },
};
