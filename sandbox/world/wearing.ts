import { U_Type } from '../../src/defs/enums';
import type { Character } from './character';
import { newItem } from './items';
import type { Realm } from './realm';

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
  character.worn.set(U_Type.DRESS, item(character.role.sex ? '素女裙' : '布衣'));
  character.bag.push(...firstItems.map(item));
  character.dress();
}
