import { Config } from '../../../src/defs/config';
import type { TClientMagic } from '../../../src/defs/records/magic';

/** A learned skill; `slot` is its place on the pad. */
export function learn(effect: number, magic: number, slot?: number, rest = 0) {
  const Def = {
    btEffect: effect,
    wMagicId: magic,
    sMagicName: `skill ${magic}`,
    wSpell: 0,
    btTrainLv: 3,
    btDefSpell: 4,
  };
  const skill = { Def: { ...Def, w02: 0, dwDelayTime: rest }, Key: 0, Level: 3 } as TClientMagic;
  Config.g_UserMagicList.push(skill);
  if (slot !== undefined) {
    skill.Key = 49 + slot;
    Config.g_SetupMagicList[slot] = skill;
  }
  return skill;
}
