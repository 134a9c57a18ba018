import { expect, test } from 'vitest';
import { monsters } from '../../../sandbox/data/cast';
import { canStand, cave, encodeGridFile, town } from '../../../sandbox/data/maps';
import { isStack } from '../../../sandbox/items/counts';
import { monsterStats, spawnAreas } from '../../../sandbox/world/monsters.data';
import { Realm } from '../../../sandbox/world/realm';
import { DIR_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { TMonFeature } from '../../../src/defs/records/actor';
import { _MAKELONG } from '../../../src/net/words';
import { readMapGrid } from '../../../src/world/map/grid-file';
import { findShortPath } from '../../../src/world/map/path-finding';
import { Visitor } from './visitor';

test('a player who enters the world receives the position, the bag and the actors nearby', () => {
  const guest = new Visitor();
  const order = [SM.SERVERCONFIG, SM.LOGON, SM.NEWMAP, SM.MAPDESCRIPTION, SM.ABILITY];
  expect(guest.received.map(({ ident }) => ident).filter((ident) => order.some((one) => one === ident))).toEqual(order);
  expect(guest.last(SM.NEWMAP)).toMatchObject({ param: town.start.x, tag: town.start.y });
  expect(guest.last(SM.MAPDESCRIPTION).decodeText()).toBe('青溪镇town.wav');
  expect(guest.last(SM.BAGITEMS).body.map(({ s }) => s.Name)).toContain('小红药');
  const names = guest.all(SM.TURN).map((message) => message.body.name);
  expect(names).toContainEqual(expect.stringContaining('镇长'));
  expect(names).toContain('卫士');
});

test('a player who walks into an obstacle is put back, and others see him face it', () => {
  const guest = new Visitor();
  const watcher = new Visitor(guest.world, { name: '旁观者' });
  let steps = 0;
  while (guest.step(-1, 0) === '+GOOD!') steps++;
  expect(steps).toBeGreaterThan(2);
  expect(canStand(town, guest.x - 1, guest.y)).toBe(false);
  expect(guest.last(SM.CORRECTPOINT)).toMatchObject({ tag: town.start.x - steps, series: town.start.y });
  guest.ask(CM.TURN, { record: _MAKELONG(guest.x, guest.y), tag: DIR_Type.UP });
  guest.step(-1, 0);
  expect(watcher.all(SM.TURN).findLast(({ record }) => record === guest.id)).toMatchObject({ series: DIR_Type.LEFT });
});

test.each([
  ['a refused step', 1, { refused: true }],
  ['a step over two cells', 2, {}],
  ['an attempt to ride without a horse', 3, { ident: CM.HORSERUN }],
])('the player is put back after %s', (_case, cells, options) => {
  const guest = new Visitor();
  expect(guest.step(0, cells, options)).toBe('+FAIL!');
  expect(guest).toMatchObject(town.start);
  expect(guest.step(0, 2, { ident: CM.RUN })).toBe('+GOOD!');
});

test('steps that a client sends too quickly are refused', () => {
  const guest = new Visitor();
  guest.world.advanceClock(2000);
  for (let i = 0; i < 40; i++) guest.ask(CM.WALK, { record: town.start.x + (i % 2 ? 0 : 1) + (town.start.y << 16) });
  expect(guest.replies.filter((reply) => reply === '+GOOD!').length).toBeLessThan(6);
});

test('the cave mouth leads into the cave, and its exit back to the town', () => {
  const guest = new Visitor();
  guest.world.carryOutOrders({ place: { map: 'town', x: 74, y: 12 } });
  guest.step(0, -1);
  expect(guest.last(SM.CHANGEMAP).decodeText()).toBe('0cave/cave');
  expect(guest).toMatchObject({ x: 26, y: 26 });
  expect(canStand(cave, guest.x, guest.y)).toBe(true);
  guest.step(0, 1);
  expect(guest.last(SM.CHANGEMAP).decodeText()).toBe('0town/town');
});

test('guards kill dangerous monsters near the town, which drop items and disappear', () => {
  const guest = new Visitor();
  guest.world.carryOutOrders({ place: { x: 50, y: 48 }, hunt: { kind: 'hen' } });
  guest.world.advanceClock(20_000);
  expect(guest.all(SM.DEATH)).toEqual([]);
  guest.world.carryOutOrders({ hunt: { kind: 'wolf', count: 5 } });
  guest.world.advanceClock(60_000);
  const dead = guest.last(SM.DEATH);
  const look = TMonFeature.read(dead.body.look);
  expect(look.wRaceImg).toBeGreaterThan(0);
  expect(guest.all(SM.STRUCK).some(({ record }) => record === dead.record)).toBe(true);
  expect(guest.all(SM.ITEMSHOW)).not.toHaveLength(0);
  guest.world.advanceClock(30_000);
  expect(guest.all(SM.DISAPPEAR).some(({ record }) => record === dead.record)).toBe(true);
  // The guards have regained their health, and nearby players have received it.
  const guards = new Set(guest.all(SM.TURN).flatMap(({ record, body }) => (body.name === '卫士' ? record : [])));
  const news = guest.all(SM.HEALTHSPELLCHANGED).filter(({ record }) => guards.has(record));
  const health = new Map(news.map(({ record, body }) => [record, body.HP / body.MaxHP]));
  expect(news.some(({ body }) => body.HP < body.MaxHP)).toBe(true);
  expect([...health.values()].every((share) => share === 1)).toBe(true);
});

test('a new player is not attacked in the areas of harmless monsters', () => {
  const guest = new Visitor(undefined, { level: 1 });
  for (const { kind, x, y } of spawnAreas) {
    if (monsterStats[kind]?.power) continue;
    guest.world.carryOutOrders({ place: { x, y } });
    guest.world.advanceClock(60_000);
  }
  expect(guest.all(SM.STRUCK).filter(({ record }) => record === guest.id)).toEqual([]);
});

test('automatic hunting in the valley meets only weak monsters and does not enter the cave', () => {
  const wild = spawnAreas.filter(({ map }) => map === town);
  expect(wild.filter(({ kind }) => (monsterStats[kind]?.level ?? 0) > 10)).toEqual([]);
  // No path over the ground before the cave leads through its door.
  const matrix = readMapGrid(encodeGridFile(town))?.matrix ?? [];
  for (const door of town.doors) {
    const around = [-4, -2, -1, 0, 1, 2, 4].flatMap((dx) =>
      [0, 1, 2, 3].map((dy) => ({ x: door.x + dx, y: door.y + dy })),
    );
    const ground = around.filter(({ x, y }) => canStand(town, x, y) && !(x === door.x && y <= door.y + 1));
    for (const from of ground)
      for (const to of ground)
        expect(findShortPath(matrix, from, to, () => false)).not.toContainEqual({ x: door.x, y: door.y });
  }
});

test('at most one in ten ordinary monsters drops an item that cannot be stacked', () => {
  const kinds = spawnAreas.filter(({ kind }) => kind !== 'chief').map(({ kind }) => kind);
  for (const kind of new Set(kinds)) {
    const single = (monsterStats[kind]?.drops ?? []).filter(([name]) => !isStack({ id: 0, name, dura: 1, duraMax: 1 }));
    // For ten monsters, items that don't stack fill at most one slot.
    expect([kind, single.reduce((sum, [, chance]) => sum + chance, 0) <= 10]).toEqual([kind, true]);
  }
});

test('a player sees another player come, walk and go', () => {
  const host = new Visitor();
  const guest = new Visitor(host.world, { name: '青云', job: 2, sex: 1 });
  const id = guest.last(SM.LOGON).record;
  expect(host.all(SM.TURN).map(({ record }) => record)).toContain(id);
  guest.step(1, 0);
  expect(host.last(SM.WALK)).toMatchObject({ record: id, param: guest.x, tag: guest.y });
  host.world.leave(guest.player);
  expect(host.last(SM.DISAPPEAR).record).toBe(id);
});

/** A character with a deer on the cell to his right. */
function hunter(job = 0) {
  const guest = new Visitor(undefined, { job });
  // Time stands still, so the deer waits.
  const deer = spawnAreas.find(({ kind }) => kind === 'deer');
  guest.world.carryOutOrders({ place: deer && { x: deer.x, y: deer.y } });
  const found = guest.all(SM.TURN).find((turn) => turn.body.name === monsters.deer.name);
  const prey = { id: found?.record ?? 0, x: found?.param ?? 0, y: found?.tag ?? 0 };
  guest.world.carryOutOrders({ place: { x: prey.x - 1, y: prey.y } });
  return { guest, prey };
}

test('blows hurt the monster in front of the player, and killing it gives experience', () => {
  const { guest, prey } = hunter();
  for (let i = 0; i < 12 && !guest.all(SM.DEATH).length; i++) guest.ask(CM.HIT, { tag: DIR_Type.RIGHT });
  expect(new Set(guest.replies)).toContain('+GOOD!');
  expect(guest.last(SM.STRUCK).record).toBe(prey.id);
  expect(guest.last(SM.DEATH).record).toBe(prey.id);
  expect(guest.last(SM.WINEXP).record).toBeGreaterThan(0);
  expect(guest.all(SM.STRUCK).some(({ record }) => record === guest.id)).toBe(false);
});

test('a spell costs magic, shows where it strikes and hurts its target', () => {
  const { guest, prey } = hunter(1);
  const fireball = { record: _MAKELONG(prey.x, prey.y), tag: 1, param: prey.id };
  guest.ask(CM.SPELL, fireball);
  expect(guest.replies).toEqual(['+GOOD!']);
  expect(guest.last(SM.MAGICFIRE)).toMatchObject({ record: guest.id, param: prey.x, tag: prey.y, series: 0x0101 });
  expect(guest.last(SM.STRUCK).record).toBe(prey.id);
  const own = guest.all(SM.HEALTHSPELLCHANGED).filter(({ record }) => record === guest.id);
  expect(own.at(-1)?.param).toBe((own[0]?.param ?? 0) - 4);
  guest.ask(CM.SPELL, fireball, { refused: true });
  expect(guest.replies.at(-1)).toBe('+FAIL!');
});

test.each([
  [26, ['+FIR!'], ['+UFIR!']],
  [12, ['+ULNG!', '+LNG!'], []],
  [25, ['+WID!', '+UWID!'], []],
])('the client is told when warrior skill %i is switched on or off', (id, byHand, byTime) => {
  const guest = new Visitor();
  for (const _each of byHand) guest.ask(CM.SPELL, { tag: id });
  expect(guest.replies).toEqual(byHand);
  guest.world.advanceClock(20_000);
  expect(guest.replies.slice(byHand.length)).toEqual(byTime);
});

test('an NPC talks to a player who taps it', () => {
  const guest = new Visitor();
  const captain = guest.all(SM.TURN).find((turn) => turn.body.name.includes('守卫队长'));
  guest.ask(CM.CLICKNPC, { record: captain?.record ?? 0 });
  expect(guest.last(SM.MERCHANTSAY).decodeText()).toContain('/@exit>');
  guest.ask(CM.SAY, { text: '大家好' });
  expect(guest.last(SM.HEAR).decodeText()).toBe('战神:大家好');
});

test('a player who taps an NPC at the edge of his screen is led to him', () => {
  const guest = new Visitor();
  const { id, x, y } = guest.findActor('守卫队长');
  guest.world.carryOutOrders({ place: { x: x + 11, y } });
  guest.ask(CM.CLICKNPC, { record: id });
  expect(guest.last(SM.AUTOGOTOXY)).toMatchObject({ record: guest.id, param: x, tag: y, body: '1' });
});

test('an error in a timer of the sandbox stops neither other timers nor its next run', () => {
  const realm = new Realm(1, 1);
  const done: string[] = [];
  realm.every(1000, () => {
    done.push('again');
    if (done.length === 2) throw new Error('once');
  });
  realm.after(1000, () => done.push('other'));
  expect(() => realm.tick(1000)).toThrow('once');
  realm.tick(1000);
  expect(done).toEqual(['again', 'again', 'other', 'again']);
});

test('the clock of the sandbox catches up after the process was blocked', async () => {
  const guest = new Visitor();
  const ahead = () => {
    guest.ask(CM.SERVERUNIXTIME);
    return Number(guest.last(SM.SERVERUNIXTIME).decodeText()) - Date.now();
  };
  guest.world.start();
  const before = ahead();
  const end = Date.now() + 1000;
  while (Date.now() < end);
  await new Promise((done) => setTimeout(done, 250));
  guest.world.stop();
  expect(Math.abs(ahead() - before)).toBeLessThan(300);
});
