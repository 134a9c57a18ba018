import { makeItem } from '../items/bag';
import { giveAndStack, slotsNeeded } from '../items/bag-stacks';
import { countOf } from '../items/counts';
import { hasBagSpace } from '../items/inventory';
import { ITEM_ORIGIN, kindByName } from '../items/item';
import type { WorldRequest } from '../world/request';
import { consumeBoxItem, fillBox, itemInBox } from './dialog-boxes';
import { itemBoxMarkup } from './forge';
import { choiceMarkup, dialogPage, speechMarkup } from './pages';
import { countTaskDeed } from './story';
import type { DialogNpc } from './townspeople';

const BOX_INDEXES = [0, 1, 2];
/** The goods that the trader takes. */
export const GOODS_NAMES = ['狼牙', '兽筋', '药引', '青竹笺', '野味'];
/** `StdMode` of these goods. Other items have them too, so the client also offers those for the boxes. */
const GOODS_MODES = GOODS_NAMES.map((name) => kindByName(name).StdMode);
export const PRIZE_NAMES = ['护甲石', '磨刀石', '锋芒石', '稳固石', '宝箱钥匙'];

/** Shows the trader's page, with three boxes for the goods that the player offers him. */
export function showBarterPage(
  { character }: WorldRequest,
  talker: DialogNpc,
  text = '三个格子，三样不同的山货。狼牙、兽筋、药引、青竹笺、野味都行。',
) {
  const boxes = BOX_INDEXES.map((box) =>
    itemBoxMarkup(box, 90 + 120 * box, 140, GOODS_MODES.join(), '放一样山货', '　山货'),
  );
  character.send(
    dialogPage(
      talker,
      speechMarkup(talker, text),
      boxes.join(''),
      choiceMarkup(90, 250, '成交', '@deal', 18) +
        choiceMarkup(210, 250, '替我放好', '@fill', 18) +
        choiceMarkup(330, 250, '都还给我', '@back', 18),
      choiceMarkup(90, 290, '告辞', '@exit', 18),
    ),
  );
}

/** Fills the empty boxes of the trader's page with different goods from the player's bag. */
export function fillBoxes(request: WorldRequest, talker: DialogNpc) {
  const { character } = request;
  const namesInBoxes = new Set(BOX_INDEXES.map((box) => itemInBox(character, box)?.name));
  const freeBoxes = BOX_INDEXES.filter((box) => !itemInBox(character, box));
  for (const [index, box] of freeBoxes.entries()) {
    const nextItem = character.availableItems.find(({ name }) => GOODS_NAMES.includes(name) && !namesInBoxes.has(name));
    if (!nextItem) {
      if (index === 0) showBarterPage(request, talker, '你的包裹里没有别的山货了。');
      return;
    }
    namesInBoxes.add(nextItem.name);
    fillBox(character, box, nextItem.name);
  }
}

/** The trader takes three different goods, one from each box, and gives a random prize for them. */
export function barterGoods(request: WorldRequest, talker: DialogNpc) {
  const { realm, character } = request;
  const goods = BOX_INDEXES.map((box) => itemInBox(character, box));
  const goodsNames = new Set(goods.map((item) => item?.name));
  if (goods.includes(undefined)) return showBarterPage(request, talker, '还差几样呢，三个格子都放满了再谈。');
  const otherItem = goods.find((item) => item && !GOODS_NAMES.includes(item.name));
  if (otherItem) return showBarterPage(request, talker, `${otherItem.name}不是山货，我不收，你拿回去吧。`);
  if (goodsNames.size < BOX_INDEXES.length) return showBarterPage(request, talker, '重样的不算，要三样不同的。');
  const origin = { how: ITEM_ORIGIN.given, whose: character.name, what: talker.townsman.name };
  const prize = makeItem(realm, PRIZE_NAMES[realm.randomInt(PRIZE_NAMES.length)] ?? '护甲石', 1, origin);
  const emptiedSlots = goods.filter((item) => item && countOf(item) === 1).length;
  if (!hasBagSpace(character.items, slotsNeeded(character, prize) - emptiedSlots))
    return showBarterPage(request, talker, '你的包裹满了，换来的东西往哪儿放？腾个地方再谈。');
  for (const box of BOX_INDEXES) consumeBoxItem(character, box);
  giveAndStack(character, prize);
  countTaskDeed(character, 'barter');
  showBarterPage(request, talker, `成交！这件${prize.name}归你了。`);
}
