import { U_Type } from '../../src/defs/enums';
import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { takeOut } from '../items/belongings';
import { removed, updated } from '../items/handing';
import type { Item } from '../items/item';
import { colour } from '../npc/pages';
import { townspeople } from '../npc/townspeople.data';
import { notice } from '../social/speech';
import type { Character } from '../world/character';
import { wearDown } from '../world/person';
import type { Charm } from './skills.data';

const USE = 100;
/** Reason for refusing a spell whose charm or powder is missing. */
export const NO_CHARM = 1;

/** A chat line that a charm or powder is used up, and who sells it. */
export function usedUpNotice(charm: Charm): Packet {
  const seller = townspeople.find(({ goods = [] }) => goods.some((name) => name.includes(charm)));
  const where = seller ? `，${seller.map.name}${seller.trade}的${seller.name}那里有卖` : '';
  return notice(`${charm}用完了，要用它的法术施展不出来${where}。`, colour.red);
}

/** Uses up a charm or powder: the one that is worn, else the first in the bag. Returns its name, or refuses. */
export function useCharm(character: Character, charm: Charm): string {
  const { disposable, items } = character;
  const { worn, bag } = items;
  const isUsable = (item: Item | undefined): item is Item => item?.name.includes(charm) === true && item.dura >= USE;
  const wornCharm = worn[U_Type.BUJUK];
  const used = isUsable(wornCharm) ? wornCharm : (disposable.find(isUsable) ?? refuse(NO_CHARM));
  const isWorn = used === wornCharm;
  if (isWorn) wearDown(character, U_Type.BUJUK, USE);
  else used.dura -= USE;
  if (used.dura < USE) {
    if (isWorn) delete worn[U_Type.BUJUK];
    else takeOut(bag, used.id);
    character.send(removed(used));
  } else if (!isWorn) character.send(updated(used));
  if (!isUsable(worn[U_Type.BUJUK]) && !character.disposable.some(isUsable)) character.send(usedUpNotice(charm));
  return used.name;
}
