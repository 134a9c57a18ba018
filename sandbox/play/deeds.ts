import { refuse } from '../answers';
import { type Cell, canStand } from '../data/maps';
import { tell } from '../tell';
import { Character } from '../world/character';
import { Creature } from '../world/creature';
import { ahead, distance, towards } from '../world/directions';
import { Fighter } from '../world/fighter';
import { scatter, teleport } from '../world/places';
import { targetAt } from './blows';
import type { Cast, Deed } from './cast';
import { EVENT, leaveOn } from './ground-event';
import { Pet, petsOf } from './pets';
import { canHarm } from './rights';
import type { Skill } from './skills.data';

const [WARD, ARMED, HIDDEN, STUNNED, BOUND, BURNS] = [30_000, 10_000, 30_000, 5000, 8000, 20_000];

const middleOf = ({ target, goal }: Cast): Cell => target ?? goal;

/** Everyone whom a spell reaches. */
const within = (cast: Cast, fits: (one: Fighter) => boolean): Fighter[] => {
  const { realm, caster, skill } = cast;
  const middle = middleOf(cast);
  return [...realm.on(caster.map)].filter(
    (one): one is Fighter => one instanceof Fighter && distance(one, middle) <= (skill.around ?? 0) && fits(one),
  );
};
const enemies = (cast: Cast) => within(cast, (one) => canHarm(cast.caster, one));
/** The friend whom a spell is for, and with a wide one those around him. */
const friends = (cast: Cast): Fighter[] =>
  cast.skill.around
    ? within(cast, (one) => one.master instanceof Character && !one.dead)
    : [cast.target instanceof Fighter ? cast.target : cast.caster];

const strike: Deed<'strike'> = (cast) => {
  const { realm, caster, skill, force, goal, target } = cast;
  const { power, along } = skill;
  if (power < 0) for (const one of friends(cast)) one.recover(force - power);
  else if (along) {
    const dir = towards(caster, goal);
    const cells = Array.from({ length: along }, (_, i) => ahead(caster, dir, i + 1));
    // Whom it is aimed at may stand between two directions.
    if (target && distance(caster, target) <= along) cells.push(target);
    const hit = new Set(cells.map((cell) => targetAt(realm, caster, cell)));
    for (const one of hit) one?.suffer(power + force, caster, 'magic');
  } else for (const one of enemies(cast)) one.suffer(power + force, caster, 'magic');
};

const burn: Deed<'burn'> = (cast) => {
  const { realm, caster, skill, force } = cast;
  const { map } = caster;
  const middle = middleOf(cast);
  for (const cell of [middle, ...[0, 2, 4, 6].map((dir) => ahead(middle, dir))]) {
    if (!canStand(map, cell.x, cell.y)) continue;
    const burns = () => targetAt(realm, caster, cell, map)?.suffer(skill.power + force / 2, caster, 'magic');
    leaveOn(realm, map, cell, { by: caster, kind: EVENT.fire, lasts: BURNS, burns });
  }
};

const bind: Deed<'bind'> = (cast) => {
  const { realm, caster } = cast;
  const middle = middleOf(cast);
  for (const one of enemies(cast)) one.afflict('paralysed', BOUND);
  for (let dir = 0; dir < 8; dir++) {
    leaveOn(realm, caster.map, ahead(middle, dir), { by: caster, kind: EVENT.bonds, lasts: BOUND });
  }
};

export const RED_POWDER = '黄色';

const poison: Deed<'poison'> = (cast) => {
  const { caster, force, charm } = cast;
  const kind = charm?.includes(RED_POWDER) ? 'redPoison' : 'greenPoison';
  for (const one of enemies(cast)) one.poison(kind, caster, 2 + Math.floor(force / 3));
};

const stun: Deed<'stun'> = ({ realm, caster, target }) => {
  if (!target || !canHarm(caster, target)) return;
  realm.tellAll(target, tell('POISON_STONE', { record: target.id }));
  target.afflict('paralysed', STUNNED);
};

/** Ends the undead that are weaker than the caster; others only feel it. */
const banish: Deed<'banish'> = ({ caster, target, force }) => {
  if (!target || !canHarm(caster, target)) return;
  const isUndead = target instanceof Creature && target.kind === 'skeleton';
  target.suffer(isUndead && target.level < caster.level ? target.hp * 2 : force, caster, 'magic');
};

/** Pushes everyone around the caster two cells away. */
const push: Deed<'push'> = ({ realm, caster }) => {
  for (const other of [...realm.on(caster.map)]) {
    if (!(other instanceof Creature) || other.dead || distance(caster, other) !== 1) continue;
    const cell = { x: 2 * other.x - caster.x, y: 2 * other.y - caster.y };
    if (!realm.isFree(other.map, cell)) continue;
    Object.assign(other, cell);
    realm.tell(other, other.appearance('BACKSTEP'));
  }
};

const FARTHEST = 3;

/** Runs ahead, and pushes whoever is weaker before him. */
const rush: Deed<'rush'> = ({ realm, caster, goal }) => {
  caster.dir = goal.x & 7;
  let steps = 0;
  for (; steps < FARTHEST; steps++) {
    const cell = ahead(caster, caster.dir);
    const beyond = ahead(caster, caster.dir, 2);
    const stander = targetAt(realm, caster, cell);
    if (stander && stander.level < caster.level && realm.isFree(caster.map, beyond)) {
      Object.assign(stander, beyond);
      realm.tell(stander, stander.appearance('BACKSTEP'));
    }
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

const corpses = (cast: Cast) => within(cast, (one) => one.dead && one instanceof Character);

const revive: Deed<'revive'> = (cast) => {
  for (const dead of corpses(cast)) if (dead instanceof Character) dead.rise(dead.maxHp / 2);
};

const summon: Deed<'summon'> = ({ realm, caster, skill }) => {
  realm.add(new Pet(realm, skill.kind, caster));
};

/** Tells the caster how well everyone near is. */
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

const leap: Deed<'leap'> = ({ realm, caster, skill, goal }) => {
  if (skill.aimed) teleport(realm, caster, caster.map, realm.freeNear(caster.map, goal, 1));
  else scatter(realm, caster);
};

/** What must be so before a spell is cast. */
export function check(cast: Cast) {
  const { realm, caster, skill, target } = cast;
  if ((skill.does === 'stun' || skill.does === 'banish') && !(target && canHarm(caster, target))) refuse();
  if (skill.does === 'revive' && !corpses(cast).length) refuse();
  if (skill.does !== 'summon') return;
  const former = petsOf(realm, caster).filter(({ kind }) => kind === skill.kind);
  if (former.length >= skill.most) refuse();
}

/** What each kind of spell does. */
const deeds: { [Does in Skill['does']]: Deed<Does> } = {
  ...{ strike, burn, bind, poison, stun, banish, push, rush, ward, hide, revive, summon, see, arm, leap },
  nothing: () => refuse(),
};

export const carryOut = (cast: Cast) => (deeds[cast.skill.does] as (cast: Cast) => void)(cast);
