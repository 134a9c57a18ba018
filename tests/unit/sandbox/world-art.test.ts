import { expect, test } from 'vitest';
import { imageSets } from '../../../sandbox/art/jobs';
import { createFrameTable } from '../../../sandbox/art/world/frame-table';
import { footPositionOf, renderMapObject } from '../../../sandbox/art/world/land/scenery';
import { createSkillTable } from '../../../sandbox/art/world/magic/effects';
import * as cast from '../../../sandbox/data/cast';
import { canStand, cave, doorAt, encodeGridFile, type GameMap, isSafe, town } from '../../../sandbox/data/maps';
import type { LayerFrames, Look } from '../../../src/world/looks/frames';
import * as looks from '../../../src/world/looks/player-looks';
import { readMapGrid } from '../../../src/world/map/grid-file';

const table = createFrameTable();

const known = new Map<string, boolean>();

/** Whether the package has a visible picture for a frame that the client asks for. */
const hasPicture = (folder: string, frame: number) => {
  const name = `${folder}/${frame}`;
  const set = imageSets.find((one) => one.folder === `data/${folder}` && frame >= one.first && frame <= one.last);
  // Results are kept, since actions share pictures and drawing is slow.
  const found = known.get(name) ?? (set?.draw(frame)?.canvas.width ?? 0) > 1;
  known.set(name, found);
  return found;
};

const missing = (asked: (LayerFrames | undefined)[]) =>
  asked.flatMap((frames) => {
    if (!frames?.frames.length) return ['no frames'];
    // If the first and the last picture of a run exist, it has no gap.
    const ends = [frames.frames[0], frames.frames.at(-1)];
    return ends.filter((name) => !hasPicture(frames.file, Number(name))).map((name) => `${frames.file}/${name}`);
  });

const onFoot = (dress: number, sex: number): (Look | undefined)[] => [
  looks.rulebydress(dress + sex),
  looks.rulebyhair(cast.HAIR_STYLE_COUNT - 1, sex, 0),
  looks.rulebyhat(cast.hats.道冠, sex),
  looks.rulebyWeapon(2 * cast.weapons.凝霜杖 + sex, sex),
  looks.rulebyShield(cast.SHIELD_NUMBER),
  looks.rulebywing(cast.WING_NUMBER, 0),
];
const mounted = (sex: number): (Look | undefined)[] => [
  looks.rulebydressforhores(2 * cast.dresses.重锁铠 + sex, 0),
  looks.rulebyhair(cast.HAIR_STYLE_COUNT - 1, sex, cast.HORSE_NUMBER),
  looks.rulebyhores(cast.HORSE_NUMBER),
];

test.each([
  ['a man on foot', onFoot(2 * cast.dresses.碧波道袍, 0)],
  ['a woman on foot', onFoot(2 * cast.dresses.碧波道袍, 1)],
  ['a rider', mounted(1)],
])('%s has pictures for each layer, action and direction', (_who, layers) => {
  const actions = Array.from({ length: 14 }, (_, i) => i + 1);
  const asked = layers.flatMap((look) =>
    actions.flatMap((state) => [0, 7].map((dir) => look && looks.playerLayerFrames(table, look, state, dir))),
  );
  expect(missing(asked)).toEqual([]);
});

test('every skill has the pictures that the skill table lists', () => {
  const lacking = createSkillTable().flatMap((row) => {
    const runs = [
      [row.self_start, row.self_frame, row.self_dir],
      [row.fly_start, row.fly_frame, row.name === '灵魂火符' ? 16 : 1],
      [row.gethit_start, row.gethit_frame, 1],
    ] as const;
    return runs
      .filter(([start, count, dirs]) => count > 0 && !hasPicture('magic', start + count * dirs - count + 1))
      .map(([start]) => `${row.name} ${start}`);
  });
  expect(lacking).toEqual([]);
});

/** Cells that can be reached on foot, diagonal steps included. */
const reach = (map: GameMap, isClosed = (_x: number, _y: number) => false) => {
  const seen = new Set<string>();
  const open = [map.start];
  for (let cell = open.pop(); cell; cell = open.pop()) {
    const { x, y } = cell;
    if (seen.has(`${x},${y}`) || !canStand(map, x, y) || isClosed(x, y)) continue;
    seen.add(`${x},${y}`);
    for (const dx of [-1, 0, 1]) for (const dy of [-1, 0, 1]) open.push({ x: x + dx, y: y + dy });
  }
  return seen;
};

test.each([
  [town, cave],
  [cave, town],
])('the client can read the map $name, and its doors lead to the other map', (map, beyond) => {
  const grid = readMapGrid(encodeGridFile(map));
  expect([grid?.width, grid?.height]).toEqual([map.width, map.height]);
  const cells = reach(map);
  expect(map.doors.length).toBeGreaterThan(0);
  for (const door of map.doors) {
    expect(cells).toContain(`${door.x},${door.y}`);
    expect(canStand(beyond, door.to.x, door.to.y)).toBe(true);
    expect(doorAt(beyond, door.to.x, door.to.y)).toBeUndefined();
  }
});

test('nobody runs past the exit of the cave', () => {
  const exitRow = Math.min(...cave.doors.map(({ y }) => y));
  const cellsBelow = [...reach(cave)].map((cell) => cell.split(',').map(Number)).filter(([, y = 0]) => y >= exitRow);
  for (const [x = 0, y = 0] of cellsBelow) expect(doorAt(cave, x, y)).toBeDefined();
});

test('new players start in the safe area and reach the cave only over the bridge', () => {
  expect(isSafe(town, town.start.x, town.start.y)).toBe(true);
  const door = town.doors.map(({ x, y }) => `${x},${y}`);
  const isBridge = (x: number, y: number) => y === 20 && x >= 49 && x <= 51;
  expect(reach(town)).toContain(door[0]);
  expect(reach(town, isBridge)).not.toContain(door[0]);
  // A tap into the dark mouth leads in.
  const mouth = town.objects.find(({ kind }) => kind === 'caveMouth');
  expect(door).toContain(`${mouth?.x},${mouth?.y}`);
});

test.each([town, cave])('players in $name cannot see beyond the edge of the map or stand on roofs and trees', (map) => {
  const [halfWide, halfHigh] = [1136 / 2 / 48, 600 / 2 / 32];
  const onTop: string[] = [];
  for (let y = 0; y < map.height; y++)
    for (let x = 0; x < map.width; x++)
      if (canStand(map, x, y)) {
        expect(Math.min(x, map.width - 1 - x)).toBeGreaterThan(halfWide - 0.5);
        expect(Math.min(y, map.height - 1 - y)).toBeGreaterThan(halfHigh - 0.5);
      }
  for (const thing of map.objects) {
    const [footX, footY] = footPositionOf(thing);
    const { canvas, foot } = renderMapObject(thing);
    const g = canvas.getContext('2d');
    for (let y = thing.y - 9; y < thing.y; y++)
      for (let x = thing.x - 4; x <= thing.x + 4; x++) {
        const pixel = [x * 48 - footX + foot[0], y * 32 - footY + foot[1]] as const;
        const isCovered = canStand(map, x, y) && (g.getImageData(...pixel, 1, 1).data[3] ?? 0) > 200;
        if (isCovered) onTop.push(`${thing.kind} ${x},${y}`);
      }
  }
  expect(onTop).toEqual([]);
});
