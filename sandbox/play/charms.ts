import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { takeOut } from '../items/belongings';
import { removed, updated } from '../items/handing';
import type { Character } from '../world/character';
import type { Charm } from './skills.data';

const USE = 100;

/** Uses up a charm or powder: the one that is worn, else the first in the bag. Its name, or a refusal. */
export function useCharm(character: Character, charm: Charm): string {
  const { worn, bag } = character.items;
  const isUsable = (item: { name: string; dura: number } | undefined) =>
    (item?.name.includes(charm) ?? false) && (item?.dura ?? 0) >= USE;
  const inHand = worn[U_Type.BUJUK];
  if (inHand && isUsable(inHand)) {
    character.wearOff(U_Type.BUJUK, USE);
    if (inHand.dura < USE) {
      delete worn[U_Type.BUJUK];
      character.send(removed(inHand));
    }
    return inHand.name;
  }
  const found = bag.find(isUsable) ?? refuse();
  found.dura -= USE;
  if (found.dura >= USE) character.send(updated(found));
  else {
    takeOut(bag, found.id);
    character.send(removed(found));
  }
  return found.name;
}
