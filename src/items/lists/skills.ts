import { Config } from '../../defs/config';
import { HINT } from '../../defs/enums';
import type { TClientMagic } from '../../defs/records/magic';
import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { SendMagicKey } from '../net/requests';

/** Key of the skill in the first slot of the skill pad. */
export const FIRST_PAD_KEY = 49;
/** Skills that work by themselves and need no slot on the pad. */
const PASSIVE_SKILLS = ['基本剑术', '攻杀剑术', '精神力战法', '护体神盾'];
export const isPassiveSkill = (name: string) => PASSIVE_SKILLS.includes(name);

const findLearnedSkill = (id: number) => Config.g_UserMagicList.find(({ Def }) => Def.wMagicId === id);

/** Replaces the player's skills by the server's list. Skills with a key lie on the pad. */
export function setSkills(skills: TClientMagic[]) {
  Config.g_UserMagicList = skills;
  for (const skill of skills) {
    const slot = skill.Key - FIRST_PAD_KEY;
    if (slot >= 0 && slot < Config.g_SetupMagicList.length) Config.g_SetupMagicList[slot] = skill;
  }
  EventMgr.raiseEvent('MAGIC_REFRESH');
  // The skill pad may have been drawn before the server's answer.
  EventMgr.raiseEvent('UPDATE_ICON');
  EventMgr.raiseEvent('UPDATE_AUTOSKILL');
}

/** Adds a skill that the player has just learned, and announces it. */
export function addMagic(skill: TClientMagic) {
  EventMgr.raiseEvent('item_hint', [skill.Def.sMagicName, 'skill', HINT.skill]);
  Config.g_UserMagicList.push(skill);
  EventMgr.raiseEvent('MAGIC_REFRESH');
  EventMgr.raiseEvent('UPDATE_AUTOSKILL');
}

/** Puts a learned skill under a hot key, 0 for none, and tells the server. */
export function setSkillKey(id: number, key: number) {
  const skill = findLearnedSkill(id);
  if (!skill || key < 0) return;
  skill.Key = key;
  send(SendMagicKey(id, key));
}

/** Puts a new skill into the first free slot of the pad. */
export function putOnSkillPad(skill: TClientMagic) {
  const slot = Config.g_SetupMagicList.indexOf(null);
  if (isPassiveSkill(skill.Def.sMagicName) || slot < 0) return;
  Config.g_SetupMagicList[slot] = skill;
  setSkillKey(skill.Def.wMagicId, FIRST_PAD_KEY + slot);
  EventMgr.raiseEvent('MAGIC_REFRESH');
  EventMgr.raiseEvent('UPDATE_ICON', [slot]);
}

/** Removes a skill that the player has lost. */
export function delMagic(id: number) {
  const skill = findLearnedSkill(id);
  if (!skill) return;
  const slot = skill.Key - FIRST_PAD_KEY;
  if (slot in Config.g_SetupMagicList) Config.g_SetupMagicList[slot] = null;
  // It may be waiting for the player to choose its target.
  if (Config.activate_ok?.Def.wMagicId === id) Config.activate_ok = null;
  Config.g_UserMagicList.splice(Config.g_UserMagicList.indexOf(skill), 1);
  EventMgr.raiseEvent('MAGIC_REFRESH');
  EventMgr.raiseEvent('UPDATE_ICON');
}

/** Updates the level and practice points of a skill, and announces the points gained. */
export function updateMagicLvExp(id: number, level: number, practicePoints: number, strengthening: number) {
  const skill = findLearnedSkill(id);
  if (!skill) return;
  const gainedPoints = practicePoints - skill.CurTrain;
  if (gainedPoints > 0) EventMgr.raiseEvent('item_hint', [skill.Def.sMagicName, gainedPoints, HINT.practice]);
  Object.assign(skill, { Level: level, CurTrain: practicePoints, btStrengLevel: strengthening });
}
