import { expect, test } from 'vitest';
import { monsters } from '../../../sandbox/data/cast';
import { directionTo } from '../../../sandbox/world/directions';
import { Fighter } from '../../../sandbox/world/fighter';
import { Guard } from '../../../sandbox/world/guards';
import { createWorld } from '../../../sandbox/world/index';
import { DIR_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { TAbility } from '../../../src/defs/records/ability';
import { _MAKELONG } from '../../../src/net/words';
import { Visitor } from './visitor';

const [ALL, PEACE] = [0, 1];
const SUMMONS = 17;

/** Two strangers, each an enemy of the other, below the safe area of the town, which ends at row 47. */
function strangers(job = 0) {
  const world = createWorld({ seed: 'companions' });
  const [master, other] = ['甲', '乙'].map((name) => new Visitor(world, { name, job }));
  if (!master || !other) throw new Error('nobody came');
  const place = (account: string, x: number, y: number) =>
    world.carryOutOrders({ place: { account, map: 'town', x, y } });
  world.carryOutOrders({ peace: true });
  place('甲', 50, 48);
  place('乙', 50, 49);
  for (const one of [master, other]) one.ask(CM.H5ATTACKMODE, { record: ALL });
  const blowsAt = (id: number) => other.all(SM.STRUCK).filter(({ record }) => record === id).length;
  /** Puts an actor on a cell, wherever he was. */
  const put = (id: number, x: number, y: number) => Object.assign(world.realm.actors.get(id) ?? {}, { x, y });
  return { world, master, other, place, blowsAt, put };
}

const companions = {
  hero: (master: Visitor) => master.ask(CM.HEROLOGON),
  general: (master: Visitor) => {
    master.ask(CM.HERO_BATTLE_ONOFF, { text: JSON.stringify({ aid: 1, status: 1 }) });
    master.ask(CM.ARMY_FIGHT_ONOFF_ALL, { text: JSON.stringify({ status: 1 }) });
  },
  pet: (master: Visitor) => master.ask(CM.SPELL, { record: _MAKELONG(master.x, master.y), tag: SUMMONS }),
};

test.each(['hero', 'general', 'pet'] as const)(
  'a %s leaves the safe area to defend its player against another player',
  (kind) => {
    const { world, master, other, blowsAt, put } = strangers(kind === 'pet' ? 2 : 0);
    companions[kind](master);
    put(master.findActor('甲的').id, 51, 47);
    other.ask(CM.HIT, { tag: 0 });
    world.advanceClock(6000);
    expect(blowsAt(other.id)).toBeGreaterThan(1);
  },
);

test.each([
  ['hero', 'in a corner', 22, 67],
  ['pet', 'in the open', 50, 55],
] as const)('a %s %s soon steps out of the way of its player', (kind, _place, x, y) => {
  const { world, master, place, put } = strangers(kind === 'pet' ? 2 : 0);
  place('甲', x, y);
  companions[kind](master);
  const { id } = master.findActor('甲的');
  put(id, x + 1, y);
  master.ask(CM.TURN, { record: _MAKELONG(x, y), tag: DIR_Type.RIGHT });
  world.advanceClock(5000);
  expect(world.realm.actors.get(id)).not.toMatchObject({ x: x + 1, y });
});

test.each([
  ['a resting pet', 50, 55, 51, 55],
  ['a pet in a narrow lane', 14, 38, 14, 39],
  ["another player's pet", 50, 55, 51, 55],
  ['a guard', 50, 48, 48, 48],
])('%s soon steps out of the way of a player', (who, x, y, itsX, itsY) => {
  const { world, master, other, place, put } = strangers(2);
  const runner = who === "another player's pet" ? other : master;
  for (const name of ['甲', '乙']) place(name, x, y);
  companions.pet(master);
  if (who === 'a resting pet') master.ask(CM.SAY, { text: '@rest' });
  const guard = [...world.realm.actors.values()].find((actor) => actor instanceof Guard);
  const { id } = who === 'a guard' && guard ? guard : master.findActor('甲的');
  put(id, itsX, itsY);
  for (const one of [master, other]) {
    const dir = one === runner ? directionTo({ x, y }, { x: itsX, y: itsY }) : DIR_Type.UP;
    one.ask(CM.TURN, { record: _MAKELONG(one.x, one.y), tag: dir });
  }
  world.advanceClock(1800);
  expect(world.realm.actors.get(id)).not.toMatchObject({ x: itsX, y: itsY });
});

test('a player can run past his hero, who steps off his cell if the player stops on it', () => {
  const { world, master, place, put } = strangers();
  place('甲', 50, 55);
  companions.hero(master);
  const { id } = master.findActor('甲的');
  put(id, 52, 55);
  expect(master.step(2, 0, { ident: CM.RUN })).toBe('+GOOD!');
  world.advanceClock(5000);
  expect(world.realm.actors.get(id)).not.toMatchObject({ x: 52, y: 55 });
});

test('pets come back with their player, also after two lost connections, but generals wait to be called', () => {
  const { world, master } = strangers(2);
  companions.general(master);
  companions.pet(master);
  for (let losses = 0; losses < 2; losses++) {
    world.leave(master.player);
    world.enter(master.player);
  }
  master.received.length = 0;
  master.ask(CM.NOTICE_REPLY);
  const followers = master.all(SM.TURN).filter(({ body }) => body.name.includes('甲的'));
  expect(followers.map(({ body }) => body.name)).toEqual([expect.stringContaining(monsters.skeleton.name)]);
});

test('a hero who attacks a monster does not hit a player beside it', () => {
  const { world, master, other, place, blowsAt, put } = strangers();
  place('甲', 50, 55);
  companions.hero(master);
  const hero = master.last(SM.HEROLOGON_OK).record;
  world.carryOutOrders({ hunt: { kind: 'chief' } });
  const beast = master.findActor(monsters.chief.name);
  put(hero, beast.x, beast.y - 1);
  place('乙', beast.x + 1, beast.y - 1);
  master.ask(CM.HEROTARGET, { record: beast.id });
  world.advanceClock(5000);
  expect([blowsAt(beast.id) > 1, blowsAt(other.id)]).toEqual([true, 0]);
});

/** A hero guards the cell beside his player. The other player stands at `enemyX` in the same row. */
function guardingHero(enemyX: number) {
  const players = strangers();
  const { world, master, place } = players;
  place('甲', 50, 55);
  place('乙', enemyX, 55);
  companions.hero(master);
  master.ask(CM.HEROPROTECT, { param: 49, tag: 55 });
  world.advanceClock(3000);
  return players;
}

test('a hero on guard leaves the post to attack an enemy that the player chooses', () => {
  const { world, master, other, blowsAt } = guardingHero(56);
  const setOn = (mode: number) => {
    master.ask(CM.H5ATTACKMODE, { record: mode });
    master.ask(CM.HEROTARGET, { record: other.id });
    world.advanceClock(9000);
    return blowsAt(other.id);
  };
  expect(setOn(PEACE)).toBe(0);
  expect(master.last(SM.SYSMESSAGE).decodeText()).toContain('不能攻击对方');
  expect(setOn(ALL)).toBeGreaterThan(0);
});

test.each([
  ['follows an enemy that the player has chosen when it walks away from the post', 53, '乙', 55, 55],
  ['fights on beside his post when the player who has chosen the enemy goes away', 52, '甲', 50, 70],
] as const)('a hero on guard %s', (_case, enemyX, walker, x, y) => {
  const { world, master, other, place, blowsAt } = guardingHero(enemyX);
  master.ask(CM.H5ATTACKMODE, { record: ALL });
  master.ask(CM.HEROTARGET, { record: other.id });
  place(walker, x, y);
  world.advanceClock(9000);
  expect(blowsAt(other.id)).toBeGreaterThan(0);
});

test('a player far away still receives the health of a hero left on guard', () => {
  const { world, master, place } = strangers();
  companions.hero(master);
  const hero = world.realm.actors.get(master.last(SM.HEROLOGON_OK).record);
  if (!(hero instanceof Fighter)) throw new Error('he has not come');
  master.ask(CM.HEROPROTECT, { param: hero.x, tag: hero.y });
  place('甲', 70, 55);
  for (const power of [300, 9999]) {
    hero.takeDamage(power, undefined, 'poison');
    world.advanceClock(100);
    expect(TAbility.read(master.last(SM.HEROABILITY).decompress()).HP).toBe(hero.hp);
  }
  expect(hero.dead).toBe(true);
});
