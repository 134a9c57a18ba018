/** What one skill shows, a row of "json/skill.json". */
export interface SkillDataRow {
  /** Effect number. */
  type: number;
  /** Magic id. */
  id: number;
  name: string;
  /** Folder of its pictures. */
  fl_name: string;
  /** At the caster: first picture, pictures a direction, pictures left out after each, and 8 or 16 directions. */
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
