import { dialogPictures } from '../data/dialog-pictures';
import { payGold } from '../items/bag';
import { type Item, kindOf } from '../items/item';
import type { WorldRequest } from '../world/request';
import { consumeBoxItem, itemInBox, sendBoxItem } from './dialog-boxes';
import { animationMarkup, choiceMarkup, colour, DIALOG_PACK, dialogPage, speechMarkup, textMarkup } from './pages';
import { countTaskDeed } from './story';
import type { DialogNpc } from './townspeople';

/** Boxes of the page, and the `StdMode` of the items that fit into them. */
const WEAPON_BOX = 0;
const METAL_BOX = 1;
const WEAPON_MODES = [5, 6];
const METAL_MODES = [43];
/** How often a weapon can be tempered. */
const MAX_TEMPERED = 7;
/** The first temperings of a weapon, up to this number, never fail. Later ones fail more and more often. */
const SAFE_TEMPERINGS = 3;
const BASE_PRICE = 200;

/** The markup of a box that takes an item, with a name below it. */
export const itemBoxMarkup = (box: number, x: number, y: number, allowedModes: string, hint: string, name: string) =>
  `<ITEMBOX:${box}:${DIALOG_PACK}:${dialogPictures.slot}:${x}:${y}:0:0:${allowedModes}:${hint}>${textMarkup(x + 1, y + 64, name)}`;

const temperingPrice = ({ tempered = 0 }: Item) => BASE_PRICE * (tempered + 1);

/** Shows the forge: the fire, two boxes, and the result of the last try. */
export function showForgePage(
  { character }: WorldRequest,
  talker: DialogNpc,
  text = '左边放兵器，右边放赤铜锭。火候到了，我来淬。',
) {
  const weapon = itemInBox(character, WEAPON_BOX);
  const cost = weapon ? `淬炼一次 ${temperingPrice(weapon)} 金币` : '淬炼一次 200 金币起';
  character.send(
    dialogPage(
      talker,
      speechMarkup(talker, text),
      itemBoxMarkup(WEAPON_BOX, 120, 140, WEAPON_MODES.join(), '放入要淬炼的兵器', '　兵器') +
        itemBoxMarkup(METAL_BOX, 300, 140, METAL_MODES.join(), '赤铜锭', '　铜料'),
      animationMarkup('forge', 176, 86),
      textMarkup(176, 236, cost, colour.gold),
      choiceMarkup(120, 270, '开炉淬炼', '@temper', 18) + choiceMarkup(300, 270, '收回东西', '@exit', 18),
    ),
  );
}

/** Tempers a weapon. If that fails, the metal and the price are lost, but the weapon stays as it is. */
export function temperWeapon(request: WorldRequest, talker: DialogNpc) {
  const { realm, character } = request;
  const weapon = itemInBox(character, WEAPON_BOX);
  const metal = itemInBox(character, METAL_BOX);
  if (!weapon || !WEAPON_MODES.includes(kindOf(weapon).StdMode))
    return showForgePage(request, talker, '兵器呢？空炉子可炼不出东西来。');
  if (!metal || !METAL_MODES.includes(kindOf(metal).StdMode))
    return showForgePage(request, talker, '没有铜料，火再旺也是白烧。');
  const { tempered = 0 } = weapon;
  if (tempered >= MAX_TEMPERED) return showForgePage(request, talker, '这件兵器已经炼到头了，再炼就要断了。');
  if (character.items.gold < temperingPrice(weapon))
    return showForgePage(request, talker, '炭火也要钱。金币不够，先去挣点吧。');
  payGold(character, temperingPrice(weapon));
  consumeBoxItem(character, METAL_BOX);
  if (tempered >= SAFE_TEMPERINGS && realm.randomInt(MAX_TEMPERED) < tempered)
    return showForgePage(request, talker, '可惜，火候差了一点，铜料化了。兵器倒没事。');
  weapon.tempered = tempered + 1;
  sendBoxItem(character, weapon);
  countTaskDeed(character, 'forge');
  showForgePage(request, talker, `成了！${weapon.name}已淬炼 ${weapon.tempered} 次，锋利不少。`);
}
