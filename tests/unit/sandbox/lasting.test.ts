import { expect, test } from 'vitest';
import { monsters } from '../../../sandbox/data/cast';
import { canStand, town } from '../../../sandbox/data/maps';
import { expForLevel } from '../../../sandbox/play/stats';
import { createWorld } from '../../../sandbox/world/index';
import { CM, SM } from '../../../src/defs/ids';
import { Visitor } from './visitor';

const [WIZARD, TAOIST] = [1, 2];
const [POISON, FIRE, HIDING] = [6, 22, 18];

/** A player in the cave, with a monster beside him that doesn't attack. */
function duellist(job: number, level = 40, kind: 'chief' | 'hen' = 'chief') {
  const guest = new Visitor(createWorld({ seed: 'lasts' }), { job, level });
  guest.world.carryOutOrders({ peace: true, place: { map: 'cave', x: 26, y: 21 }, hunt: { kind } });
  const beast = guest.findActor(monsters[kind].name);
  return { guest, beast };
}

test('a player who gains a level after dying can still revive', () => {
  const { guest, beast } = duellist(TAOIST, 7, 'hen');
  const { play } = guest.player.role.parts ?? {};
  if (play) play.exp = expForLevel(7) - 1;
  guest.world.carryOutOrders({ give: { items: { 灰色药粉: 1 } } });
  expect(guest.cast(POISON, beast)).toBe('+GOOD!');
  guest.world.carryOutOrders({ hurt: { power: 9999 } });
  guest.world.advanceClock(19_000);
  expect(guest.last(SM.LEVELUP).record).toBe(guest.id);
  expect(guest.step(1, 0)).toBe('+FAIL!');
  guest.ask(CM.MERCHANTDLGSELECT, { record: guest.id, text: '@原地复活' });
  expect(guest.last(SM.ALIVE).record).toBe(guest.id);
  expect([guest.step(1, 0), guest.step(-1, 0)]).toContain('+GOOD!');
});

test.each([
  ['poison', POISON, TAOIST],
  ['a fire wall', FIRE, WIZARD],
])('%s does not hit more often when it is cast repeatedly', (_case, magic, job) => {
  const { guest } = duellist(job, 60);
  const other = new Visitor(guest.world, { name: '沙包', level: 900 });
  guest.world.carryOutOrders({ place: { account: '沙包', map: 'cave', x: guest.x, y: guest.y } });
  guest.ask(CM.H5ATTACKMODE, { record: 0 });
  const hits = () => other.all(SM.STRUCK).filter(({ record }) => record === other.id).length;
  const hitsInTenSeconds = () => {
    const before = hits();
    guest.world.advanceClock(10_000);
    return hits() - before;
  };
  guest.cast(magic, other);
  const once = hitsInTenSeconds();
  for (let casts = 0; casts < 8; casts++) {
    guest.world.advanceClock(1000);
    expect(guest.cast(magic, other)).toBe('+GOOD!');
  }
  expect(once).toBeGreaterThan(3);
  expect(hitsInTenSeconds()).toBeLessThanOrEqual(once + 1);
});

test('other players receive nothing more about a player who left while a spell was active on him', () => {
  const { guest } = duellist(TAOIST);
  const other = new Visitor(guest.world, { name: '看客' });
  guest.world.carryOutOrders({ place: { map: 'cave', x: guest.x, y: guest.y } });
  expect(guest.cast(HIDING, guest)).toBe('+GOOD!');
  guest.world.leave(guest.player);
  const seen = other.received.length;
  guest.world.advanceClock(60_000);
  expect(other.received.slice(seen).filter(({ record }) => record === guest.id)).toEqual([]);
});

test('the fire wall of a wizard goes out when he leaves the world', () => {
  const { guest, beast } = duellist(WIZARD, 60, 'hen');
  const other = new Visitor(guest.world, { name: '看客' });
  guest.world.carryOutOrders({ place: { map: 'cave', x: guest.x, y: guest.y } });
  guest.cast(FIRE, beast);
  guest.world.leave(guest.player);
  guest.world.advanceClock(3000);
  expect(other.all(SM.HIDEEVENT)).toHaveLength(5);
  expect(guest.all(SM.WINEXP)).toEqual([]);
});

test('a player who left the world inside a wall enters on a free cell at the next login', () => {
  const guest = new Visitor();
  guest.world.carryOutOrders({ place: { map: 'town', x: 17, y: 61 } });
  expect(canStand(town, guest.x, guest.y)).toBe(false);
  guest.world.leave(guest.player);
  guest.world.enter(guest.player);
  guest.ask(CM.NOTICE_REPLY);
  expect(canStand(town, guest.x, guest.y)).toBe(true);
});
