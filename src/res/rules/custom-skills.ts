import { Config } from '../../defs/config';
import { TClientDiySkillFileData } from '../../defs/records/diy-skill';

type SkillRecord = TClientDiySkillFileData;
type LevelBase = SkillRecord['Bases'][number];

/** A skill that only this server has, as it is at one level index. */
export interface CustomSkillEntry extends Omit<LevelBase, 'btIconFileIndex' | 'btUsesActionType' | 'wSoundID'> {
  isCustomSkill: true;
  id: number;
  name: string;
  /** Where the effect is shown: 0 flies to the target, 1 appears on the ground, 2 and 3 on the caster. */
  type: number;
  levelIndex: number;
  boCanLockTarget: boolean;
  /** The player aims the skill at a cell. Its effect appears there even if nobody is hit. */
  boFiyFried: boolean;
  boNewEffect: boolean;
  btWarriorSkillType: number;
  /** Index of the icon's pack in `Config.g_pak_list`. */
  iconFileIndex: number;
  /** 0 none, 2 a blow, others a spell. */
  usesActionType: number;
  WSoundID: number;
  /** The pictures at the caster, in flight and at the place of impact. */
  effect: SkillRecord['Effect'][number];
  /** Time of the player's last cast. */
  use_time?: number;
}

/** The file begins with the number of its records. */
const HEADER_BYTES = 4;
/** Four levels share an index. The file has a fifth index that no level uses. */
const LEVELS_PER_INDEX = 4;
const MAX_LEVEL_INDEX = 3;

/** Magic ids from 1000 to 1500 belong to the skills of the server. */
export const isCustomMagic = (magicId: number) => magicId >= 1000 && magicId <= 1500;

/** Makes an entry for each level index of a skill, because its data and pictures change every few levels. */
function createLevelEntries(record: SkillRecord): CustomSkillEntry[] {
  const { wMagicId, btType, boCanLockTarget, boFiyFried, boNewEffect, btWarriorSkillType, Bases, Effect } = record;
  return Effect.flatMap((effect, levelIndex) => {
    const base = Bases[levelIndex];
    if (!base) return [];
    const { btIconFileIndex, btUsesActionType, wSoundID, ...unchanged } = base;
    return {
      ...unchanged,
      isCustomSkill: true,
      id: wMagicId,
      // The file contains no names.
      name: 'Unknown',
      type: btType,
      levelIndex,
      boCanLockTarget: boCanLockTarget !== 0,
      boFiyFried: boFiyFried !== 0,
      boNewEffect: boNewEffect !== 0,
      btWarriorSkillType,
      // The file counts the packs from 1.
      iconFileIndex: btIconFileIndex - 1,
      usesActionType: btUsesActionType,
      WSoundID: wSoundID,
      effect,
    };
  });
}

/** The skills that only this server has. They are kept until another file is read. */
class CustomSkills {
  customSkill: readonly CustomSkillEntry[] = [];

  /** Reads "json/DiySkill.tdm". If the file's size doesn't fit its records, there are no skills. */
  parseDiySkillFile(bytes: Uint8Array) {
    this.customSkill = [];
    const capacity = (bytes.length - HEADER_BYTES) / TClientDiySkillFileData.size;
    if (!Number.isInteger(capacity) || capacity < 0) return;
    const count = new DataView(bytes.buffer, bytes.byteOffset).getUint32(0, true);
    const records = TClientDiySkillFileData.readMany(bytes.subarray(HEADER_BYTES), Math.min(count, capacity));
    this.customSkill = records.flatMap(createLevelEntries);
  }

  /** The skill as it is at a level. Its data change every few levels; `levelIndex` counts these steps. */
  findCustomSkill(magicId: number, level: number): CustomSkillEntry | null {
    const levelIndex = Math.floor(level / LEVELS_PER_INDEX);
    if (levelIndex > MAX_LEVEL_INDEX) return null;
    return this.customSkill.find((entry) => entry.id === magicId && entry.levelIndex === levelIndex) ?? null;
  }
}

export const customSkills = new CustomSkills();

/** Folder of a pack of pictures, by its number in a server record, which counts from 1; `null` if there is no such pack. */
export function packFolder(packNumber: number) {
  const pack = Config.g_pak_list[packNumber - 1];
  return pack ? `data/${pack}/` : null;
}
