import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { TMonFeature } from '../../defs/records/actor';
import { clock } from '../../engine/time/clock';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../../world/actors/object-role';
import { findobject, object_list } from '../../world/registry/object-list';
import { isReadyToCast, useskill } from '../fight/casting';
import { learnedMagic } from '../fight/learned';
import { player } from '../player';
import { judgeMagicMp } from '../spell-cost';
import { cureIfNeeded } from './hunting';
import { hasskill, hastriggerskill, setSkill } from './spells';
import { autoChangeFu, canuseAmulet, canusePoison, isWorn } from './supplies';

const SHIELD = { effect: 29, magic: 31 };
const HIDING = { effect: 16, magic: 18 };
/** Statues, which stay visible after they have fallen. */
const STATUES = [901, 902, 903];
const STATUE_RACE = 98;
/** Values of `havePoison`: red and green. */
const POISONED = [1, 2];

/** Milliseconds between two attempts to practise. An attempt may lead to a walk to a clear line instead of a cast. */
const RETRY = 900;

let lastExercise = 0;

function affordable(own: ObjectRole, name: string) {
  return Config.g_UserMagicList.find((magic) => magic.Def.sMagicName === name && judgeMagicMp(magic, own)) ?? null;
}

function cast({ effect, magic }: typeof SHIELD, waitingEffect: number) {
  // A spell that the player has chosen himself comes first.
  if (player.use_skill) return;
  Object.assign(Config, { activate_skilluse: waitingEffect, activate_skilltype: magic });
  useskill(effect, magic, null, learnedMagic({ effect, magic })?.Level);
}

function keepShield(own: ObjectRole) {
  const hasShield = Animationmodule.hasAni(own.node, `eqsecure${own.id}`);
  if (!Config.GlobalCfglist.f_autoskill_1 || hasShield) return;
  if (affordable(own, '魔法盾')) cast(SHIELD, SHIELD.effect);
}

function keepHidden(own: ObjectRole) {
  const { d_autoskill_2: isWanted, d_autoskill_3: putsOnAmulet } = Config.GlobalCfglist;
  if (!isWanted || own.invisable) return;
  const magic = affordable(own, '隐身术');
  if (!magic) return;
  if (putsOnAmulet && !isWorn('amulet')) autoChangeFu();
  cast(HIDING, magic.Def.btEffect);
}

function isStatue({ type, data }: ObjectRole) {
  if (type !== OBJECT_Type.MONSTER || !data?.fea) return false;
  const { wAppr, wRaceImg } = TMonFeature.read(data.fea.buffer);
  return STATUES.includes(wAppr) && wRaceImg === STATUE_RACE;
}

/** Hides the actors that have died and lie still. */
function clearCorpses() {
  if (!Config.GlobalCfglist.clear) return;
  for (const actor of object_list) {
    const liesStill = actor.is_die && actor.cur_frame_index >= actor.obj_frames.length - 1;
    if (liesStill && actor.data && !actor.isMe && actor.node.active && !isStatue(actor)) actor.setCorpseHidden(true);
  }
}

/** Practises a skill as often as the player wants. */
export function exercise(own: ObjectRole) {
  const { exercise: isOn, exercise_list, exercise_slider: seconds = 0 } = Config.GlobalCfglist;
  if (!isOn || player.use_skill || own.rides || clock.now() - lastExercise < RETRY) return;
  const magic = hasskill(exercise_list);
  if (!magic || !judgeMagicMp(magic, own)) return;
  if (!isReadyToCast(magic.Def.btEffect, magic.Def.wMagicId, seconds * 1000)) return;
  lastExercise = clock.now();
  setSkill(magic);
}

function renew(own: ObjectRole, name: string, { isOn = false, seconds = 0 }: { isOn?: boolean; seconds?: number }) {
  if (!isOn || player.use_skill || own.rides) return;
  const magic = affordable(own, name);
  if (!magic || !isReadyToCast(magic.Def.btEffect, magic.Def.wMagicId, seconds * 1000) || !canuseAmulet()) return;
  setSkill(magic, own.grid);
}

/** Renews the spells that protect against magic and blows. */
export function renewWards(own: ObjectRole) {
  const settings = Config.GlobalCfglist;
  renew(own, '幽灵盾', { isOn: settings.d_autoskill_5, seconds: settings.d_autoskill_7 });
  renew(own, '神圣战甲术', { isOn: settings.d_autoskill_6, seconds: settings.d_autoskill_8 });
}

/** The target shows no poison any more: it may be poisoned again. */
function poisonAgain(own: ObjectRole) {
  const target = findobject(Config.lockingID);
  if (!target || target.is_die || !Config.GlobalCfglist.poison_ds || POISONED.includes(target.havePoison)) return;
  if (hastriggerskill(own, '施毒术') && canusePoison()) Config.g_autohookpoison = 0;
}

/** Renews spells once a second. Returns whether a healing spell was cast, which ends the tick. */
export function renewBuffs(own: ObjectRole): boolean {
  keepShield(own);
  keepHidden(own);
  clearCorpses();
  if (Config.autohookstate && cureIfNeeded(own)) return true;
  poisonAgain(own);
  return false;
}
