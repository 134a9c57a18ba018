import { Config } from '../../defs/config';
import { HINT } from '../../defs/enums';
import type { TClientMagic } from '../../defs/records/magic';
import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { SendMagicKey } from '../net/requests';

/** Key of a skill that lies in the first place of the pad. */
export const FIRST_KEY = 49;
/** They work by themselves and need no place on the pad. */
const PASSIVE = ['基本剑术', '攻杀剑术', '精神力战法', '护体神盾'];
export const isPassive = (name: string) => PASSIVE.includes(name);

const learnedSkill = (id: number) => Config.g_UserMagicList.find(({ Def }) => Def.wMagicId === id);

/** The player's skills as the server lists them; those with a key lie on the pad. */
export function setSkills(skills: TClientMagic[]) {
  Config.g_UserMagicList = skills;
  for (const skill of skills) {
    const slot = skill.Key - FIRST_KEY;
    if (slot >= 0 && slot < Config.g_SetupMagicList.length) Config.g_SetupMagicList[slot] = skill;
  }
  EventMgr.raiseEvent('MAGIC_REFRESH');
  // The skill pad may have been drawn before the server's answer.
  EventMgr.raiseEvent('UPDATE_ICON');
  EventMgr.raiseEvent('UPDATE_AUTOSKILL');
}

export function addMagic(skill: TClientMagic) {
  EventMgr.raiseEvent('item_hint', [skill.Def.sMagicName, 'skill', HINT.skill]);
  Config.g_UserMagicList.push(skill);
  EventMgr.raiseEvent('MAGIC_REFRESH');
  EventMgr.raiseEvent('UPDATE_AUTOSKILL');
}

/** Puts a learned skill under a hot key, 0 for none, and tells the server. */
export function setSkillKey(id: number, key: number) {
  const skill = learnedSkill(id);
  if (!skill || key < 0) return;
  skill.Key = key;
  send(SendMagicKey(id, key));
}

/** A new skill takes the first free place on the pad. */
export function putOnPad(skill: TClientMagic) {
  const slot = Config.g_SetupMagicList.indexOf(null);
  if (isPassive(skill.Def.sMagicName) || slot < 0) return;
  Config.g_SetupMagicList[slot] = skill;
  setSkillKey(skill.Def.wMagicId, FIRST_KEY + slot);
  EventMgr.raiseEvent('MAGIC_REFRESH');
  EventMgr.raiseEvent('UPDATE_ICON', [slot]);
}

export function delMagic(id: number) {
  const skill = learnedSkill(id);
  if (!skill) return;
  const slot = skill.Key - FIRST_KEY;
  if (slot in Config.g_SetupMagicList) Config.g_SetupMagicList[slot] = null;
  if (Config.activate_ok?.Def.wMagicId === id) Config.activate_ok = null;
  Config.g_UserMagicList.splice(Config.g_UserMagicList.indexOf(skill), 1);
  EventMgr.raiseEvent('MAGIC_REFRESH');
  EventMgr.raiseEvent('UPDATE_ICON');
}

export function updateMagicLvExp(id: number, level: number, curTrain: number, strength: number) {
  const skill = learnedSkill(id);
  if (!skill) return;
  const gain = curTrain - skill.CurTrain;
  if (gain > 0) EventMgr.raiseEvent('item_hint', [skill.Def.sMagicName, gain, HINT.practice]);
  Object.assign(skill, { Level: level, CurTrain: curTrain, btStrengLevel: strength });
}
