import { refuse, refuseExplained } from '../answers';
import { type Cell, canStand, isSafe } from '../data/maps';
import { colour } from '../npc/pages';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { Creature } from '../world/creature';
import { ahead, distance, towards } from '../world/directions';
import { Fighter } from '../world/fighter';
import { teleport, teleportAnywhere } from '../world/places';
import type { Realm } from '../world/realm';
import { targetAt } from './blows';
import type { Cast, Deed } from './cast';
import { EVENT, leaveOn } from './ground-event';
import { Pet, petsOf } from './pets';
import { canHarm, canHelp } from './rights';
import type { Skill } from './skills.data';

/** How long each effect lasts, in milliseconds. */
const WARD = 30_000;
const ARMED = 10_000;
const HIDDEN = 30_000;
const STUNNED = 5000;
const BOUND = 8000;
const BURNS = 20_000;
/** Milliseconds after a paralysis in which a player, his pets or his hero can't be paralysed again. */
const FREED = 4000;

const middleOf = ({ caster, skill, target, goal }: Cast): Cell => (skill.does === 'push' ? caster : (target ?? goal));

/** The cells that a spell reaches: those around its goal, or those on its way there. */
function reachOf(cast: Cast): (cell: Cell) => boolean {
  const { caster, skill, goal, target } = cast;
  const middle = middleOf(cast);
  const along = 'along' in skill ? skill.along : undefined;
  if (!along) return (cell) => distance(cell, middle) <= (skill.around ?? 0);
  const dir = towards(caster, goal);
  const way = Array.from({ length: along }, (_, i) => ahead(caster, dir, i + 1));
  // The target may stand between two directions.
  if (target && distance(caster, target) <= along) way.push(target);
  return (cell) => way.some((one) => distance(one, cell) === 0);
}

/** All actors in a spell's reach whom `fits` accepts. */
const within = <One extends Fighter>(cast: Cast, fits: (one: Actor) => one is One): One[] => {
  const isReached = reachOf(cast);
  return [...cast.realm.on(cast.caster.map)].filter(fits).filter(isReached);
};
const enemies = (cast: Cast) => within(cast, (one) => canHarm(cast.caster, one));
/** The friend whom a spell helps, or all friends in its area. */
const friends = (cast: Cast): Fighter[] =>
  cast.skill.around
    ? within(cast, (one): one is Fighter => !one.dead && canHelp(cast.caster, one))
    : [cast.target instanceof Fighter ? cast.target : cast.caster];

const strike: Deed<'strike'> = (cast) => {
  const { caster, skill, force } = cast;
  const { power } = skill;
  if (power < 0) for (const one of friends(cast)) one.recover(force - power);
  else for (const one of enemies(cast)) one.suffer(power + force, caster, 'magic');
};

/** Cells on which a fire wall burns. */
const firesOf = (cast: Cast) => {
  const middle = middleOf(cast);
  const cells = [middle, ...[0, 2, 4, 6].map((dir) => ahead(middle, dir))];
  return cells.filter(({ x, y }) => canStand(cast.caster.map, x, y));
};

const burn: Deed<'burn'> = (cast) => {
  const { realm, caster, skill, force } = cast;
  const { map } = caster;
  for (const cell of firesOf(cast)) {
    const burns = () => targetAt(realm, caster, cell, map)?.suffer(skill.power + force / 2, caster, 'magic');
    leaveOn(realm, map, cell, { by: caster, kind: EVENT.fire, lasts: BURNS, burns });
  }
};

function paralyse(one: Fighter, ms: number) {
  if (one.conditions.has('steady')) return;
  if (one.master instanceof Character) one.afflict('steady', ms + FREED);
  one.afflict('paralysed', ms);
}

const bind: Deed<'bind'> = (cast) => {
  const { realm, caster } = cast;
  const middle = middleOf(cast);
  for (const one of enemies(cast)) paralyse(one, BOUND);
  for (let dir = 0; dir < 8; dir++) {
    leaveOn(realm, caster.map, ahead(middle, dir), { by: caster, kind: EVENT.bonds, lasts: BOUND });
  }
};

export const RED_POWDER = '黄色';

const poison: Deed<'poison'> = (cast) => {
  const { caster, force, charm } = cast;
  const kind = charm?.includes(RED_POWDER) ? 'redPoison' : 'greenPoison';
  const power = 2 + Math.floor(force / 3);
  for (const one of enemies(cast)) {
    one.poison(kind, () => {
      if (canHarm(caster, one)) one.suffer(power, caster, 'poison');
    });
  }
};

const stun: Deed<'stun'> = ({ realm, caster, target }) => {
  if (!target || !canHarm(caster, target)) return;
  realm.tellAll(target, tell('POISON_STONE', { record: target.id }));
  paralyse(target, STUNNED);
};

/** Kills undead of a lower level than the caster; other targets only lose some health. */
const banish: Deed<'banish'> = ({ caster, target, force }) => {
  if (!target || !canHarm(caster, target)) return;
  const isUndead = target instanceof Creature && target.kind === 'skeleton';
  const isWeakUndead = isUndead && target.level < caster.level;
  target.suffer(isWeakUndead ? target.hp * 2 : force, caster, 'magic');
};

/** Pushes somebody backwards onto another cell, if it is free. He then looks at the one who pushes him. */
function shove(realm: Realm, one: Fighter, cell: Cell) {
  if (!realm.isFree(one.map, cell)) return;
  Object.assign(one, cell, { dir: towards(cell, one) });
  realm.tellAll(one, one.appearance('BACKSTEP'));
  if (one instanceof Character) realm.lookAround(one);
}

/** Pushes every creature around the caster one cell away. */
const push: Deed<'push'> = (cast) => {
  const { realm, caster } = cast;
  for (const one of enemies(cast)) {
    if (one instanceof Creature) shove(realm, one, { x: 2 * one.x - caster.x, y: 2 * one.y - caster.y });
  }
};

const FARTHEST = 3;

/** The caster runs ahead, and pushes enemies of a lower level before him. */
const rush: Deed<'rush'> = ({ realm, caster, goal }) => {
  caster.dir = goal.x & 7;
  let steps = 0;
  for (; steps < FARTHEST; steps++) {
    const cell = ahead(caster, caster.dir);
    const stander = targetAt(realm, caster, cell);
    if (stander && stander.level < caster.level) shove(realm, stander, ahead(caster, caster.dir, 2));
    if (!realm.isFree(caster.map, cell)) break;
    Object.assign(caster, cell);
    realm.tellAll(caster, caster.appearance('RUSH'));
  }
  if (!steps) refuse();
  caster.send(tell('RUSHKUNG_STOP', { record: caster.id }));
  realm.lookAround(caster);
};

const ward: Deed<'ward'> = (cast) => {
  const { against } = cast.skill;
  const condition = { all: 'shielded', magic: 'warded', blows: 'armoured' } as const;
  for (const one of friends(cast)) one.afflict(condition[against], WARD);
};

const hide: Deed<'hide'> = (cast) => {
  for (const one of friends(cast)) one.afflict('invisible', HIDDEN);
};

const corpses = (cast: Cast) =>
  within(cast, (one): one is Character => one.dead && one instanceof Character && canHelp(cast.caster, one));

const revive: Deed<'revive'> = (cast) => {
  for (const dead of corpses(cast)) dead.rise(dead.maxHp / 2);
};

const summon: Deed<'summon'> = ({ realm, caster, skill }) => {
  realm.add(new Pet(realm, skill.kind, caster));
};

/** Sends the caster the health of everyone near. */
const see: Deed<'see'> = ({ realm, caster }) => {
  for (const one of realm.on(caster.map)) if (caster.seen.has(one.id) && !one.dead) caster.send(one.health());
};

const arm: Deed<'arm'> = ({ realm, caster, skill }) => {
  const { id, as, answers } = skill;
  const [on, off] = answers;
  if (caster.armed.has(id)) {
    if (as === 'next') refuse();
    caster.armed.delete(id);
    return caster.send(off);
  }
  const { now } = realm;
  caster.armed.set(id, now);
  caster.send(on);
  if (as !== 'next') return;
  realm.after(ARMED, () => {
    // It may have been used and armed anew meanwhile.
    if (caster.armed.get(id) !== now) return;
    caster.armed.delete(id);
    caster.send(off);
  });
};

const leap: Deed<'leap'> = (cast) => {
  const { realm, caster, skill } = cast;
  if (skill.aimed) teleport(realm, caster, caster.map, realm.freeNear(caster.map, middleOf(cast), 1));
  else teleportAnywhere(realm, caster);
};

/** Whether a spell hurts anybody, or leaves fire where somebody may come to harm. */
export const harms = (cast: Cast) =>
  enemies(cast).length > 0 ||
  (cast.skill.does === 'burn' && firesOf(cast).some(({ x, y }) => !isSafe(cast.caster.map, x, y)));

/** Refuses a spell, and tells its caster why. */
export function refuseWith(caster: Character, why: string): never {
  caster.send(notice(why, colour.red));
  refuseExplained();
}

/** Checks the target of a spell that needs a single enemy. */
function checkFoe({ caster, skill, target }: Cast) {
  if (!target || target.dead) refuse();
  if (!canHarm(caster, target)) refuseWith(caster, '现在不能攻击对方。');
  if (skill.does === 'stun' && target.conditions.has('steady'))
    refuseWith(caster, '对方刚被定住过，过几秒才能再定住。');
}

/** Refuses a spell that can't be cast now. */
export function check(cast: Cast) {
  const { realm, caster, skill } = cast;
  if (skill.does === 'stun' || skill.does === 'banish') checkFoe(cast);
  if (skill.does === 'revive' && !corpses(cast).length)
    refuseWith(caster, '那里没有你能救活的人，当前攻击模式下的敌人也救不了。');
  if (skill.does !== 'summon') return;
  const former = petsOf(realm, caster).filter(({ kind }) => kind === skill.kind);
  if (former.length >= skill.most) refuse();
}

/** What each kind of spell does. */
const deeds: { [Does in Skill['does']]: Deed<Does> } = {
  strike,
  burn,
  bind,
  poison,
  stun,
  banish,
  push,
  rush,
  ward,
  hide,
  revive,
  summon,
  see,
  arm,
  leap,
  nothing: () => refuse(),
};

export const carryOut = (cast: Cast) => (deeds[cast.skill.does] as (cast: Cast) => void)(cast);
