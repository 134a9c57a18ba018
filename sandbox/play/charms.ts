import { U_Type } from '../../src/defs/enums';
import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { itemRemovedMessage, itemUpdatedMessage } from '../items/bag';
import { removeById } from '../items/inventory';
import type { Item } from '../items/item';
import { colour } from '../npc/pages';
import { townspeople } from '../npc/townspeople.data';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import { reduceDurability } from '../world/equipped-fighter';
import type { Charm } from './skills.data';

const DURABILITY_PER_USE = 100;
/** Reason for refusing a spell whose charm or powder is missing. */
export const REASON_NO_CHARM = 1;

/** A chat line that a charm or powder is used up, and who sells it. */
export function charmUsedUpNotice(charm: Charm): Packet {
  const seller = townspeople.find(({ soldItems }) => soldItems?.some((name) => name.includes(charm)));
  const sellerHint = seller ? `，${seller.map.name}${seller.occupation}的${seller.name}那里有卖` : '';
  return systemMessage(`${charm}用完了，要用它的法术施展不出来${sellerHint}。`, colour.red);
}

/** Uses up a charm or powder: the one that is worn, else the first in the bag. Returns its name, or refuses. */
export function consumeCharm(character: Character, charm: Charm): string {
  const { availableItems, items } = character;
  const { worn, bag } = items;
  const isUsable = (item: Item | undefined): item is Item =>
    item?.name.includes(charm) === true && item.dura >= DURABILITY_PER_USE;
  const wornCharm = worn[U_Type.BUJUK];
  const usedCharm = isUsable(wornCharm) ? wornCharm : (availableItems.find(isUsable) ?? refuse(REASON_NO_CHARM));
  const isWorn = usedCharm === wornCharm;
  if (isWorn) reduceDurability(character, U_Type.BUJUK, DURABILITY_PER_USE);
  else usedCharm.dura -= DURABILITY_PER_USE;
  if (usedCharm.dura < DURABILITY_PER_USE) {
    if (isWorn) delete worn[U_Type.BUJUK];
    else removeById(bag, usedCharm.id);
    character.send(itemRemovedMessage(usedCharm));
  } else if (!isWorn) character.send(itemUpdatedMessage(usedCharm));
  if (!isUsable(worn[U_Type.BUJUK]) && !character.availableItems.some(isUsable))
    character.send(charmUsedUpNotice(charm));
  return usedCharm.name;
}
