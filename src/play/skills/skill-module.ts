import type { ObjectRole } from '../../world/actors/object-role';
import type { CustomCast } from '../../world/actors/skill-effects';
import type { Cell } from '../../world/map/directions';
import type { CustomSkillEntry } from './custom-skill';
import type { SkillDataRow } from './skill-row';

/** What the client knows of skills, how it asks for them and how it shows them. */
interface Skills {
  init(): void;
  resetData(): void;
  onanalyzeJson(rows: unknown): void;
  parseDiySkillFile(bytes: Uint8Array): void;
  getskilldata(effect: number, magic?: number): SkillDataRow | undefined;
  getskillid(effect: number, level: number): number;
  findCustomSkill(magic: number, level: number): CustomSkillEntry | null;
  /** Milliseconds that a learned skill rests. */
  checklegal(effect: number, magic: number): number;
  handlepoison(): string | undefined;
  /** Asks for a spell. */
  sendMsg(effect: number, cell: Cell, dir: number, magic: number, level?: number, isDouble?: boolean): void;
  /** Asks for a blow. */
  openMsg(effect: number, cell: Cell, dir: number): void;
  playself(effect: number, magic: number, actor: ObjectRole | null, cell: Cell, id?: number, level?: number): void;
  playCustomSkillForTarget(entry: CustomSkillEntry, actor: ObjectRole | null, cell: Cell, level: number): void;
  applyCustomSkillForOther(cast: CustomCast): void;
}

export const Skillmodule: Skills = {
  init() {},
  resetData() {},
  onanalyzeJson() {},
  parseDiySkillFile() {},
  getskilldata: () => undefined,
  getskillid: (effect) => effect,
  findCustomSkill: () => null,
  checklegal: () => 0,
  handlepoison: () => undefined,
  sendMsg() {},
  openMsg() {},
  playself() {},
  playCustomSkillForTarget() {},
  applyCustomSkillForOther() {},
};
