import { GOLD_TYPE } from '../../src/defs/enums';
import { toParamAndTag } from '../../src/net/words';
import { ALREADY_EXPLAINED, noReply, refuse } from '../answers';
import { giveItem, goldMessage, requireAlive, requireItem } from '../items/bag';
import { hasBagSpace, removeById } from '../items/inventory';
import { type Item, itemRecord, kindOf } from '../items/item';
import { balanceOf } from '../items/purse';
import { serverPacket } from '../server-packet';
import { importantMessages, scrollingMessage, systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import { cellAhead, distance } from '../world/directions';
import { onlineCharacters } from '../world/online-characters';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';

const MAX_OFFERED_ITEMS = 12;
/** Milliseconds after a change in which no agreement counts: it was meant for the offer before the change. */
const READING_MS = 1000;
const REASON_TOO_EARLY = -1;

/** Distance of the result from the top of the screen: below the line about the agreement, which may still be there. */
const RESULT_TOP = 140;

/** What one side of a deal offers. Until both have agreed, all of it stays where it is, and as it is. */
interface DealOffer {
  partner: Character;
  items: Item[];
  hasAgreed: boolean;
  changedAt: number;
}

/** The offers of all players who are dealing now. */
const offerByPlayer = new WeakMap<Character, DealOffer>();

const requireOffer = (character: Character): DealOffer => offerByPlayer.get(character) ?? refuse();

/** The player with whom somebody can begin a deal: anyone free on a cell beside him, first the one whom he looks at. */
function requirePartner(realm: Realm, character: Character): Character {
  const canDeal = (other: Character) => !other.dead && !other.stallName && !offerByPlayer.has(other);
  const partners = onlineCharacters(realm).filter(
    (other) => other !== character && other.map === character.map && distance(character, other) <= 1 && canDeal(other),
  );
  const facedCell = cellAhead(character, character.dir);
  return partners.find((other) => distance(other, facedCell) === 0) ?? partners[0] ?? refuse();
}

function endDeal(character: Character, messageName: 'DEALCANCEL' | 'DEALSUCCESS', result: string) {
  const { partner } = requireOffer(character);
  for (const player of [character, partner]) {
    offerByPlayer.delete(player);
    player.offeredGold = 0;
    player.offeredItems.clear();
    player.send(serverPacket(messageName), systemMessage(result), scrollingMessage([result], RESULT_TOP));
  }
}

/** The gold that a player offers, and the rest that his client shows. */
const goldFields = (character: Character) => {
  const remainingGold = balanceOf(character, GOLD_TYPE.g_GameCionNum);
  return { record: character.offeredGold, ...toParamAndTag(remainingGold) };
};

/**
 * Cancels a player's agreement. When he agreed, his window locked the field for gold. This message unlocks it if he
 * offers none.
 */
const agreementCancelled = (character: Character, reason?: string) => [
  ...(reason ? importantMessages(reason) : []),
  serverPacket('DEALCHGGOLD_FAIL', goldFields(character)),
];

/** Called when a player has changed his offer: both have to agree again. */
function onOfferChanged(character: Character) {
  const offer = requireOffer(character);
  offer.changedAt = character.realm.now;
  for (const player of [character, offer.partner]) {
    const playerOffer = requireOffer(player);
    if (playerOffer.hasAgreed)
      player.send(...agreementCancelled(player, `${character.name}改动了交易，请看清后重新确认。`));
    playerOffer.hasAgreed = false;
  }
}

/** Ends a deal to which both players have agreed. */
function exchangeOffers(character: Character) {
  const { partner, items: ownItems } = requireOffer(character);
  const { items: partnerItems } = requireOffer(partner);
  const sides = [
    { giver: character, taker: partner, given: ownItems, received: partnerItems },
    { giver: partner, taker: character, given: partnerItems, received: ownItems },
  ];
  const sideWithoutSpace = sides.find(
    ({ giver, given, received }) => !hasBagSpace(giver.items, received.length - given.length),
  );
  if (sideWithoutSpace)
    return endDeal(character, 'DEALCANCEL', `${sideWithoutSpace.giver.name}的背包放不下这些东西，交易取消了。`);
  for (const { giver, taker, given } of sides) {
    for (const item of given) removeById(giver.items.bag, item.id);
    giver.items.gold -= giver.offeredGold;
    taker.items.gold += giver.offeredGold;
  }
  endDeal(character, 'DEALSUCCESS', '交易完成。');
  for (const { taker, given } of sides) for (const item of given) giveItem(taker, item);
  for (const { giver } of sides) giver.send(goldMessage(giver));
}

/** Takes back an item that a player has offered. */
const withdrawItem = ({ character, message: { record: itemId } }: WorldRequest) => {
  const offer = requireOffer(character);
  const item = removeById(offer.items, itemId) ?? refuse();
  character.offeredItems.delete(item);
  onOfferChanged(character);
  character.send(serverPacket('DEALDELITEM_OK'));
  offer.partner.send(serverPacket('DEALREMOTEDELITEM', { body: itemRecord(item) }));
};

export const isDealing = (character: Character): boolean => offerByPlayer.has(character);

/** Ends the deal of someone who goes away. */
export function leaveDeal(character: Character) {
  if (isDealing(character)) endDeal(character, 'DEALCANCEL', `${character.name}离开了，交易取消了。`);
}

/** A deal ends when the two are no longer beside each other. */
export function endFarDeals(realm: Realm) {
  for (const player of onlineCharacters(realm)) {
    const partner = offerByPlayer.get(player)?.partner;
    const isStillBeside = partner?.map === player.map && distance(player, partner) <= 1 && !player.dead;
    if (partner && !isStillBeside) endDeal(player, 'DEALCANCEL', '你们已经不在一处，交易取消了。');
  }
}

/** Deals between two players who stand beside each other. */
export const dealAnswers: WorldHandlers = {
  DEALTRY: {
    handle: ({ realm, character }) => {
      requireAlive(character);
      if (character.stallName || offerByPlayer.has(character)) refuse();
      const partner = requirePartner(realm, character);
      const sides = [
        [character, partner],
        [partner, character],
      ] as const;
      for (const [player, other] of sides) {
        offerByPlayer.set(player, { partner: other, items: [], hasAgreed: false, changedAt: Number.NEGATIVE_INFINITY });
        player.send(serverPacket('DEALMENU', { body: other.name }));
      }
    },
    // A player who is dealing already has the window open.
    refusal: ({ character }, reason) =>
      offerByPlayer.has(character) || reason === ALREADY_EXPLAINED ? [] : serverPacket('DEALTRY_FAIL'),
  },

  DEALADDITEM: {
    handle: ({ character, message: { record: itemId } }) => {
      const offer = requireOffer(character);
      const item = requireItem(character, itemId);
      const isOffered = offer.items.includes(item);
      const isFull = offer.items.length >= MAX_OFFERED_ITEMS;
      if (isOffered || isFull || kindOf(item).IsBind) refuse();
      offer.items.push(item);
      character.offeredItems.add(item);
      onOfferChanged(character);
      character.send(serverPacket('DEALADDITEM_OK'));
      offer.partner.send(serverPacket('DEALREMOTEADDITEM', { body: itemRecord(item) }));
    },
    refusal: () => serverPacket('DEALADDITEM_FAIL'),
  },

  DEALDELITEM: { handle: withdrawItem, refusal: () => serverPacket('DEALDELITEM_FAIL') },

  DEALCHGGOLD: {
    handle: ({ character, message: { record: gold } }) => {
      const offer = requireOffer(character);
      if (gold < 0 || gold > character.items.gold) refuse();
      character.offeredGold = gold;
      onOfferChanged(character);
      character.send(serverPacket('DEALCHGGOLD_OK', goldFields(character)));
      offer.partner.send(serverPacket('DEALREMOTECHGGOLD', { record: gold }));
    },
    refusal: ({ character }) => serverPacket('DEALCHGGOLD_FAIL', goldFields(character)),
  },

  DEALEND: {
    handle: ({ character }) => {
      const offer = requireOffer(character);
      const { hasAgreed: hasPartnerAgreed, changedAt } = requireOffer(offer.partner);
      if (character.realm.now - changedAt < READING_MS) refuse(REASON_TOO_EARLY);
      offer.hasAgreed = true;
      if (hasPartnerAgreed) return exchangeOffers(character);
      character.send(...importantMessages('你已确认交易，等对方确认。'));
      offer.partner.send(...importantMessages(`${character.name}已确认交易，等你确认。`));
    },
    refusal: ({ character }, reason) => {
      if (!offerByPlayer.has(character)) return [];
      return agreementCancelled(
        character,
        reason === REASON_TOO_EARLY ? '对方刚刚改动了交易，请看清后再确认。' : undefined,
      );
    },
  },

  DEALCANCEL: {
    handle: ({ character }) => endDeal(character, 'DEALCANCEL', `${character.name}取消了交易。`),
    refusal: noReply,
  },
};
