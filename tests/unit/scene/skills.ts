import { Config } from '../../../src/defs/config';
import type { TClientMagic } from '../../../src/defs/records/magic';

/** `Key` of the skill on the first place of the pad: the character code of "1". */
const FIRST_SLOT_KEY = 49;

interface SkillOptions {
  effect: number;
  magic: number;
  /** Its place on the pad. */
  slot?: number | undefined;
  /** In milliseconds. */
  cooldown?: number;
}

/** Adds a skill to those of the player. */
export function learnSkill({ effect, magic, slot, cooldown = 0 }: SkillOptions) {
  const skill = {
    Def: {
      btEffect: effect,
      wMagicId: magic,
      sMagicName: `skill ${magic}`,
      wSpell: 0,
      btTrainLv: 3,
      btDefSpell: 4,
      w02: 0,
      dwDelayTime: cooldown,
    },
    Key: 0,
    Level: 3,
  } as TClientMagic;
  Config.g_UserMagicList.push(skill);
  if (slot !== undefined) {
    skill.Key = FIRST_SLOT_KEY + slot;
    Config.g_SetupMagicList[slot] = skill;
  }
  return skill;
}
