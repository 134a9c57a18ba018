import { EventMgr } from '../../engine/event-bus';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { customSkills } from '../../res/rules/custom-skills';
import { skillTable } from '../../res/rules/skill-table';
import { playself } from './caster-effects';
import { applyCustomSkillForOther, playCustomSkillForTarget, playCustomSkillMagicfire } from './custom-effects';
import { dropPlans } from './effects';
import { closeEQsecure, EQsecure, firewall, playEQsecurestruck } from './lasting-effects';
import { checklegal, handlepoison, openMsg, sendMsg } from './skill-requests';
import { hellfire, play2skill, playfly, playhit } from './strike-effects';

const CLASSES = 'json/skillClass.txt';

/** What the client knows of skills, how it asks for them and how it shows them. */
export const Skillmodule = {
  /** The game scene begins. */
  init() {
    EventMgr.addEventListener('UPDATA_MAP', dropPlans, Skillmodule);
    resourcesMgr.resLoad(CLASSES, (text) => text && skillTable.readSkillClass(text));
  },

  /** The game scene ends. The skills themselves stay: the way back into the world loads no files again. */
  resetData() {
    EventMgr.removeEventListener('UPDATA_MAP', dropPlans, Skillmodule);
    dropPlans();
    skillTable.skillClass = [];
  },

  onanalyzeJson: (rows: unknown) => skillTable.onanalyzeJson(rows),
  parseDiySkillFile: (bytes: Uint8Array) => customSkills.parseDiySkillFile(bytes),
  getskilldata: (effect: number, magic?: number) => skillTable.getskilldata(effect, magic),
  getskillid: (effect: number, level: number) => skillTable.getskillid(effect, level),
  findCustomSkill: (magic: number, level: number) => customSkills.findCustomSkill(magic, level),

  checklegal,
  handlepoison,
  sendMsg,
  openMsg,

  playself,
  play2skill,
  playfly,
  playhit,
  hellfire,
  firewall,
  EQsecure,
  closeEQsecure,
  playEQsecurestruck,
  playCustomSkillForTarget,
  applyCustomSkillForOther,
  playCustomSkillMagicfire,
};
