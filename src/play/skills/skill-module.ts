import { EventMgr } from '../../engine/event-bus';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { customSkills } from '../../res/rules/custom-skills';
import { skillTable } from '../../res/rules/skill-table';
import { playself } from './caster-effects';
import { applyCustomSkillForOther, playCustomSkillForTarget, playCustomSkillMagicfire } from './custom-effects';
import { cancelDelayedEffects } from './effects';
import { closeEQsecure, EQsecure, firewall, playEQsecurestruck } from './lasting-effects';
import { checklegal, handlepoison, openMsg, sendMsg } from './skill-requests';
import { hellfire, play2skill, playfly, playhit } from './strike-effects';

const SKILL_CLASS_FILE = 'json/skillClass.txt';

/** What the client knows of skills, how it asks for them and how it shows them. */
export const Skillmodule = {
  /** Called when the game scene begins. */
  init() {
    EventMgr.addEventListener('UPDATA_MAP', cancelDelayedEffects, Skillmodule);
    // Loaded without the queues: the first map would drop a request that still waits there.
    resourcesMgr.handleLoad(SKILL_CLASS_FILE, (text) => text && skillTable.readSkillClass(text));
  },

  /** Called when the game scene ends. The skills themselves stay: the way back into the world loads no files again. */
  resetData() {
    EventMgr.removeEventListener('UPDATA_MAP', cancelDelayedEffects, Skillmodule);
    cancelDelayedEffects();
    skillTable.skillClass = [];
  },

  onanalyzeJson: (rows: unknown) => skillTable.onanalyzeJson(rows),
  parseDiySkillFile: (bytes: Uint8Array) => customSkills.parseDiySkillFile(bytes),
  getskilldata: (effect: number, magic?: number) => skillTable.getskilldata(effect, magic),
  getskillid: (effect: number, level: number) => skillTable.getskillid(effect, level),
  findCustomSkill: (magic: number, level: number) => customSkills.findCustomSkill(magic, level),

  // ---- requests
  checklegal,
  handlepoison,
  sendMsg,
  openMsg,

  // ---- pictures and sounds: at the caster, on the way, at the target, on the ground
  playself,
  play2skill,
  playfly,
  playhit,
  hellfire,
  firewall,
  // The magic shield.
  EQsecure,
  closeEQsecure,
  playEQsecurestruck,
  // Skills that the server has defined itself.
  playCustomSkillForTarget,
  applyCustomSkillForOther,
  playCustomSkillMagicfire,
};
