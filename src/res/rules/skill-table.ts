import { isRecord } from '../../engine/json';

/** The pictures of one skill: a row of "json/skill.json". */
export interface SkillDataRow {
  /** Effect number. */
  type: number;
  /** Magic id. */
  id: number;
  name: string;
  /** Folder of its pictures. */
  fl_name: string;
  /** At the caster: first picture, pictures per direction, gap after each direction, 8 or 16 directions. */
  self_start: number;
  self_frame: number;
  self_empty: number;
  self_dir: number;
  /** In flight, in sixteen directions. */
  fly_start: number;
  fly_frame: number;
  fly_empty: number;
  /** At the place of impact. */
  gethit_start: number;
  gethit_frame: number;
  /** 0 single target, 1 area, 6 moves the caster; others only sort the lists of skills. */
  mode: number;
  /** Time of the player's last cast. */
  use_time?: number;
}

const isSkillRow = (row: unknown): row is SkillDataRow => isRecord(row) && 'type' in row && 'id' in row;

/**
 * Higher levels of a skill may have effects of their own. `rangeField` is the index of the field in "skillClass.txt" that
 * gives their range, such as "4-6". `offset` is added to the number of the effect.
 */
const LEVEL_VARIANTS = [
  { rangeField: 3, offset: 2000 },
  { rangeField: 4, offset: 3000 },
  { rangeField: 5, offset: 4000 },
];

/** Whether a level lies in a range such as "4-6". */
function isInRange(level: number, rangeText: string | undefined) {
  const [from, to] = rangeText?.split('-') ?? [];
  return from !== undefined && to !== undefined && level >= Number(from) && level <= Number(to);
}

/** The skill tables that are loaded at start-up. */
class SkillTable {
  skill_data: readonly SkillDataRow[] | null = null;
  /** Lines of "json/skillClass.txt", split at "/". */
  skillClass: readonly (readonly string[])[] = [];

  /** Takes the rows of "json/skill.json". */
  onanalyzeJson(rows: unknown) {
    this.skill_data = Array.isArray(rows) ? rows.filter(isSkillRow) : null;
  }

  /** Reads the text of "json/skillClass.txt". Lines that begin with ";" are comments. */
  readSkillClass(text: string) {
    this.skillClass = text
      .split(/\r?\n/)
      .filter((line) => line.includes('/') && !line.startsWith(';'))
      .map((line) => line.split('/'));
  }

  /** The pictures of a skill. Without a magic id, returns the first row with that effect. */
  getskilldata(effect: number, magicId?: number): SkillDataRow | undefined {
    return this.skill_data?.find(({ type, id }) => type === effect && (magicId === undefined || id === magicId));
  }

  /** The number of the effect that a skill shows at a level: higher levels may have effects of their own. */
  getskillid(effect: number, level: number) {
    const fieldsOfEffect = this.skillClass.find(([, effectNumber]) => Number(effectNumber) === effect);
    const variant = LEVEL_VARIANTS.find(({ rangeField }) => isInRange(level, fieldsOfEffect?.[rangeField]));
    return effect + (variant?.offset ?? 0);
  }

  /** The number of the effect that a skill shows at a level. Without an effect or level, it is `effect` unchanged. */
  effectAtLevel(effect: number, level = 0) {
    return effect && level ? this.getskillid(effect, level) : effect;
  }
}

export const skillTable = new SkillTable();
