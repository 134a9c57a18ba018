import { msToServerDate } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { refuse, silence } from '../answers';
import { collect, needRoomFor } from '../items/collecting';
import { countOf } from '../items/counts';
import { makeItem, needRoom } from '../items/handing';
import { itemRecord, MADE } from '../items/item';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import type { Mail } from './mail';

const MOST = 50;
const DAY = 86_400_000;

const UNREAD = 0;
const READ = 1;
const FINISHED = 2;
const REFUSED = { kept: 1, full: 2, expired: 3 } as const;

const hasThings = ({ things, isTaken }: Mail) => things.length > 0 && !isTaken;
const isOver = ({ sent, days }: Mail) => days > 0 && Date.now() >= sent + days * DAY;
const stateOf = (mail: Mail) => {
  if (!mail.isRead && !mail.isTaken) return UNREAD;
  return hasThings(mail) ? READ : FINISHED;
};

const headOf = (mail: Mail) => ({
  nMailIdx: mail.id,
  sSendName: mail.from,
  sCaption: mail.title,
  btState: stateOf(mail),
  SendDate: msToServerDate(mail.sent),
  nLimited: mail.days,
});

/** The mails of a character. Those whose time is over are deleted, with the items left in them. */
function mailsOf({ parts: { social } }: Character) {
  social.mails = social.mails.filter((mail) => !isOver(mail));
  return social.mails;
}

/** How many mails there can be, and whether one of them is new. */
export const mailState = (character: Character): Packet =>
  tell('SENDMAILSTATE', { record: MOST, param: Number(mailsOf(character).every((mail) => mail.isRead)) });

const gone = (mails: readonly Mail[]) => tell('DELETEALLMAIL', { body: mails.map(({ id }) => id) });

export type Letter = Pick<Mail, 'from' | 'title' | 'text'> & Partial<Pick<Mail, 'things' | 'days'>>;

/** Puts a new mail at the top of the list. If there are too many, the oldest one without items is deleted. */
export function post(character: Character, { things = [], days = 0, ...letter }: Letter) {
  const mails = mailsOf(character);
  const id = 1 + Math.max(0, ...mails.map((mail) => mail.id));
  const mail: Mail = { id, ...letter, things, days, sent: Date.now(), isRead: false, isTaken: false };
  if (mails.length >= MOST) {
    const old = mails.findLastIndex((one) => !hasThings(one));
    const dropped = old >= 0 ? mails.splice(old, 1) : [];
    if (dropped.length) character.send(gone(dropped));
  }
  mails.unshift(mail);
  character.send(tell('ADDNEWMAIL', { body: headOf(mail) }));
}

const mailWithId = (character: Character, id: number): Mail =>
  character.parts.social.mails.find((mail) => mail.id === id) ?? refuse(REFUSED.expired);

const remainingThings = (mail: Mail) =>
  tell('UPDATEUSERMAILITEM', {
    record: mail.id,
    tag: stateOf(mail),
    body: mail.things.map(({ count }) => (mail.isTaken ? 0 : count)),
  });

/** Puts all items of a mail into the bag, or refuses. */
function take(realm: Realm, character: Character, mail: Mail) {
  if (isOver(mail)) refuse(REFUSED.expired);
  if (!hasThings(mail)) return;
  const origin = { how: MADE.given, whose: character.name };
  const items = mail.things.map(({ name, count }) => makeItem(realm, name, count, origin));
  const [first] = items;
  if (first && items.length === 1) needRoomFor(character, first, countOf(first), REFUSED.full);
  else needRoom(character, { places: items.length, reason: REFUSED.full });
  mail.isTaken = mail.isRead = true;
  for (const item of items) collect(character, item);
}

export const mailAnswers: Requests = {
  GETMAIL: {
    grant: ({ character }) => character.send(tell('SENDUSERMAIL', { body: mailsOf(character).map(headOf) })),
    refusal: silence,
  },

  GETMAILCONTENT: {
    grant: ({ realm, character, message: { record } }) => {
      const mail = mailWithId(character, record);
      const before = stateOf(mail);
      mail.isRead = true;
      const state = stateOf(mail);
      const items = mail.things.map(({ name, count }, btIndex) => ({
        btIndex,
        nCount: count,
        nCurrentCount: mail.isTaken ? 0 : count,
        item: itemRecord(makeItem(realm, name, count)),
      }));
      const body = { sCharName: character.name, sMemo: mail.text, btState: state, items };
      character.send(tell('SENDUSERMAILCONTENT', { record, tag: before === state ? 0 : state, body }));
    },
    refusal: (_ask, reason = REFUSED.expired) => tell('MAIL_FAIL', { record: reason }),
  },

  GETMAILITEM: {
    grant: ({ realm, character, message: { record } }) => {
      const mail = mailWithId(character, record);
      take(realm, character, mail);
      character.send(remainingThings(mail));
    },
    refusal: (_ask, reason = REFUSED.full) => tell('MAIL_FAIL', { record: reason }),
  },

  /** Takes the items out of one mail after the other, until the bag is full. */
  GETALLMAIL: {
    grant: ({ realm, character }) => {
      const open = mailsOf(character).filter((mail) => stateOf(mail) !== FINISHED);
      if (!open.length) refuse(REFUSED.expired);
      for (const mail of open) {
        take(realm, character, mail);
        mail.isRead = true;
        character.send(remainingThings(mail));
      }
    },
    refusal: (_ask, reason = REFUSED.full) => tell('MAIL_FAIL', { record: reason }),
  },

  DELETEMAIL: {
    grant: ({ character, message: { record } }) => {
      const mail = mailWithId(character, record);
      if (hasThings(mail)) refuse(REFUSED.kept);
      character.parts.social.mails = mailsOf(character).filter((one) => one !== mail);
    },
    refusal: () => tell('MAIL_FAIL', { record: REFUSED.kept }),
  },

  /** Mails with items in them are not deleted. */
  DELETEALLMAIL: {
    grant: ({ character }) => {
      const mails = mailsOf(character);
      const done = mails.filter((mail) => stateOf(mail) === FINISHED);
      if (!done.length) refuse(REFUSED.kept);
      character.parts.social.mails = mails.filter((mail) => !done.includes(mail));
      character.send(gone(done));
    },
    refusal: () => tell('MAIL_FAIL', { record: REFUSED.kept }),
  },
};
