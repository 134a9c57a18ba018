import { npcs } from '../data/cast';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { post } from './mails';

const DAYS = 30;
/** Milliseconds until a mail arrives. */
const ROAD = 3000;

/** Sends a mail with a greeting to a new player. */
export function greet(character: Character) {
  const { social } = character.parts;
  if (social.isGreeted) return;
  social.isGreeted = true;
  post(character, {
    from: npcs.elder.name,
    title: '欢迎来到青溪镇',
    days: DAYS,
    text: `${character.name}：\\镇上很久没有来过新面孔了。随信附上一点药品，路上用得着。\\有空来坐坐。`,
    things: [
      { name: '小红药', count: 5 },
      { name: '小蓝药', count: 5 },
    ],
  });
}

/** A simulated player who accepts a request for friendship sends a gift, but only the first time. */
export function thank(realm: Realm, character: Character, from: string) {
  const { thankedBy } = character.parts.social;
  if (thankedBy.includes(from)) return;
  thankedBy.push(from);
  realm.after(ROAD, () =>
    post(character, {
      from,
      title: '认识你很高兴',
      days: DAYS,
      text: '以后就是朋友了。\\这瓶药你带着，别舍不得喝。',
      things: [{ name: '小红药', count: 1 }],
    }),
  );
}
