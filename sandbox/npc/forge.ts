import { dialogPictures } from '../data/dialog-pictures';
import { pay } from '../items/handing';
import { type Item, kindOf } from '../items/item';
import type { Ask } from '../world/ask';
import { itemInBox, tellChange, useUp } from './boxes';
import { colour, DIALOG, film, page, speech, textAt } from './pages';
import { noteDeed } from './story';
import type { Talker } from './townspeople';

const ARM = 0;
const METAL = 1;
const ARMS = [5, 6];
const METALS = [43];
const MOST = 7;
/** The first temperings of a weapon, up to this number, never fail. */
const SAFE = 3;
const PRICE = 200;

/** A box for an item, with a name below it. */
export const itemBox = (box: number, x: number, y: number, kinds: string, hint: string, name: string) =>
  `<ITEMBOX:${box}:${DIALOG}:${dialogPictures.slot}:${x}:${y}:0:0:${kinds}:${hint}>${textAt(x + 1, y + 64, name)}`;

const priceOf = ({ tempered = 0 }: Item) => PRICE * (tempered + 1);

/** Shows the forge: the fire, two boxes, and the result of the last try. */
export function showForge({ character }: Ask, talker: Talker, says = '左边放兵器，右边放赤铜锭。火候到了，我来淬。') {
  const weapon = itemInBox(character, ARM);
  const cost = weapon ? `淬炼一次 ${priceOf(weapon)} 金币` : '淬炼一次 200 金币起';
  character.send(
    page(
      talker,
      speech(talker, says),
      itemBox(ARM, 120, 140, ARMS.join(), '放入要淬炼的兵器', '　兵器') +
        itemBox(METAL, 300, 140, METALS.join(), '赤铜锭', '　铜料'),
      film('forge', 176, 86),
      textAt(176, 236, cost, colour.gold),
      `<FONTEX:开炉淬炼:120:270:18:3:0/@temper><FONTEX:收回东西:300:270:18:3:0/@exit>`,
    ),
  );
}

/** Tempers a weapon. If that fails, the metal and the price are lost, but the weapon stays as it is. */
export function temper(ask: Ask, talker: Talker) {
  const { realm, character } = ask;
  const weapon = itemInBox(character, ARM);
  const metal = itemInBox(character, METAL);
  if (!weapon || !ARMS.includes(kindOf(weapon).StdMode))
    return showForge(ask, talker, '兵器呢？空炉子可炼不出东西来。');
  if (!metal || !METALS.includes(kindOf(metal).StdMode)) return showForge(ask, talker, '没有铜料，火再旺也是白烧。');
  const { tempered = 0 } = weapon;
  if (tempered >= MOST) return showForge(ask, talker, '这件兵器已经炼到头了，再炼就要断了。');
  if (character.items.gold < priceOf(weapon)) return showForge(ask, talker, '炭火也要钱。金币不够，先去挣点吧。');
  pay(character, priceOf(weapon));
  useUp(character, METAL);
  if (tempered >= SAFE && realm.dice(MOST) < tempered)
    return showForge(ask, talker, '可惜，火候差了一点，铜料化了。兵器倒没事。');
  weapon.tempered = tempered + 1;
  tellChange(character, weapon);
  noteDeed(character, 'forge');
  showForge(ask, talker, `成了！${weapon.name}已淬炼 ${weapon.tempered} 次，锋利不少。`);
}
