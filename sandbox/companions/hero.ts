import { deflateSync } from 'node:zlib';
import { SM } from '../../src/defs/ids';
import { TAbility } from '../../src/defs/records/ability';
import { TClientItem } from '../../src/defs/records/item';
import { type Packet, packet } from '../../src/net/message';
import { dresses, weapons } from '../data/cast';
import { itemRecord } from '../items/item';
import { Pet } from '../play/pets';
import { strengthOf } from '../play/strength';
import type { Character } from '../world/character';
import { playerLook } from '../world/looks';
import { packed } from '../world/packed';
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

const items = (ident: number, count: number, bytes: Uint8Array): Packet => {
  const raw = packed(bytes);
  return packet(ident, { param: raw.length, series: count, raw });
};

export const heroBag = ({ parts }: Character): Packet => {
  const { bag } = parts.companions;
  return items(SM.HEROBAGITEMS, bag.length, TClientItem.writeMany(bag.map(itemRecord)));
};

/** All that the client must know of a hero when he comes. */
export function presentation(hero: Hero, owner: Character): Packet[] {
  const { id: record, hp, maxHp } = hero;
  const { bag, worn, name } = owner.parts.companions;
  const strength = strengthOf({ job: 0, level: owner.level }, { bag, worn });
  const ability = TAbility.write({ ...strength, HP: hp, MaxHP: maxHp, MP: strength.MaxMP });
  const dressed = Object.entries(worn).flatMap(([slot, item]) => [
    Uint8Array.of(Number(slot)),
    TClientItem.write(itemRecord(item)),
  ]);
  return [
    packet(SM.HEROABILITY, { record, bytes: deflateSync(ability) }),
    packet(SM.HEROBAGCOUNT, { param: HERO_BAG }),
    heroBag(owner),
    items(SM.SENDHEROUSEITEMS, dressed.length / 2, Buffer.concat(dressed)),
    packet(SM.HEROLOGON_OK, { record, text: `${LOYALTY}\\${name}` }),
  ];
}
