import { _HIWORD, _LOWORD, _MAKELONG, _MAKEWORD } from '../../src/net/words';
import { refuse, type ServerMessage } from '../answers';
import { type Cell, canStand, isSafe } from '../data/maps';
import { serverPacket } from '../server-packet';
import { systemMessage, TEAM_CHANNEL_COLOUR } from '../social/chat-messages';
import type { Actor } from '../world/actor';
import { distance } from '../world/directions';
import type { Fighter } from '../world/fighter';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { charmUsedUpNotice, consumeCharm, REASON_NO_CHARM } from './charms';
import { startActionCooldown, startCooldown } from './cooldowns';
import { canHelp } from './rights';
import { mpCostOf, nameAndEffectOf, skillOf, trainSkill } from './skills';
import { type Skill, SPELL_DISPLAY } from './skills.data';
import type { SpellCast } from './spell-cast';
import { applySpellEffect, checkCast, isHarmful, RED_POWDER, refuseWithNotice } from './spell-effects';

const MAX_CAST_CELLS = 12;
/** Cells that a target may walk while the request is on its way to the server. */
const MAX_TARGET_DRIFT_CELLS = 1;
/** The magic id shares its field with the skill's attribute. */
const MAGIC_ID_MASK = 0x1fff;
/** Group invisibility and revival. The client asks for these spells once for each actor on the cell, dead or alive. */
const SPELLS_SENT_PER_ACTOR = new Set([19, 57]);
/** In this time, all requests for one such spell arrive. It is shorter than the pause between two spells. */
const REPEATED_REQUESTS_MS = 200;

const requestedSkillId = ({ message }: WorldRequest) => message.tag & MAGIC_ID_MASK;
const requestedSkill = (request: WorldRequest) => skillOf(requestedSkillId(request));

/**
 * The client requests some spells once for each actor on a cell. This tells whether the first of these requests has
 * already carried out the spell, for all of them.
 */
function isAlreadyCast(request: WorldRequest) {
  const { realm, character } = request;
  const id = requestedSkillId(request);
  // These spells have no cooldown, so the one that is stored ended at the moment of the cast.
  const castAt = character.cooldowns.get(id) ?? Number.NEGATIVE_INFINITY;
  return SPELLS_SENT_PER_ACTOR.has(id) && realm.now - castAt <= REPEATED_REQUESTS_MS;
}

/** Whether a skill needs neither a target nor a cell in reach, because it begins with the caster himself. */
const worksWithoutGoal = (skill: Skill) =>
  ['arm', 'rush', 'summon', 'see', 'hide', 'ward', 'push'].includes(skill.effectType) ||
  (skill.effectType === 'leap' && !skill.isAimed);

/**
 * The target of a spell. A spell for friends takes the one it is aimed at or who stands there, else the caster. A spell
 * for the caster alone always takes him.
 */
function chooseTarget(
  { realm, character: caster, message }: WorldRequest,
  { helps, effectType, radius = 0 }: Skill,
  goal: Cell,
) {
  const isFriend = (actor: Actor): actor is Fighter => !actor.dead && canHelp(caster, actor);
  const lockedTargetId = _MAKELONG(message.param, message.series);
  const lockedTarget = realm.actors.get(lockedTargetId);
  const isNear = lockedTarget?.map === caster.map && distance(caster, lockedTarget) <= MAX_CAST_CELLS;
  // A spell for an area may be aimed at another place than the locked target.
  const isAreaSpell = radius > 0 || effectType === 'burn' || effectType === 'leap';
  const isLockedTargetMeant = isNear && (!isAreaSpell || distance(lockedTarget, goal) <= MAX_TARGET_DRIFT_CELLS);
  const aimedTarget = isLockedTargetMeant ? lockedTarget : undefined;
  if (!helps) return aimedTarget;
  if (helps === 'caster') return caster;
  if (aimedTarget && isFriend(aimedTarget)) return aimedTarget;
  return [...realm.actorsOn(caster.map)].find((actor) => isFriend(actor) && distance(actor, goal) <= radius) ?? caster;
}

/** The requested spell. Refuses when the caster can't cast it. */
function prepareCast(request: WorldRequest): SpellCast {
  const { realm, character: caster, message } = request;
  const skill = requestedSkill(request) ?? refuse();
  const learnedSkill = caster.savedData.play.skills.find(({ id }) => id === skill.id) ?? refuse();
  const aimedAt = { x: _LOWORD(message.record), y: _HIWORD(message.record) };
  const target = chooseTarget(request, skill, aimedAt);
  // A spell that helps goes to whom it helps, wherever it was aimed.
  const goal = skill.helps && target ? { x: target.x, y: target.y } : aimedAt;
  if (caster.cannotAct || caster.isRiding || caster.mp < mpCostOf(skill, learnedSkill.level)) refuse();
  const isGoalInReach = canStand(caster.map, goal.x, goal.y) && distance(caster, goal) <= MAX_CAST_CELLS;
  if (!target && !worksWithoutGoal(skill) && !isGoalInReach) refuseWithNotice(caster, '法术到不了那里。');
  // Warriors use their attack (DC), wizards their magic (MC), Taoists their Taoism (SC).
  const { DC, MaxDC, MC, MaxMC, SC, MaxSC } = caster.stats;
  const minPower = [DC, MC, SC][caster.role.job] ?? 0;
  const maxPower = [MaxDC, MaxMC, MaxSC][caster.role.job] ?? 0;
  const casterPower = minPower + realm.randomInt(maxPower - minPower + 1);
  return { realm, caster, skill, learnedSkill, goal, target, casterPower };
}

/** Whether a spell costs magic. In the safe area, players can practise those that hurt nobody for nothing. */
const costsMagic = (cast: SpellCast) => !isSafe(cast.caster.map, cast.caster.x, cast.caster.y) || isHarmful(cast);

/** Sends everyone near what they see of a spell. */
function broadcastSpell({ realm, caster, skill, learnedSkill, goal, target, charm = '' }: SpellCast) {
  const { effect } = nameAndEffectOf(skill.id);
  const castFields = { record: caster.id, param: goal.x, tag: goal.y };
  // `charm` is the name of the powder that the spell has used up.
  const isRedPoison = charm.includes(RED_POWDER);
  // The level matters only for poison, because all other skills look the same at each level. The client halves it, and
  // shows red poison if the result is odd.
  const shownLevel = skill.effectType === 'poison' ? 2 * Number(isRedPoison) : learnedSkill.level;
  const skillAndLevel = String(_MAKELONG(skill.id, shownLevel));
  realm.broadcastToOthers(caster, serverPacket('SPELL', { ...castFields, series: effect, body: skillAndLevel }));
  // Of some spells one sees only how the caster moves.
  if (!skill.display) return;
  const displayKind = skill.display === SPELL_DISPLAY.flies && !target ? SPELL_DISPLAY.fliesToGround : skill.display;
  const levelAndPowder = 2 * learnedSkill.level + Number(isRedPoison);
  const targetId = target?.id ?? 0;
  const body = { feature: levelAndPowder, status: targetId };
  const series = _MAKEWORD(displayKind, effect);
  realm.broadcast(caster, serverPacket('MAGICFIRE', { ...castFields, series, body }));
}

export const castingAnswers: WorldHandlers = {
  SPELL: {
    handle: (request) => {
      // The client requests some spells several times at once, but they are cast only once.
      if (isAlreadyCast(request)) return;
      const cast = prepareCast(request);
      const { caster, skill, learnedSkill } = cast;
      // Arming a skill and rushing have messages of their own.
      const isSpell = skill.effectType !== 'arm' && skill.effectType !== 'rush';
      // This comes before the spell, which may move the caster or his enemies.
      const mpCost = costsMagic(cast) ? mpCostOf(skill, learnedSkill.level) : 0;
      checkCast(cast);
      // These come after `checkCast`: a spell that is refused there starts no cooldown.
      if (!startActionCooldown(caster, 'spell')) refuse();
      if (!startCooldown(caster, skill.id, skill.cooldownMs ?? 0)) refuse();
      if (skill.requiredCharm) cast.charm = consumeCharm(caster, skill.requiredCharm);
      if (isSpell) broadcastSpell(cast);
      applySpellEffect(cast);
      if (isSpell) caster.send('+GOOD!');
      caster.mp -= mpCost;
      caster.send(caster.healthMessage(), trainSkill(learnedSkill));
    },
    refusal: (request, reason) => {
      const skill = requestedSkill(request);
      const messages: ServerMessage[] = ['+FAIL!', serverPacket('MAGICFIRE_FAIL', { record: request.character.id })];
      if (reason === REASON_NO_CHARM && skill?.requiredCharm)
        return [...messages, charmUsedUpNotice(skill.requiredCharm)];
      const failureText = skill?.effectType === 'arm' && skill.failureText;
      return failureText ? [...messages, systemMessage(failureText, TEAM_CHANNEL_COLOUR)] : messages;
    },
  },

  /** Puts a skill on the skill pad. */
  MAGICKEYCHANGE: {
    handle: ({ character, message: { record: skillId, param: key } }) => {
      const { skills } = character.savedData.play;
      const learnedSkill = skills.find(({ id }) => id === skillId) ?? refuse();
      for (const otherSkill of skills) if (key && otherSkill.key === key) otherSkill.key = 0;
      learnedSkill.key = key;
    },
    refusal: () => [],
  },
};
