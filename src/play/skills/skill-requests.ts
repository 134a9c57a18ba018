import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientMagic } from '../../defs/records/magic';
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

const MOVES_CASTER = 6;
const POISON = 6;
const HEALING = '治愈术';
const POISONS = new Map([
  ['互换', '0'],
  ['绿毒', '1'],
  ['红毒', '2'],
]);

/** Whether a skill is cast on every actor on the cell. */
const isForAll = (effect: number, { type, id }: { type: number; id: number }) =>
  (effect === 17 && id === 19) || (type === 40 && (id === 57 || id === 500));

/** Spells that the assistant doesn't repeat, because one cast is enough. */
const NOT_REPEATED = new Set([11, 12, 15, 16, 17, 28, 29]);

/** Effects of blows, and how the server is asked for them. */
const BLOWS = new Map<number, number>([
  [0, CM.HIT],
  [5, CM.POWERHIT],
  [13, CM.LONGHIT],
  [23, CM.WIDEHIT],
  [24, CM.FIREHIT],
  [38, CM.TWNHIT],
  [43, CM.HIT66],
  [53, CM.SWORDHIT],
]);

/** Effects whose cooldown is always `dwDelayTime` (milliseconds), even if `w02` (seconds) is set. */
const RESTS_BY_MS = new Set([13, 23]);

/** Cooldown of a learned skill in milliseconds. */
export function checklegal(effect: number, magic: number) {
  const learned = Config.g_UserMagicList.find((one) => one?.Def.btEffect === effect && one.Def.wMagicId === magic);
  if (!learned) return 0;
  const { w02, dwDelayTime } = learned.Def;
  return w02 === 0 || RESTS_BY_MS.has(effect) ? dwDelayTime : 1000 * w02;
}

/** The poison that the player chose, as the server's code for it. */
export const handlepoison = () => POISONS.get(Config.GlobalCfglist.d_autoskill_1 ?? '');

/** Sends the request for a spell or a blow. */
function sendCast(request: Packet) {
  Config.g_atttime = clock.now();
  send(request);
}

/**
 * Asks for a spell. `effect` and `magic` are `btEffect` and `wMagicId` of the skill; the server doesn't need the
 * direction. With `coolsLater`, the skill pad shows the cooldown only when the blow strikes.
 */
export function sendMsg(effect: number, cell: Cell, _dir: number, magic: number, level = 0, coolsLater = false) {
  const isCustom = isCustomMagic(magic);
  const skill = isCustom ? customSkills.findCustomSkill(magic, level) : skillTable.getskilldata(effect, magic);
  if (!skill) return;
  if ('mode' in skill && skill.mode === MOVES_CASTER) player.move_call_result = false;
  const { id, name } = skill;
  const poison = id === POISON ? handlepoison() : undefined;
  const { own } = ObjectRole;
  if (Config.GlobalCfglist.d_autoskill_4 && name === HEALING && own) {
    sendCast(sendSpellMessage(CM.SPELL, own.grid, id, 0, poison));
  } else {
    const actorsThere = isForAll(effect, skill) ? object_list.filter(({ grid }) => isSameCell(grid, cell)) : [];
    const targets = actorsThere.length > 0 ? actorsThere.map((actor) => actor.id) : [Config.lockingID];
    for (const target of targets) sendCast(sendSpellMessage(CM.SPELL, cell, id, target, poison));
    // The assistant repeats this spell.
    if (!NOT_REPEATED.has(effect)) {
      Config.g_magicId = effect;
      Config.g_magicType = magic;
    }
  }
  const isThisSkill = ({ Def }: TClientMagic) => (isCustom ? Def.wMagicId === id : Def.sMagicName === name);
  const slot = Config.g_SetupMagicList.findIndex((one) => one && isThisSkill(one));
  if (slot < 0) return;
  if (coolsLater) Config.doubleFirePosIndex = slot;
  else EventMgr.raiseEvent('SKILL_CD_ANI', slot);
}

/** Asks for a blow at the locked target. */
export function openMsg(effect: number, cell: Cell, dir: number) {
  const ident = BLOWS.get(effect);
  // The direction is sent in place of the magic id.
  if (ident !== undefined) sendCast(sendSpellMessage(ident, cell, dir, Config.lockingID));
}
