import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { TMonFeature } from '../../defs/records/actor';
import { EFFECT, MAGIC_ID } from '../../defs/skill-numbers';
import { clock } from '../../engine/time/clock';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../../world/actors/object-role';
import { findobject, object_list } from '../../world/registry/object-list';
import { isReadyToCast, useskill } from '../fight/casting';
import { findLearnedMagic, type Skill } from '../fight/learned';
import { player } from '../player';
import { shieldAniName } from '../skills/lasting-effects';
import { judgeMagicMp } from '../spell-cost';
import { cureIfNeeded } from './hunting';
import { hasskill, hastriggerskill, setSkill } from './spells';
import { autoChangeFu, canuseAmulet, canusePoison, isSupplyWorn } from './supplies';

const SHIELD: Skill = { effect: EFFECT.SHIELD, magicId: MAGIC_ID.SHIELD };
const HIDING: Skill = { effect: EFFECT.HIDING, magicId: MAGIC_ID.HIDING };
const STATUE_APPEARANCES = [901, 902, 903];
const STATUE_RACE = 98;
/** Values of `havePoison`: red and green. */
const POISONED_STATES = [1, 2];

/** Least time between two attempts to practise. An attempt may lead to a walk to a clear line instead of a cast. */
const EXERCISE_RETRY_MS = 900;

let lastExerciseTime = 0;

/** Finds a learned spell by its name, if the player has the mana for it. */
function findCastableMagic(own: ObjectRole, name: string) {
  return Config.g_UserMagicList.find((magic) => magic.Def.sMagicName === name && judgeMagicMp(magic, own)) ?? null;
}

/** Casts a protecting spell on the player. `storedEffect` is only put into `Config`, where nothing reads it. */
function castBuff(buff: Skill, storedEffect: number) {
  // A spell that the player has chosen himself comes first.
  if (player.use_skill) return;
  Object.assign(Config, { activate_skilluse: storedEffect, activate_skilltype: buff.magicId });
  useskill(buff.effect, buff.magicId, null, findLearnedMagic(buff)?.Level);
}

/** Casts the magic shield when it has ended, if the player wants this. */
function renewShield(own: ObjectRole) {
  const hasShield = Animationmodule.hasAni(own.node, shieldAniName(own.id));
  if (!Config.GlobalCfglist.f_autoskill_1 || hasShield) return;
  if (findCastableMagic(own, '魔法盾')) castBuff(SHIELD, SHIELD.effect);
}

/** Makes the player invisible again, if he wants this. */
function renewHiding(own: ObjectRole) {
  const { d_autoskill_2: isWanted, d_autoskill_3: putsOnAmulet } = Config.GlobalCfglist;
  if (!isWanted || own.invisable) return;
  const magic = findCastableMagic(own, '隐身术');
  if (!magic) return;
  if (putsOnAmulet && !isSupplyWorn('amulet')) autoChangeFu();
  castBuff(HIDING, magic.Def.btEffect);
}

/** Whether an actor is a statue. It stays visible after it has fallen. */
function isStatue({ type, data }: ObjectRole) {
  if (type !== OBJECT_Type.MONSTER || !data?.fea) return false;
  const { wAppr, wRaceImg } = TMonFeature.read(data.fea.buffer);
  return STATUE_APPEARANCES.includes(wAppr) && wRaceImg === STATUE_RACE;
}

/** Hides the actors that have died and lie still, if the player wants this. */
function hideCorpses() {
  if (!Config.GlobalCfglist.clear) return;
  for (const actor of object_list) {
    const liesStill = actor.is_die && actor.cur_frame_index >= actor.obj_frames.length - 1;
    if (liesStill && actor.data && !actor.isMe && actor.node.active && !isStatue(actor)) actor.setCorpseHidden(true);
  }
}

/** Casts the skill that the player wants to train, as often as he has set. */
export function practiseSkill(own: ObjectRole) {
  const { exercise: isOn, exercise_list, exercise_slider: seconds = 0 } = Config.GlobalCfglist;
  if (!isOn || player.use_skill || own.rides || clock.now() - lastExerciseTime < EXERCISE_RETRY_MS) return;
  const magic = hasskill(exercise_list);
  if (!magic || !judgeMagicMp(magic, own)) return;
  if (!isReadyToCast(magic.Def.btEffect, magic.Def.wMagicId, seconds * 1000)) return;
  lastExerciseTime = clock.now();
  setSkill(magic);
}

/** Casts a protecting spell on the player when its time is over. */
function renewWard(own: ObjectRole, name: string, { isOn = false, seconds = 0 }: { isOn?: boolean; seconds?: number }) {
  if (!isOn || player.use_skill || own.rides) return;
  const magic = findCastableMagic(own, name);
  if (!magic || !isReadyToCast(magic.Def.btEffect, magic.Def.wMagicId, seconds * 1000) || !canuseAmulet()) return;
  setSkill(magic, own.grid);
}

/** Renews the spells that protect against magic and blows. */
export function renewWards(own: ObjectRole) {
  const settings = Config.GlobalCfglist;
  renewWard(own, '幽灵盾', { isOn: settings.d_autoskill_5, seconds: settings.d_autoskill_7 });
  renewWard(own, '神圣战甲术', { isOn: settings.d_autoskill_6, seconds: settings.d_autoskill_8 });
}

/** Lets automatic hunting poison its target again when it shows no poison any more. */
function resetPoisonCount(own: ObjectRole) {
  const target = findobject(Config.lockingID);
  if (!target || target.is_die || !Config.GlobalCfglist.poison_ds || POISONED_STATES.includes(target.havePoison))
    return;
  if (hastriggerskill(own, '施毒术') && canusePoison()) Config.g_autohookpoison = 0;
}

/** Called once a second. Renews spells and hides corpses. Returns true if a healing spell was cast: the rest waits. */
export function runOncePerSecond(own: ObjectRole): boolean {
  renewShield(own);
  renewHiding(own);
  hideCorpses();
  const { autohookstate: isHunting } = Config;
  if (isHunting && cureIfNeeded(own)) return true;
  resetPoisonCount(own);
  return false;
}
