import { msToServerDate } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { noReply, refuse } from '../answers';
import { makeItem, requireBagSpace } from '../items/bag';
import { giveAndStack, requireSpaceFor } from '../items/bag-stacks';
import { countOf } from '../items/counts';
import { ITEM_ORIGIN, itemRecord } from '../items/item';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import type { WorldHandlers } from '../world/request';
import type { Mail } from './mail';

const MAX_MAILS = 50;
const DAY_MS = 86_400_000;

const STATE_UNREAD = 0;
const STATE_READ = 1;
const STATE_FINISHED = 2;
const MAIL_ERROR = { kept: 1, full: 2, expired: 3 } as const;

const hasItems = ({ things, isTaken }: Mail) => things.length > 0 && !isTaken;
const isExpired = ({ sent, days }: Mail) => days > 0 && Date.now() >= sent + days * DAY_MS;
/** The state that the client shows. A mail is finished when it has been opened and nothing is left in it. */
const stateOf = (mail: Mail) => {
  if (!mail.isRead && !mail.isTaken) return STATE_UNREAD;
  return hasItems(mail) ? STATE_READ : STATE_FINISHED;
};

/** A row of the player's list of mails. */
const mailHeader = (mail: Mail) => ({
  nMailIdx: mail.id,
  sSendName: mail.from,
  sCaption: mail.title,
  btState: stateOf(mail),
  SendDate: msToServerDate(mail.sent),
  nLimited: mail.days,
});

/** The mails of a character. Those whose time is over are deleted, with the items left in them. */
function mailsOf({ savedData: { social } }: Character) {
  social.mails = social.mails.filter((mail) => !isExpired(mail));
  return social.mails;
}

/** How many mails there can be, and whether one of them is new. */
export const mailStateMessage = (character: Character): Packet =>
  serverPacket('SENDMAILSTATE', { record: MAX_MAILS, param: Number(mailsOf(character).every((mail) => mail.isRead)) });

const mailsDeletedMessage = (mails: readonly Mail[]) =>
  serverPacket('DELETEALLMAIL', { body: mails.map(({ id }) => id) });

export type NewMail = Pick<Mail, 'from' | 'title' | 'text'> & Partial<Pick<Mail, 'things' | 'days'>>;

/** Puts a new mail at the top of the list. If there are too many, the oldest one without items is deleted. */
export function deliverMail(character: Character, { things = [], days = 0, ...content }: NewMail) {
  const mails = mailsOf(character);
  const id = 1 + Math.max(0, ...mails.map((mail) => mail.id));
  const mail: Mail = { id, ...content, things, days, sent: Date.now(), isRead: false, isTaken: false };
  if (mails.length >= MAX_MAILS) {
    const oldIndex = mails.findLastIndex((oldMail) => !hasItems(oldMail));
    const deletedMails = oldIndex >= 0 ? mails.splice(oldIndex, 1) : [];
    if (deletedMails.length) character.send(mailsDeletedMessage(deletedMails));
  }
  mails.unshift(mail);
  character.send(serverPacket('ADDNEWMAIL', { body: mailHeader(mail) }));
}

const mailWithId = (character: Character, id: number): Mail =>
  character.savedData.social.mails.find((mail) => mail.id === id) ?? refuse(MAIL_ERROR.expired);

/** How many pieces of each item are still in a mail. */
const mailItemsMessage = (mail: Mail) =>
  serverPacket('UPDATEUSERMAILITEM', {
    record: mail.id,
    tag: stateOf(mail),
    body: mail.things.map(({ count }) => (mail.isTaken ? 0 : count)),
  });

/** Puts all items of a mail into the bag, or refuses. */
function takeItems(realm: Realm, character: Character, mail: Mail) {
  if (isExpired(mail)) refuse(MAIL_ERROR.expired);
  if (!hasItems(mail)) return;
  const origin = { how: ITEM_ORIGIN.given, whose: character.name };
  const items = mail.things.map(({ name, count }) => makeItem(realm, name, count, origin));
  // A single item may go onto a stack in the bag. Of several, each needs a free slot.
  const [first] = items;
  if (first && items.length === 1) requireSpaceFor(character, first, countOf(first), MAIL_ERROR.full);
  else requireBagSpace(character, { slots: items.length, reason: MAIL_ERROR.full });
  mail.isTaken = mail.isRead = true;
  for (const item of items) giveAndStack(character, item);
}

export const mailAnswers: WorldHandlers = {
  GETMAIL: {
    handle: ({ character }) =>
      character.send(serverPacket('SENDUSERMAIL', { body: mailsOf(character).map(mailHeader) })),
    refusal: noReply,
  },

  GETMAILCONTENT: {
    handle: ({ realm, character, message: { record: mailId } }) => {
      const mail = mailWithId(character, mailId);
      const previousState = stateOf(mail);
      mail.isRead = true;
      const state = stateOf(mail);
      const items = mail.things.map(({ name, count }, btIndex) => ({
        btIndex,
        nCount: count,
        nCurrentCount: mail.isTaken ? 0 : count,
        item: itemRecord(makeItem(realm, name, count)),
      }));
      const body = { sCharName: character.name, sMemo: mail.text, btState: state, items };
      const newState = previousState === state ? 0 : state;
      character.send(serverPacket('SENDUSERMAILCONTENT', { record: mailId, tag: newState, body }));
    },
    refusal: (_request, reason = MAIL_ERROR.expired) => serverPacket('MAIL_FAIL', { record: reason }),
  },

  GETMAILITEM: {
    handle: ({ realm, character, message: { record: mailId } }) => {
      const mail = mailWithId(character, mailId);
      takeItems(realm, character, mail);
      character.send(mailItemsMessage(mail));
    },
    refusal: (_request, reason = MAIL_ERROR.full) => serverPacket('MAIL_FAIL', { record: reason }),
  },

  /** Takes the items out of one mail after the other, until the bag is full. */
  GETALLMAIL: {
    handle: ({ realm, character }) => {
      const openMails = mailsOf(character).filter((mail) => stateOf(mail) !== STATE_FINISHED);
      if (!openMails.length) refuse(MAIL_ERROR.expired);
      for (const mail of openMails) {
        takeItems(realm, character, mail);
        mail.isRead = true;
        character.send(mailItemsMessage(mail));
      }
    },
    refusal: (_request, reason = MAIL_ERROR.full) => serverPacket('MAIL_FAIL', { record: reason }),
  },

  DELETEMAIL: {
    handle: ({ character, message: { record: mailId } }) => {
      const mail = mailWithId(character, mailId);
      if (hasItems(mail)) refuse(MAIL_ERROR.kept);
      character.savedData.social.mails = mailsOf(character).filter((otherMail) => otherMail !== mail);
    },
    refusal: () => serverPacket('MAIL_FAIL', { record: MAIL_ERROR.kept }),
  },

  /** Mails with items in them are not deleted. */
  DELETEALLMAIL: {
    handle: ({ character }) => {
      const mails = mailsOf(character);
      const finishedMails = mails.filter((mail) => stateOf(mail) === STATE_FINISHED);
      if (!finishedMails.length) refuse(MAIL_ERROR.kept);
      character.savedData.social.mails = mails.filter((mail) => !finishedMails.includes(mail));
      character.send(mailsDeletedMessage(finishedMails));
    },
    refusal: () => serverPacket('MAIL_FAIL', { record: MAIL_ERROR.kept }),
  },
};
