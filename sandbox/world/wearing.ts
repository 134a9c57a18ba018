import { U_Type } from '../../src/defs/enums';
import { CM, SM } from '../../src/defs/ids';
import { packet } from '../../src/net/message';
import type { Character } from './character';
import { ability } from './entering';
import { newItem } from './items';
import type { Realm } from './realm';
import { added, takeOut } from './using';
import type { WorldAnswers } from './world-answers';

const LAST_SLOT = U_Type.ICON;
const firstItems = [
  '小红药',
  '小红药',
  '小红药',
  '小蓝药',
  '小蓝药',
  '回城卷',
  '随机传送卷',
  '铁剑',
  '青铜头盔',
  '骏马',
];

/** What a new character wears and carries. */
export function equip(realm: Realm, character: Character) {
  const item = (name: string) => newItem(realm.newId(), name);
  character.worn.set(U_Type.WEAPON, item('木剑'));
  character.worn.set(U_Type.DRESS, item(character.role.sex ? '素布裙' : '布衣'));
  character.bag.push(...firstItems.map(item));
  character.dress();
}

/** Shows a new look to everyone, the player included. */
export function showDress(realm: Realm, character: Character) {
  character.dress();
  realm.tellAll(character, character.changedLook());
}

export const wearingAnswers: WorldAnswers = {
  [CM.TAKEONITEM]: (realm, character, { record, param: slot }, refused) => {
    const item = refused || slot > LAST_SLOT ? undefined : takeOut(character, record);
    character.send(packet(item ? SM.TAKEON_OK : SM.TAKEON_FAIL, { record }));
    if (!item) return;
    const former = character.worn.get(slot);
    character.worn.set(slot, item);
    if (former) {
      character.bag.push(former);
      character.send(added(former));
    }
    showDress(realm, character);
    character.send(ability(character));
  },

  [CM.TAKEOFFITEM]: (realm, character, { record, param: slot }, refused) => {
    const item = character.worn.get(slot);
    const taken = !refused && item?.id === record;
    character.send(packet(taken ? SM.TAKEOFF_OK : SM.TAKEOFF_FAIL, { record, param: taken ? slot + 1 : 0 }));
    if (!taken) return;
    character.worn.delete(slot);
    character.bag.push(item);
    character.send(added(item));
    if (slot === U_Type.HORSE) character.riding = false;
    showDress(realm, character);
    character.send(ability(character));
  },
};
