import { npcs } from '../data/cast';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { deliverMail } from './mails';

const EXPIRY_DAYS = 30;
/** Milliseconds until a mail arrives. */
const DELIVERY_MS = 3000;

/** Sends a mail with a greeting to a new player. */
export function sendWelcomeMail(character: Character) {
  const { social } = character.savedData;
  if (social.isGreeted) return;
  social.isGreeted = true;
  deliverMail(character, {
    from: npcs.elder.name,
    title: '欢迎来到青溪镇',
    days: EXPIRY_DAYS,
    text: `${character.name}：\\镇上很久没有来过新面孔了。随信附上一点药品，路上用得着。\\有空来坐坐。`,
    things: [
      { name: '小红药', count: 5 },
      { name: '小蓝药', count: 5 },
    ],
  });
}

/** A simulated player who accepts a request for friendship sends a gift, but only the first time. */
export function sendThanksMail(realm: Realm, character: Character, sender: string) {
  const { thankedBy } = character.savedData.social;
  if (thankedBy.includes(sender)) return;
  thankedBy.push(sender);
  realm.after(DELIVERY_MS, () =>
    deliverMail(character, {
      from: sender,
      title: '认识你很高兴',
      days: EXPIRY_DAYS,
      text: '以后就是朋友了。\\这瓶药你带着，别舍不得喝。',
      things: [{ name: '小红药', count: 1 }],
    }),
  );
}
