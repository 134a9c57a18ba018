import { readDirection } from '../../src/net/words';
import { refuse, refuseExplained } from '../answers';
import { type Cell, canStand, isSafe } from '../data/maps';
import { colour } from '../npc/pages';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { Creature } from '../world/creature';
import { cellAhead, DIRECTION_COUNT, directionTo, distance } from '../world/directions';
import { Fighter } from '../world/fighter';
import { teleport, teleportToRandomCell } from '../world/map-changes';
import type { Realm } from '../world/realm';
import { explainSparing, findTargetAt } from './blows';
import { addGroundEvent, GROUND_EVENT } from './ground-event';
import { Pet, petsOf } from './pets';
import { canHarm, canHelp } from './rights';
import type { Skill } from './skills.data';
import type { SpellCast, SpellEffect } from './spell-cast';

/** How long each effect lasts, in milliseconds. */
const PROTECTION_MS = 30_000;
const ARMED_MS = 10_000;
const INVISIBLE_MS = 30_000;
const STUN_MS = 5000;
const BIND_MS = 8000;
const FIRE_WALL_MS = 20_000;
/** Milliseconds after a paralysis in which a player, his pets or his hero can't be paralysed again. */
const PARALYSIS_IMMUNITY_MS = 4000;

const centerOf = ({ caster, skill, target, goal }: SpellCast): Cell =>
  skill.effectType === 'push' ? caster : (target ?? goal);

/** The cells that a spell reaches: those around its goal, or those on its way there. */
function createAreaTest(cast: SpellCast): (cell: Cell) => boolean {
  const { caster, skill, goal, target } = cast;
  const center = centerOf(cast);
  const lineLength = skill.effectType === 'strike' ? skill.lineLength : undefined;
  if (!lineLength) return (cell) => distance(cell, center) <= (skill.radius ?? 0);
  const dir = directionTo(caster, goal);
  const lineCells = Array.from({ length: lineLength }, (_, i) => cellAhead(caster, dir, i + 1));
  // The target may stand between two directions.
  if (target && distance(caster, target) <= lineLength) lineCells.push(target);
  return (cell) => lineCells.some((lineCell) => distance(lineCell, cell) === 0);
}

/** All actors in a spell's reach whom `isWanted` accepts. */
const actorsInArea = <Wanted extends Fighter>(
  cast: SpellCast,
  isWanted: (actor: Actor) => actor is Wanted,
): Wanted[] => {
  const isInArea = createAreaTest(cast);
  return [...cast.realm.actorsOn(cast.caster.map)].filter(isWanted).filter(isInArea);
};
const enemiesInArea = (cast: SpellCast) => actorsInArea(cast, (actor) => canHarm(cast.caster, actor));
/** The friend whom a spell helps, or all friends in its area. */
const friendsToHelp = (cast: SpellCast): Fighter[] =>
  cast.skill.radius
    ? actorsInArea(cast, (actor): actor is Fighter => !actor.dead && canHelp(cast.caster, actor))
    : [cast.target instanceof Fighter ? cast.target : cast.caster];

const strikeOrHeal: SpellEffect<'strike'> = (cast) => {
  const { caster, skill, target, casterPower } = cast;
  const { power } = skill;
  // Spells that heal have the health that they give as a power below 0.
  const isHealing = power < 0;
  if (isHealing) for (const fighter of friendsToHelp(cast)) fighter.recover(casterPower - power);
  else {
    for (const fighter of enemiesInArea(cast)) fighter.takeDamage(power + casterPower, caster, 'magic');
    if (target instanceof Fighter && !target.dead && !canHarm(caster, target)) explainSparing(caster);
  }
};

const UP_RIGHT_DOWN_LEFT = [0, 2, 4, 6];

/** Cells on which a fire wall burns. */
const fireWallCells = (cast: SpellCast) => {
  const center = centerOf(cast);
  const cells = [center, ...UP_RIGHT_DOWN_LEFT.map((dir) => cellAhead(center, dir))];
  return cells.filter(({ x, y }) => canStand(cast.caster.map, x, y));
};

const burnGround: SpellEffect<'burn'> = (cast) => {
  const { realm, caster, skill, casterPower } = cast;
  const { map } = caster;
  for (const cell of fireWallCells(cast)) {
    const dealDamage = () =>
      findTargetAt(realm, caster, cell, map)?.takeDamage(skill.power + casterPower / 2, caster, 'magic');
    addGroundEvent(realm, map, cell, { caster, kind: GROUND_EVENT.fire, durationMs: FIRE_WALL_MS, dealDamage });
  }
};

function paralyse(target: Fighter, ms: number) {
  if (target.conditions.has('immuneToParalysis')) return;
  // Otherwise a player, his pets or his hero could be paralysed again and again.
  if (target.master instanceof Character) target.applyCondition('immuneToParalysis', ms + PARALYSIS_IMMUNITY_MS);
  target.applyCondition('paralysed', ms);
}

const paralyseEnemies: SpellEffect<'bind'> = (cast) => {
  const { realm, caster } = cast;
  const center = centerOf(cast);
  for (const enemy of enemiesInArea(cast)) paralyse(enemy, BIND_MS);
  // The bonds are only seen, on all cells around the middle.
  for (let dir = 0; dir < DIRECTION_COUNT; dir++) {
    addGroundEvent(realm, caster.map, cellAhead(center, dir), {
      caster,
      kind: GROUND_EVENT.bonds,
      durationMs: BIND_MS,
    });
  }
};

/** Part of the name of the powder for red poison. */
export const RED_POWDER = '黄色';

/** Green poison takes health again and again, red poison weakens the armour. Yellow powder gives the red one. */
const poisonEnemies: SpellEffect<'poison'> = (cast) => {
  const { caster, casterPower, charm } = cast;
  const condition = charm?.includes(RED_POWDER) ? 'redPoison' : 'greenPoison';
  const power = 2 + Math.floor(casterPower / 3);
  for (const enemy of enemiesInArea(cast)) {
    enemy.poison(condition, () => {
      if (canHarm(caster, enemy)) enemy.takeDamage(power, caster, 'poison');
    });
  }
};

const stunTarget: SpellEffect<'stun'> = ({ realm, caster, target }) => {
  if (!target || !canHarm(caster, target)) return;
  realm.broadcast(target, serverPacket('POISON_STONE', { record: target.id }));
  paralyse(target, STUN_MS);
};

/** Kills undead of a lower level than the caster; other targets only lose some health. */
const banishUndead: SpellEffect<'banish'> = ({ caster, target, casterPower }) => {
  if (!target || !canHarm(caster, target)) return;
  const isUndead = target instanceof Creature && target.kind === 'skeleton';
  const isWeakUndead = isUndead && target.level < caster.level;
  // Twice its health, because a spell that protects it from magic takes off a part of the damage.
  target.takeDamage(isWeakUndead ? target.hp * 2 : casterPower, caster, 'magic');
};

/** Pushes somebody backwards onto another cell, if it is free. He then looks at the one who pushes him. */
function pushTo(realm: Realm, fighter: Fighter, cell: Cell) {
  if (!realm.isFree(fighter.map, cell)) return;
  Object.assign(fighter, cell, { dir: directionTo(cell, fighter) });
  realm.broadcast(fighter, fighter.messageWithLook('BACKSTEP'));
  if (fighter instanceof Character) realm.updateView(fighter);
}

/** Pushes every creature around the caster one cell away. */
const pushBack: SpellEffect<'push'> = (cast) => {
  const { realm, caster } = cast;
  for (const enemy of enemiesInArea(cast)) {
    if (enemy instanceof Creature) pushTo(realm, enemy, { x: 2 * enemy.x - caster.x, y: 2 * enemy.y - caster.y });
  }
};

const MAX_RUSH_CELLS = 3;

/** The caster runs ahead, and pushes enemies of a lower level before him. */
const rushAhead: SpellEffect<'rush'> = ({ realm, caster, goal }) => {
  // The request has the direction in the place of x.
  caster.dir = readDirection(goal.x);
  let steps = 0;
  for (; steps < MAX_RUSH_CELLS; steps++) {
    const cell = cellAhead(caster, caster.dir);
    const enemyAhead = findTargetAt(realm, caster, cell);
    if (enemyAhead && enemyAhead.level < caster.level) pushTo(realm, enemyAhead, cellAhead(caster, caster.dir, 2));
    if (!realm.isFree(caster.map, cell)) break;
    Object.assign(caster, cell);
    realm.broadcast(caster, caster.messageWithLook('RUSH'));
  }
  if (!steps) refuse();
  caster.send(serverPacket('RUSHKUNG_STOP', { record: caster.id }));
  realm.updateView(caster);
};

const protectFriends: SpellEffect<'ward'> = (cast) => {
  const { protectsFrom } = cast.skill;
  const conditionByThreat = { all: 'shielded', magic: 'warded', blows: 'armoured' } as const;
  for (const friend of friendsToHelp(cast)) friend.applyCondition(conditionByThreat[protectsFrom], PROTECTION_MS);
};

const hideFriends: SpellEffect<'hide'> = (cast) => {
  for (const friend of friendsToHelp(cast)) friend.applyCondition('invisible', INVISIBLE_MS);
};

const revivableCharacters = (cast: SpellCast) =>
  actorsInArea(
    cast,
    (actor): actor is Character => actor.dead && actor instanceof Character && canHelp(cast.caster, actor),
  );

const reviveFriends: SpellEffect<'revive'> = (cast) => {
  for (const deadFriend of revivableCharacters(cast)) deadFriend.reviveInPlace(deadFriend.maxHp / 2);
};

const summonPet: SpellEffect<'summon'> = ({ realm, caster, skill }) => {
  realm.add(new Pet(realm, skill.kind, caster));
};

/** Sends the caster the health of everyone near. */
const revealHealth: SpellEffect<'see'> = ({ realm, caster }) => {
  for (const actor of realm.actorsOn(caster.map))
    if (caster.visibleIds.has(actor.id) && !actor.dead) caster.send(actor.healthMessage());
};

/** Arms a warrior's skill for his next blow, or switches a skill for all his blows on or off. */
const armSkill: SpellEffect<'arm'> = ({ realm, caster, skill }) => {
  const { id, armMode, replies } = skill;
  const [onReply, offReply] = replies;
  if (caster.armedSkills.has(id)) {
    if (armMode === 'next') refuse();
    caster.armedSkills.delete(id);
    return caster.send(offReply);
  }
  const { now } = realm;
  caster.armedSkills.set(id, now);
  caster.send(onReply);
  if (armMode !== 'next') return;
  realm.after(ARMED_MS, () => {
    // It may have been used and armed anew meanwhile.
    if (caster.armedSkills.get(id) !== now) return;
    caster.armedSkills.delete(id);
    caster.send(offReply);
  });
};

const teleportCaster: SpellEffect<'leap'> = (cast) => {
  const { realm, caster, skill } = cast;
  if (skill.isAimed) teleport(realm, caster, caster.map, realm.findFreeCell(caster.map, centerOf(cast), 1));
  else teleportToRandomCell(realm, caster);
};

/** Whether a spell hurts anybody, or leaves fire where somebody may come to harm. */
export const isHarmful = (cast: SpellCast) =>
  enemiesInArea(cast).length > 0 ||
  (cast.skill.effectType === 'burn' && fireWallCells(cast).some(({ x, y }) => !isSafe(cast.caster.map, x, y)));

/** Refuses a spell, and tells its caster why. */
export function refuseWithNotice(caster: Character, reason: string): never {
  caster.send(systemMessage(reason, colour.red));
  refuseExplained();
}

/** Checks the target of a spell that needs a single enemy. */
function checkEnemyTarget({ caster, skill, target }: SpellCast) {
  if (!target || target.dead) refuse();
  if (!canHarm(caster, target)) refuseWithNotice(caster, '现在不能攻击对方。');
  if (skill.effectType === 'stun' && target.conditions.has('immuneToParalysis'))
    refuseWithNotice(caster, '对方刚被定住过，过几秒才能再定住。');
}

/** Refuses a spell that can't be cast now. */
export function checkCast(cast: SpellCast) {
  const { realm, caster, skill } = cast;
  if (skill.effectType === 'stun' || skill.effectType === 'banish') checkEnemyTarget(cast);
  if (skill.effectType === 'revive' && !revivableCharacters(cast).length)
    refuseWithNotice(caster, '那里没有你能救活的人，当前攻击模式下的敌人也救不了。');
  if (skill.effectType !== 'summon') return;
  const pets = petsOf(realm, caster).filter(({ kind }) => kind === skill.kind);
  if (pets.length >= skill.maxPets) refuse();
}

/** What each kind of spell does. */
const spellEffects: { [Does in Skill['effectType']]: SpellEffect<Does> } = {
  strike: strikeOrHeal,
  burn: burnGround,
  bind: paralyseEnemies,
  poison: poisonEnemies,
  stun: stunTarget,
  banish: banishUndead,
  push: pushBack,
  rush: rushAhead,
  ward: protectFriends,
  hide: hideFriends,
  revive: reviveFriends,
  summon: summonPet,
  see: revealHealth,
  arm: armSkill,
  leap: teleportCaster,
  nothing: () => refuse(),
};

/** Does what the skill does. */
export const applySpellEffect = (cast: SpellCast) =>
  (spellEffects[cast.skill.effectType] as (cast: SpellCast) => void)(cast);
