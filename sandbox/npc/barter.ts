import { hasRoom } from '../items/belongings';
import { collect, placesFor } from '../items/collecting';
import { countOf } from '../items/counts';
import { makeItem } from '../items/handing';
import { kindOf, MADE } from '../items/item';
import type { Ask } from '../world/ask';
import { itemInBox, putIntoBox, useUp } from './boxes';
import { itemBox } from './forge';
import { page, speech } from './pages';
import { noteDeed } from './story';
import type { Talker } from './townspeople';

const BOXES = [0, 1, 2];
/** `StdMode` of the goods that the trader takes. */
export const GOODS = [17, 18, 40, 41, 42];
export const PRIZES = ['护甲石', '磨刀石', '锋芒石', '稳固石', '宝箱钥匙'];

export function showBarter(
  { character }: Ask,
  talker: Talker,
  says = '三个格子，三样不同的山货。狼牙、兽筋、药引、青竹笺、野味都行。',
) {
  const boxes = BOXES.map((box) => itemBox(box, 90 + 120 * box, 140, GOODS.join(), '放一样山货', '　山货'));
  character.send(
    page(
      talker,
      speech(talker, says),
      boxes.join(''),
      '<FONTEX:成交:90:250:18:3:0/@deal><FONTEX:替我放好:210:250:18:3:0/@fill><FONTEX:都还给我:330:250:18:3:0/@back>',
      '<FONTEX:告辞:90:290:18:3:0/@exit>',
    ),
  );
}

/** Fills the empty boxes with different goods from the player's bag. */
export function fillBoxes({ character }: Ask) {
  const inside = new Set(BOXES.map((box) => itemInBox(character, box)?.name));
  for (const box of BOXES) {
    if (itemInBox(character, box)) continue;
    const next = character.disposable.find((item) => GOODS.includes(kindOf(item).StdMode) && !inside.has(item.name));
    if (!next) return;
    inside.add(next.name);
    putIntoBox(character, box, next.name);
  }
}

export function barter(ask: Ask, talker: Talker) {
  const { realm, character } = ask;
  const goods = BOXES.map((box) => itemInBox(character, box));
  const names = new Set(goods.map((item) => item?.name));
  if (goods.includes(undefined)) return showBarter(ask, talker, '还差几样呢，三个格子都放满了再谈。');
  if (names.size < BOXES.length) return showBarter(ask, talker, '重样的不算，要三样不同的。');
  const origin = { how: MADE.given, whose: character.name, what: talker.townsman.name };
  const prize = makeItem(realm, PRIZES[realm.dice(PRIZES.length)] ?? '护甲石', 1, origin);
  const emptied = goods.filter((item) => item && countOf(item) === 1).length;
  if (!hasRoom(character.items, placesFor(character, prize) - emptied))
    return showBarter(ask, talker, '你的包裹满了，换来的东西往哪儿放？腾个地方再谈。');
  for (const box of BOXES) useUp(character, box);
  collect(character, prize);
  noteDeed(character, 'barter');
  showBarter(ask, talker, `成交！这件${prize.name}归你了。`);
}
