import { afterEach, expect, test, vi } from 'vitest';
import type { Role } from '../../../sandbox/accounts';
import { canStand, maps } from '../../../sandbox/data/maps';
import { seededRandom } from '../../../sandbox/data/random';
import { countOf } from '../../../sandbox/items/counts';
import { allItemsOf, hasBagSpace } from '../../../sandbox/items/inventory';
import { requestTables } from '../../../sandbox/requests';
import { freshSharedData } from '../../../sandbox/shared-data';
import { createWorld } from '../../../sandbox/world/index';
import { CM } from '../../../src/defs/ids';
import { toParamAndTag } from '../../../src/net/words';
import { Owner } from './owner';

afterEach(() => vi.restoreAllMocks());

const names = requestTables.flatMap((table) => Object.keys(table)) as (keyof typeof CM)[];
const numbers = ['', '-1', '0', '0.5', 'NaN', '1e999', '99', '4294967297', '9'.repeat(40)];
const texts = [
  ...numbers.flatMap((one) => [one, `${one}/${one}/${one}/${one}`, `${one}|${one}`, `战神/${one}`]),
  ...['@传送', '@buy', '@ride', '@@InPutInteger', '@领取', '@horn'].flatMap((word) =>
    numbers.map((one) => `${word} ${one} 40`),
  ),
  '战神',
  '乙',
  '小红药',
  '__proto__',
  'constructor/1',
  '{"num":0.5,"token":{}}',
  '[[]]',
  '一'.repeat(5000),
];

/** Faults in a character's data that no request may cause. */
function faultsOf({ parts }: Role): string[] {
  if (!parts) return ['nothing is left'];
  const { items, place } = parts;
  const map = maps.find(({ file }) => file === place.map);
  const all = allItemsOf(items);
  const isAmount = (value: number) => Number.isSafeInteger(value) && value >= 0;
  return [
    ...(map && canStand(map, place.x, place.y) ? [] : [`stands at ${place.x}, ${place.y}`]),
    ...(['gold', 'ingots', 'diamonds', 'ore', 'extraBag', 'extraWarehouse'] as const)
      .filter((purse) => !isAmount(items[purse]))
      .map((purse) => `${purse}: ${items[purse]}`),
    ...(hasBagSpace(items, 0) ? [] : [`carries ${items.bag.length} things`]),
    ...all.filter((it) => !isAmount(it.dura) || countOf(it) < 1).map(({ name, dura }) => `${name}: ${dura}`),
  ];
}

test('random hostile requests neither stop the sandbox nor damage its saved data', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const shared = freshSharedData();
  const world = createWorld({ seed: 'hostile', shared });
  const players = [new Owner(world, { name: '战神' }), new Owner(world, { name: '乙' })];
  const people = [...players, ...['铁匠', '药', '仓库', '镇长'].map((name) => players[0]?.findActor(name))];
  const random = seededRandom('hostile');
  const pick = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];
  const field = () => pick([0, 0, 1, 2, 3, 50, 65_535]) ?? 0;
  for (let round = 0; round < 20; round++) {
    world.carryOutOrders({ hurt: { power: -10_000 }, give: { gold: 1000 } });
    for (const { player } of players) {
      const hasPlace = player.role.parts && hasBagSpace(player.role.parts.items, 2);
      if (hasPlace) world.carryOutOrders({ give: { account: player.account.name, items: { 狼牙: 3, 铁剑: 1 } } });
    }
    world.carryOutOrders({ place: { account: '战神', map: 'town', x: 50, y: 44, dir: 0 } });
    world.carryOutOrders({ place: { account: '乙', map: 'town', x: 50, y: 43, dir: 4 } });
    players[0]?.ask(CM.SAY, { text: '@传送 50.5 44' });
    for (const name of names) {
      for (const one of players) {
        const thing = () => pick(one.player.role.parts?.items.bag ?? [])?.id ?? 0;
        const records = [0, -1, 1, 2, 99, 2 ** 31 - 1, -(2 ** 31), thing(), thing(), pick(people)?.id];
        const bodies = [
          {},
          { raw: '\x01é!~' },
          { bytes: new Uint8Array(7) },
          { bytes: new Uint8Array(3000).fill(255) },
        ];
        one.ask(CM[name], {
          record: pick(records) ?? 0,
          param: field(),
          tag: field(),
          series: field(),
          ...(random() < 0.3 && toParamAndTag(thing())),
          ...(random() < 0.3 ? pick(bodies) : { text: pick(texts) ?? '' }),
        });
      }
      world.savePositions();
      const roles = players.map(({ player }) => player.role);
      const things = roles.flatMap(({ parts }) => (parts ? allItemsOf(parts.items).map(({ id }) => id) : []));
      expect([name, ...roles.flatMap(faultsOf), things.length]).toEqual([name, new Set(things).size]);
    }
    world.advanceClock(3000);
  }
  const kept = [...players.map(({ player }) => player.role), shared];
  // NaN and infinite numbers would become null when they are saved.
  expect(JSON.parse(JSON.stringify(kept))).toEqual(kept);
}, 60_000);
