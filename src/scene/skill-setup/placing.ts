import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { EventMgr } from '../../engine/event-bus';
import { FIRST_PAD_KEY, setSkillKey } from '../../items/lists/skills';

/** The hot key of a skill that isn't on the pad. */
const NO_KEY = 0;

/** Removes the skill in a slot from the pad. It no longer waits for a tap on the map either (`activate_ok`). */
function removeFromPad(slot: number) {
  const skill = Config.g_SetupMagicList[slot];
  if (!skill) return;
  if (Config.activate_ok?.Def.wMagicId === skill.Def.wMagicId) Config.activate_ok = null;
  setSkillKey(skill.Def.wMagicId, NO_KEY);
  Config.g_SetupMagicList[slot] = null;
}

/** Puts a skill into a slot. Its previous slot becomes empty, and the skill that was in the new slot leaves the pad. */
export function upDataSkillView(skill: TClientMagic, slot: number) {
  const id = skill.Def.wMagicId;
  const previousSlot = Config.g_SetupMagicList.findIndex((otherSkill) => otherSkill?.Def.wMagicId === id);
  removeFromPad(previousSlot);
  removeFromPad(slot);
  Config.g_SetupMagicList[slot] = skill;
  setSkillKey(id, FIRST_PAD_KEY + slot);
  EventMgr.raiseEvent('UPDATE_ICON');
}

/** Removes all skills from the pad. */
export function clearPad() {
  EventMgr.raiseEvent('REMOVE_MAGIC');
  for (const slot of Config.g_SetupMagicList.keys()) removeFromPad(slot);
  // No skill waits for a tap on the map any more.
  Config.activate_ok = null;
  EventMgr.raiseEvent('UPDATE_ICON');
}
