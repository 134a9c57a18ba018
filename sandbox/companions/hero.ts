import type { Packet } from '../../src/net/message';
import { dresses, weapons } from '../data/cast';
import { itemRecord, wornRecords } from '../items/item';
import { Pet } from '../play/pets';
import { strengthOf } from '../play/strength';
import { tell } from '../tell';
import type { Character } from '../world/character';
import { playerLook } from '../world/looks';
import type { Realm } from '../world/realm';
import { HERO_BAG } from './belongings';

const LOYALTY = '100%';

/** A fighter of the player's own kind who goes with him. */
export class Hero extends Pet {
  constructor(realm: Realm, owner: Character) {
    super(realm, 'guard', owner);
    this.name = `${owner.parts.companions.name}\\${owner.name}的英雄`;
    this.look = playerLook({ sex: 0, job: 0, dress: dresses.皮甲, weapon: weapons.铁剑 });
  }
}

export const heroBag = ({ parts }: Character): Packet =>
  tell('HEROBAGITEMS', { body: parts.companions.bag.map(itemRecord) });

/** All that the client must know of a hero when he comes. */
export function presentation(hero: Hero, owner: Character): Packet[] {
  const { id: record, hp, maxHp } = hero;
  const { bag, worn, name } = owner.parts.companions;
  const strength = strengthOf({ job: 0, level: owner.level }, { bag, worn });
  const ability = { ...strength, HP: hp, MaxHP: maxHp, MP: strength.MaxMP };
  return [
    tell('HEROABILITY', { record, body: ability }),
    tell('HEROBAGCOUNT', { param: HERO_BAG }),
    heroBag(owner),
    tell('SENDHEROUSEITEMS', { body: wornRecords(worn) }),
    tell('HEROLOGON_OK', { record, body: `${LOYALTY}\\${name}` }),
  ];
}
