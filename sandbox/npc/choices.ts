import { refuse } from '../answers';
import { cave } from '../data/maps';
import { collect, needRoomFor } from '../items/collecting';
import { makeItem, pay } from '../items/handing';
import { kindNamed, MADE } from '../items/item';
import { openWarehouse } from '../items/storing';
import { tell } from '../tell';
import type { Ask } from '../world/ask';
import { teleport } from '../world/places';
import { WANTED } from './errands';
import type { Talker } from './townspeople';

/** What a choice in a dialog does; what stands behind its first word comes as `what`. */
type Choice = (ask: Ask, talker: Talker, what: string) => void;

const page = ({ id: record }: Talker, text: string) => tell('MERCHANTSAY', { record, body: text });

const buy: Choice = (ask, talker, what) => {
  const { realm, character } = ask;
  const { goods = [], name } = talker.townsman;
  if (!what) {
    const list = goods.map((good) => `<${good}  ${kindNamed(good).Price} 金币/@buy ${good}>`);
    return character.send(page(talker, ['要些什么？', ' ', ...list, '<不买了/@exit>'].join('\\')));
  }
  if (!goods.includes(what)) refuse();
  const bought = makeItem(realm, what, 1, { how: MADE.shop, whose: character.name, what: name });
  needRoomFor(character, bought);
  pay(character, kindNamed(what).Price ?? 0);
  collect(character, bought);
  buy(ask, talker, '');
};

export const choices: ReadonlyMap<string, Choice> = new Map<string, Choice>([
  ['@buy', buy],
  ['@sell', ({ character }, { id: record }) => character.send(tell('SENDUSERSELL', { record }))],
  ['@repair', ({ character }, { id: record }) => character.send(tell('SENDUSERREPAIR', { record }))],
  [
    '@letter',
    ({ character }, { id: record }) => character.send(tell('OPENUPGRADEDLG', { record, body: `[${WANTED.name}]` })),
  ],
  ['@melt', ({ character }, { id: record }) => character.send(tell('OPENITEMBOXEX', { record, body: '熔炼' }))],
  ['@offer', ({ character }, { id: record }) => character.send(tell('SELLOFFITEM', { record }))],
  ['@storage', ({ character }) => openWarehouse(character)],
  ['@heal', ({ character }) => character.recover(character.maxHp, character.maxMp)],
  ['@cave', ({ realm, character }) => teleport(realm, character, cave, cave.start)],
]);
