import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientMagic } from '../../defs/records/magic';
import { EFFECT, MAGIC_ID, POISON_CHOICE, SKILL_MODE } from '../../defs/skill-numbers';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { customSkills, isCustomMagic } from '../../res/rules/custom-skills';
import { skillTable } from '../../res/rules/skill-table';
import { ObjectRole } from '../../world/actors/object-role';
import { type Cell, isSameCell } from '../../world/map/directions';
import { object_list } from '../../world/registry/object-list';
import { sendSpellMessage } from '../net/requests';
import { player } from '../player';

const HEALING_NAME = '治愈术';
/** The server's codes for the choice of the poison. */
const POISON_CODES = new Map<string, string>([
  [POISON_CHOICE.BOTH_IN_TURN, '0'],
  [POISON_CHOICE.GREEN, '1'],
  [POISON_CHOICE.RED, '2'],
]);

const REVIVAL_IDS: readonly number[] = [MAGIC_ID.REVIVAL, 500];

/** Whether a skill is cast on every actor on the cell. The ids exclude other skills with the same effect. */
const affectsWholeCell = (effect: number, { type, id }: { type: number; id: number }) =>
  (effect === EFFECT.GROUP_HIDING && id === MAGIC_ID.GROUP_HIDING) ||
  (type === EFFECT.REVIVAL && REVIVAL_IDS.includes(id));

/** Spells that the assistant doesn't repeat, because one cast is enough. */
const NOT_REPEATED_EFFECTS = new Set<number>([
  EFFECT.MAGIC_WARD,
  EFFECT.ARMOUR_WARD,
  EFFECT.SUMMON_SKELETON,
  EFFECT.HIDING,
  EFFECT.GROUP_HIDING,
  EFFECT.SUMMON_BEAST,
  EFFECT.SHIELD,
]);

/** The ids of the requests for blows. */
const BLOW_IDENTS = new Map<number, number>([
  [EFFECT.PLAIN_BLOW, CM.HIT],
  [EFFECT.POWER_BLOW, CM.POWERHIT],
  [EFFECT.THRUST, CM.LONGHIT],
  [EFFECT.WIDE_BLOW, CM.WIDEHIT],
  [EFFECT.FIRE_BLOW, CM.FIREHIT],
  [EFFECT.DRAGON_BLOW, CM.TWNHIT],
  [EFFECT.SKY_BLOW, CM.HIT66],
  [EFFECT.SUN_BLOW, CM.SWORDHIT],
]);

/** Effects whose cooldown is always `dwDelayTime` (milliseconds), even if `w02` (seconds) is set. */
const COOLDOWN_IN_MS_EFFECTS = new Set<number>([EFFECT.THRUST, EFFECT.WIDE_BLOW]);

/** Despite its name, only returns the cooldown of a learned skill, in milliseconds. */
export function checklegal(effect: number, magicId: number) {
  const learnedMagic = Config.g_UserMagicList.find(
    (magic) => magic?.Def.btEffect === effect && magic.Def.wMagicId === magicId,
  );
  if (!learnedMagic) return 0;
  const { w02: seconds, dwDelayTime: milliseconds } = learnedMagic.Def;
  return seconds === 0 || COOLDOWN_IN_MS_EFFECTS.has(effect) ? milliseconds : 1000 * seconds;
}

/** The server's code for the poison that the player has chosen. */
export const handlepoison = () => POISON_CODES.get(Config.GlobalCfglist.d_autoskill_1 ?? '');

/** Sends the request for a spell or a blow. */
function sendCast(request: Packet) {
  Config.g_atttime = clock.now();
  send(request);
}

/**
 * Asks the server for a spell. The direction isn't needed. With `delaysCooldown`, the skill pad shows the cooldown only
 * when the blow strikes.
 */
export function sendMsg(effect: number, cell: Cell, _dir: number, magicId: number, level = 0, delaysCooldown = false) {
  const isCustom = isCustomMagic(magicId);
  const skill = isCustom ? customSkills.findCustomSkill(magicId, level) : skillTable.getskilldata(effect, magicId);
  if (!skill) return;
  // The next step has to wait until the server has moved the player.
  if ('mode' in skill && skill.mode === SKILL_MODE.MOVES_CASTER) player.move_call_result = false;
  const { id, name } = skill;
  const poisonCode = id === MAGIC_ID.POISON ? handlepoison() : undefined;
  const { own } = ObjectRole;
  const healsOnlyOneself = Config.GlobalCfglist.d_autoskill_4;
  if (healsOnlyOneself && name === HEALING_NAME && own) {
    sendCast(sendSpellMessage(CM.SPELL, own.grid, id, 0, poisonCode));
  } else {
    const actorsOnCell = affectsWholeCell(effect, skill)
      ? object_list.filter(({ grid }) => isSameCell(grid, cell))
      : [];
    const targetIds = actorsOnCell.length > 0 ? actorsOnCell.map((actor) => actor.id) : [Config.lockingID];
    for (const targetId of targetIds) sendCast(sendSpellMessage(CM.SPELL, cell, id, targetId, poisonCode));
    // The assistant repeats the spell with these numbers.
    if (!NOT_REPEATED_EFFECTS.has(effect)) {
      Config.g_magicId = effect;
      Config.g_magicType = magicId;
    }
  }
  const isThisSkill = ({ Def }: TClientMagic) => (isCustom ? Def.wMagicId === id : Def.sMagicName === name);
  const padSlot = Config.g_SetupMagicList.findIndex((magic) => magic && isThisSkill(magic));
  if (padSlot < 0) return;
  if (delaysCooldown) Config.doubleFirePosIndex = padSlot;
  else EventMgr.raiseEvent('SKILL_CD_ANI', padSlot);
}

/** Asks the server for a blow at the locked target. */
export function openMsg(effect: number, cell: Cell, dir: number) {
  const ident = BLOW_IDENTS.get(effect);
  // The direction is sent in place of the magic id.
  if (ident !== undefined) sendCast(sendSpellMessage(ident, cell, dir, Config.lockingID));
}
