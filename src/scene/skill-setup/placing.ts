import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { EventMgr } from '../../engine/event-bus';
import { FIRST_KEY, setSkillKey } from '../../items/lists/skills';

/** A skill leaves the pad; if it was armed, it is no longer. */
function takeOff(slot: number) {
  const skill = Config.g_SetupMagicList[slot];
  if (!skill) return;
  if (Config.activate_ok?.Def.wMagicId === skill.Def.wMagicId) Config.activate_ok = null;
  setSkillKey(skill.Def.wMagicId, 0);
  Config.g_SetupMagicList[slot] = null;
}

/** Puts a skill on a slot. Its former slot becomes empty. The skill that was on the new slot leaves the pad. */
export function upDataSkillView(skill: TClientMagic, slot: number) {
  const id = skill.Def.wMagicId;
  const formerSlot = Config.g_SetupMagicList.findIndex((one) => one?.Def.wMagicId === id);
  takeOff(formerSlot);
  takeOff(slot);
  Config.g_SetupMagicList[slot] = skill;
  setSkillKey(id, FIRST_KEY + slot);
  EventMgr.raiseEvent('UPDATE_ICON');
}

export function clearPad() {
  EventMgr.raiseEvent('REMOVE_MAGIC');
  for (const slot of Config.g_SetupMagicList.keys()) takeOff(slot);
  Config.activate_ok = null;
}
