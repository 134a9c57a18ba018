import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { EventMgr } from '../../../src/engine/event-bus';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import type { Handlers } from '../../../src/net/dispatcher';
import { gameSocket } from '../../../src/net/game-gate';
import { Message } from '../../../src/net/message';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { setSaveData } from '../../../src/res/loading/save-data';
import { AlertCtrl, alertPrefab, onShowTip } from '../../../src/ui/alert';
import { AStart } from '../../../src/world/map/a-start';
import { MapLayer } from '../../../src/world/map/map-layer';
import { mapHandlers } from '../../../src/world/net/map-handlers';
import { object_list } from '../../../src/world/registry/object-list';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

useStage();
useFakeFiles();

let map: MapLayer;

/** Runs the scene, which requests one file per tick. */
function runTicks(ticks = 80) {
  for (let tick = 0; tick < ticks; tick++) {
    resourcesMgr.update();
    stage.run(1 / 59);
  }
}

function gridFile(width: number, height: number) {
  const bytes = new Uint8Array(width * height + 8).fill(1);
  const view = new DataView(bytes.buffer);
  view.setInt32(width * height, width, true);
  view.setInt32(width * height + 4, height, true);
  return bytes;
}

function addMap(name: string, width: number, height: number) {
  files.contents.set(`map/${name}.bin`, gridFile(width, height));
  const count = Math.ceil(width / 10) * Math.ceil(height / 16);
  for (let tile = 0; tile < count; tile++) files.contents.set(`map/${name}/${`${tile}`.padStart(5, '0')}.png`, true);
}

const tileNumbers = () =>
  files.requestedPaths.filter((path) => path.endsWith('.png')).map((path) => Number(path.slice(-9, -4)));
const shownTiles = () =>
  (map.node.child('mapBlockLayer')?.children ?? [])
    .filter((node) => node.active && node.getComponent(Sprite)?.frame)
    .map(({ x, y }) => [x / 480, 0 - y / 512])
    .sort();

function lockPlayer() {
  Config.Actionlock = true;
  Config.rockerlock = true;
}

function createMap() {
  const maplayer = stage.canvas.addChild(new Node('MapLayer'));
  Config.CurScene = { node: stage.canvas, maplayer };
  return maplayer.addComponent(MapLayer);
}

beforeAll(() => prefabs.add([alertPrefab]));

beforeEach(() => {
  Config.mapType = true;
  object_list.length = 0;
  stage.canvas.addChild(new Node('UIBox'));
  map = createMap();
  lockPlayer();
});

test('map tiles are loaded and removed when the player enters another block of the map', () => {
  addMap('big', 100, 80);
  map.enterMap('big', 35, 24);
  expect([Config.Actionlock, map.mapMaxX]).toEqual([true, 0]);
  runTicks();
  expect([Config.Actionlock, Config.rockerlock, map.mapMaxX, AStart.maxY]).toEqual([false, false, 100, 80]);
  expect(tileNumbers()).toEqual([1, 2, 3, 4, 5, 11, 12, 13, 14, 15, 21, 22, 23, 24, 25]);
  files.requestedPaths = [];
  map.drawmap(39, 31);
  runTicks();
  expect(tileNumbers()).toEqual([]);
  map.drawmap(40, 31);
  runTicks();
  expect(tileNumbers()).toEqual([6, 16, 26]);
  expect(shownTiles()).toHaveLength(15);
  expect(shownTiles()).not.toContainEqual([1, 0]);
  files.requestedPaths = [];
  map.drawmap(40, 32);
  runTicks();
  expect(tileNumbers()).toEqual([32, 33, 34, 35, 36]);
});

test('no tiles beyond the edge of a small map are requested', () => {
  addMap('small', 25, 20);
  map.enterMap('small', 0, 0);
  runTicks();
  expect(tileNumbers()).toEqual([0, 1, 2, 3, 4, 5]);
});

test('entering the same map again at the same place unlocks the player at once and keeps all tiles', () => {
  addMap('small', 25, 20);
  map.enterMap('small', 12, 16);
  runTicks();
  const before = shownTiles();
  lockPlayer();
  map.isopendoor = true;
  map.enterMap('small', 12, 16);
  expect([Config.Actionlock, Config.rockerlock, map.isopendoor]).toEqual([false, false, false]);
  runTicks();
  expect(shownTiles()).toEqual(before);
});

test('the minimap picture lies under the tiles until another map is entered', () => {
  const sheets = { '0-9': 1 };
  setSaveData('g_atlasRule', JSON.stringify({ data: { mmap: sheets, mmap1: sheets } }));
  clearImageSetCache(true);
  for (const path of ['mmap/000002', 'mmap1/000005']) {
    files.contents.set(`data/${path}.plist`, createSheetText({ [path.slice(-6)]: '{0,0}' }));
    files.contents.set(`data/${path}.png`, 'picture');
  }
  const thumb = () => map.node.getComponent(Sprite)?.frame;
  const answer = (ident: keyof Handlers, param = 0) => {
    mapHandlers[ident]?.(new Message<never>(ident, 0, param, 0, 0));
    runTicks(2);
  };
  addMap('small', 25, 20);
  map.enterMap('small', 12, 16);
  answer(SM.READMINIMAP_OK, 3);
  runTicks();
  const first = thumb();
  expect([first?.width, map.node.width, map.node.height]).toEqual([20, 25 * 48, 20 * 32]);
  map.enterMap('small', 3, 3);
  expect(thumb()).toBe(first);
  map.enterMap('other', 3, 3);
  expect(thumb()).toBeNull();
  answer(SM.READMINIMAP_OK, 806);
  expect(thumb()).toBeTruthy();
  answer(SM.READMINIMAP_FAIL);
  expect(thumb()).toBeNull();
  answer(SM.READMINIMAP_OK, 3);
  expect(thumb()).toBe(first);
  // There is no such picture.
  answer(SM.READMINIMAP_OK, 10_001);
  expect(thumb()).toBeNull();
});

test('a late tile of the previous map does not appear on the new map', () => {
  addMap('slow', 25, 20);
  addMap('next', 100, 80);
  files.delays.set('map/slow/00000.png', 300);
  map.enterMap('slow', 5, 5);
  runTicks(4);
  map.enterMap('next', 55, 40);
  resourcesMgr.cleanLoadList();
  map.enterMap('next', 55, 40);
  runTicks(120);
  expect(map.mapMaxX).toBe(100);
  expect(shownTiles()).toHaveLength(15);
  expect(shownTiles()).not.toContainEqual([0, 0]);
});

test('a late grid file of the previous map does not replace the walls of the new map', () => {
  addMap('slow', 25, 20);
  addMap('next', 100, 80);
  files.delays.set('map/slow.bin', 300);
  map.enterMap('slow', 5, 5);
  runTicks(4);
  resourcesMgr.cleanLoadList();
  map.enterMap('next', 55, 40);
  runTicks();
  expect([map.mapMaxX, AStart.maxX]).toEqual([100, 100]);
});

/** Uses the old map format. A map layer never changes its format, so a new one is made. */
function useOldFormat() {
  map.node.destroy();
  Config.mapType = false;
  map = createMap();
}
const matrixText = (size: number) => `var matrix = ${JSON.stringify(Array(size).fill(Array(size).fill(0)))};`;

test.each([
  ['grid file', false, 'map/lost.bin', gridFile(25, 20)],
  ['matrix file', true, 'data/mapdata/matrix/lonelymatrix.txt', matrixText(24)],
])(
  'if the %s of a map is missing, the player cannot act until he has loaded it again',
  (_case, isOld, missing, content) => {
    if (isOld) useOldFormat();
    files.contents.set('data/mapdata/mapbin/lonely.bin', Uint8Array.of(24, 0, 24, 0));
    const name = isOld ? 'lonely' : 'lost';
    map.enterMap(name, 3, 3);
    runTicks();
    const alert = stage.canvas.find('UIBox/alert')?.getComponent(AlertCtrl);
    expect([Config.Actionlock, Config.rockerlock, alert?.content.text]).toEqual([
      true,
      true,
      `地图文件加载错误！${name}`,
    ]);
    files.contents.set(missing, content);
    if (alert) alert.btn(alert.surnBtn.node);
    runTicks();
    expect([Config.Actionlock, Config.rockerlock, map.mapMaxX > 0]).toEqual([false, false, true]);
  },
);

test('the notice that loads a missing map again is not replaced by another one', () => {
  vi.spyOn(gameSocket, 'isConnected', 'get').mockReturnValue(true);
  map.enterMap('lost', 3, 3);
  runTicks();
  onShowTip('加入队伍成功');
  runTicks();
  addMap('lost', 25, 20);
  const alert = stage.canvas.find('UIBox/alert')?.getComponent(AlertCtrl);
  if (alert) alert.btn(alert.surnBtn.node);
  runTicks();
  expect([Config.rockerlock, map.mapMaxX]).toEqual([false, 25]);
});

test('a map in the old format takes its walls from a separate matrix file', () => {
  useOldFormat();
  files.contents.set('data/mapdata/matrix/oldmatrix.txt', matrixText(24));
  files.contents.set('data/mapdata/mapbin/old.bin', Uint8Array.of(24, 0, 24, 0));
  files.contents.set('data/map/old/0010001.png', true);
  // The matrix of the map before comes too late.
  files.contents.set('data/mapdata/matrix/slowmatrix.txt', matrixText(12));
  files.delays.set('data/mapdata/matrix/slowmatrix.txt', 300);
  map.enterMap('slow', 3, 3);
  map.enterMap('old', 13, 13);
  runTicks();
  expect([Config.Actionlock, map.mapMaxX, AStart.maxX]).toEqual([false, 24, 24]);
  const [tile] = (map.node.child('mapBlockLayer')?.children ?? []).filter(({ active }) => active);
  expect([tile?.x, tile?.y]).toEqual([576, -384]);
});

test.each([
  ['current', 'map/wide/00000.png'],
  ['old', 'data/map/wide/0000000.png'],
] as const)('in the %s map format, the pictures of tiles are released when the player is far away', (format, tile) => {
  if (format === 'old') useOldFormat();
  addMap('wide', 60, 20);
  files.contents.set('data/mapdata/matrix/widematrix.txt', matrixText(60));
  files.contents.set('data/mapdata/mapbin/wide.bin', Uint8Array.of(60, 0, 20, 0));
  files.contents.set(tile, true);
  map.enterMap('wide', 3, 3);
  runTicks();
  expect(resourcesMgr.getRes(tile)).toBeTruthy();
  map.drawmap(50, 3);
  expect(resourcesMgr.getRes(tile)).toBe(false);
});

test('a corpse is drawn behind living actors that stand up to three rows above it', () => {
  const layer = map.node.child('roleImgLayer');
  const actor = (name: string, row: number, is_die = false) => {
    const node = new Node(name);
    node.setPosition(0, -32 * row);
    layer?.addChild(node);
    object_list.push({ node, is_die, parts: { sp: {} } } as unknown as (typeof object_list)[number]);
  };
  actor('corpse on 10', 10, true);
  actor('living on 8', 8);
  actor('living on 6', 6);
  stage.run(0.6);
  expect(layer?.children.map(({ name }) => name)).toEqual(['living on 6', 'corpse on 10', 'living on 8']);
});

test('a player who is teleported while a map loads appears at the new position', () => {
  addMap('next', 60, 60);
  map.enterMap('next', 20, 20);
  map.drawmap(30, 25);
  const told: unknown[] = [];
  EventMgr.addEventListener('LocationLoad', (cell) => told.push(cell));
  runTicks();
  expect(told).toEqual([[30, 25]]);
});

test('the position of the player is reported only when the map has been loaded', () => {
  const told: unknown[] = [];
  EventMgr.addEventListener('LocationLoad', (cell) => told.push(cell));
  addMap('small', 25, 20);
  map.enterMap('small', 7, 9);
  expect(told).toEqual([]);
  runTicks();
  expect(told).toEqual([[7, 9]]);
});
