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
  gethit_start: number;
  gethit_frame: number;
  /** 0 single target, 1 area, 6 moves the caster; others only sort the lists of skills. */
  mode: number;
  /** Time of the player's last cast. */
  use_time?: number;
}

const isRow = (row: unknown): row is SkillDataRow => isRecord(row) && 'type' in row && 'id' in row;

/** Levels from 4 on may have effects of their own: index of the field with the range, and what is added. */
const VARIANTS = [
  { field: 3, added: 2000 },
  { field: 4, added: 3000 },
  { field: 5, added: 4000 },
];

function isInRange(level: number, range: string | undefined) {
  const [from, to] = range?.split('-') ?? [];
  return from !== undefined && to !== undefined && level >= Number(from) && level <= Number(to);
}

/** The skill tables that are loaded at start-up. */
class SkillTable {
  skill_data: readonly SkillDataRow[] | null = null;
  /** Lines of "json/skillClass.txt", split at "/". */
  skillClass: readonly (readonly string[])[] = [];

  onanalyzeJson(rows: unknown) {
    this.skill_data = Array.isArray(rows) ? rows.filter(isRow) : null;
  }

  readSkillClass(text: string) {
    this.skillClass = text
      .split(/\r?\n/)
      .filter((line) => line.includes('/') && !line.startsWith(';'))
      .map((line) => line.split('/'));
  }

  /** Without a magic id, returns the first row with that effect. */
  getskilldata(effect: number, magic?: number): SkillDataRow | undefined {
    return this.skill_data?.find(({ type, id }) => type === effect && (magic === undefined || id === magic));
  }

  /** The number of the effect that is shown at a level. */
  getskillid(effect: number, level: number) {
    const line = this.skillClass.find((fields) => Number(fields[1]) === effect);
    const variant = VARIANTS.find(({ field }) => isInRange(level, line?.[field]));
    return effect + (variant?.added ?? 0);
  }

  /** Like `getskillid`, but without an effect or level it returns `effect` unchanged. */
  effectAtLevel(effect: number, level = 0) {
    return effect && level ? this.getskillid(effect, level) : effect;
  }
}

export const skillTable = new SkillTable();
