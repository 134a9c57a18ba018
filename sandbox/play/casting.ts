import { _HIWORD, _LOWORD, _MAKELONG, _MAKEWORD } from '../../src/net/words';
import { type News, refuse } from '../answers';
import { type Cell, canStand, isSafe } from '../data/maps';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Actor } from '../world/actor';
import type { Ask, Requests } from '../world/ask';
import { distance } from '../world/directions';
import type { Fighter } from '../world/fighter';
import { startAct, startCooldown } from './breath';
import type { Cast } from './cast';
import { NO_CHARM, useCharm, usedUpNotice } from './charms';
import { carryOut, check, harms, RED_POWDER, refuseWith } from './deeds';
import { canHelp } from './rights';
import { costOf, faceOf, practise, skillOf } from './skills';
import { SHOWN, type Skill } from './skills.data';

const REACH = 12;
/** Cells that a target may walk while the request is on its way to the server. */
const STRAYS = 3;
/** The magic id shares its field with the skill's attribute. */
const ID_BITS = 0x1fff;
const RED = 196;
/** Group invisibility and revival. The client asks for these spells once for each actor on the cell, dead or alive. */
const ASKED_FOR_EACH = new Set([19, 57]);

const skillAsked = ({ message }: Ask) => skillOf(message.tag & ID_BITS);

/** Whether the first of several requests for the same spell has already reached everybody on the cell. */
function isAlreadyCast({ realm, character, message }: Ask) {
  const id = message.tag & ID_BITS;
  return ASKED_FOR_EACH.has(id) && character.busy.get(id) === realm.now;
}

/** Whether a skill works without a goal. */
const needsNoGoal = (skill: Skill) =>
  ['arm', 'rush', 'summon', 'see', 'hide', 'ward', 'push'].includes(skill.does) ||
  (skill.does === 'leap' && !skill.aimed);

/**
 * The target of a spell. A spell for friends takes the one it is aimed at or who stands there, else the caster. A spell
 * for the caster alone always takes him.
 */
function targetOf({ realm, character: caster, message }: Ask, { helps, does, around = 0 }: Skill, goal: Cell) {
  const isFriend = (one: Actor): one is Fighter => !one.dead && canHelp(caster, one);
  const locked = realm.actors.get(_MAKELONG(message.param, message.series));
  const isNear = locked?.map === caster.map && distance(caster, locked) <= REACH;
  // A spell for an area may be aimed at another place than the locked target.
  const isForGround = around > 0 || does === 'burn' || does === 'leap';
  const isMeant = isNear && (!isForGround || distance(locked, goal) <= STRAYS);
  const aimed = isMeant ? locked : undefined;
  if (!helps) return aimed;
  if (helps === 'caster') return caster;
  if (aimed && isFriend(aimed)) return aimed;
  return [...realm.on(caster.map)].find((one) => isFriend(one) && distance(one, goal) <= around) ?? caster;
}

/** The requested spell. Refuses when the caster can't cast it. */
function prepare(ask: Ask): Cast {
  const { realm, character: caster, message } = ask;
  const skill = skillAsked(ask) ?? refuse();
  const learned = caster.parts.play.skills.find(({ id }) => id === skill.id) ?? refuse();
  const aimedAt = { x: _LOWORD(message.record), y: _HIWORD(message.record) };
  const target = targetOf(ask, skill, aimedAt);
  // A spell that helps goes to whom it helps, wherever it was aimed.
  const goal = skill.helps && target ? { x: target.x, y: target.y } : aimedAt;
  if (caster.isHeld || caster.riding || caster.mp < costOf(skill, learned.level)) refuse();
  const isGoalInReach = canStand(caster.map, goal.x, goal.y) && distance(caster, goal) <= REACH;
  if (!target && !needsNoGoal(skill) && !isGoalInReach) refuseWith(caster, '法术到不了那里。');
  // Warriors use their attack (DC), wizards their magic (MC), Taoists their Taoism (SC).
  const { DC, MaxDC, MC, MaxMC, SC, MaxSC } = caster.strength;
  const least = [DC, MC, SC][caster.role.job] ?? 0;
  const most = [MaxDC, MaxMC, MaxSC][caster.role.job] ?? 0;
  const force = least + realm.dice(most - least + 1);
  return { realm, caster, skill, learned, goal, target, force };
}

/** Whether a spell is only practice: in the safe area it costs no magic, unless it may hurt somebody. */
const isOnlyPractice = (cast: Cast) => isSafe(cast.caster.map, cast.caster.x, cast.caster.y) && !harms(cast);

/** Sends everyone near what they see of a spell. */
function show({ realm, caster, skill, learned, goal, target, charm = '' }: Cast) {
  const { effect } = faceOf(skill.id);
  const place = { record: caster.id, param: goal.x, tag: goal.y };
  const text = String(_MAKELONG(skill.id, learned.level));
  realm.tell(caster, tell('SPELL', { ...place, series: effect, body: text }));
  if (!skill.shown) return;
  const kind = skill.shown === SHOWN.flies && !target ? SHOWN.fliesToGround : skill.shown;
  const feature = 2 * learned.level + Number(charm.includes(RED_POWDER));
  const body = { feature, status: target?.id ?? 0 };
  const series = _MAKEWORD(kind, effect);
  realm.tellAll(caster, tell('MAGICFIRE', { ...place, series, body }));
}

export const castingAnswers: Requests = {
  SPELL: {
    grant: (ask) => {
      if (isAlreadyCast(ask)) return;
      const cast = prepare(ask);
      const { caster, skill, learned } = cast;
      const isSpell = skill.does !== 'arm' && skill.does !== 'rush';
      const isPractice = isOnlyPractice(cast);
      check(cast);
      // These come after `check`: a spell that is refused there starts no cooldown.
      if (!startAct(caster, 'spell')) refuse();
      if (!startCooldown(caster, skill.id, skill.rest ?? 0)) refuse();
      if (skill.needs) cast.charm = useCharm(caster, skill.needs);
      if (isSpell) show(cast);
      carryOut(cast);
      if (isSpell) caster.send('+GOOD!');
      if (!isPractice) caster.mp -= costOf(skill, learned.level);
      caster.send(caster.health(), practise(learned));
    },
    refusal: (ask, reason) => {
      const skill = skillAsked(ask);
      const news: News[] = ['+FAIL!', tell('MAGICFIRE_FAIL', { record: ask.character.id })];
      if (reason === NO_CHARM && skill?.needs) return [...news, usedUpNotice(skill.needs)];
      const failure = skill?.does === 'arm' && skill.failure;
      return failure ? [...news, notice(failure, RED)] : news;
    },
  },

  /** Puts a skill on the skill pad. */
  MAGICKEYCHANGE: {
    grant: ({ character, message: { record, param: key } }) => {
      const { skills } = character.parts.play;
      const learned = skills.find(({ id }) => id === record) ?? refuse();
      for (const other of skills) if (key && other.key === key) other.key = 0;
      learned.key = key;
    },
    refusal: () => [],
  },
};
