import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { director } from '../../../src/engine/tree/director';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { Message } from '../../../src/net/message';
import { Movemodule } from '../../../src/play/move-module';
import { frameMgr } from '../../../src/res/animation/frame-mgr';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { setSaveData } from '../../../src/res/loading/save-data';
import { changeMap } from '../../../src/scene/change-map';
import { gameScene } from '../../../src/scene/game-scene';
import { miniMapWin } from '../../../src/scene/maps/mini-map-win';
import { alertPrefab } from '../../../src/ui/alert';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { windowRegistry } from '../../../src/ui/windows';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { AStart } from '../../../src/world/map/a-start';
import { Mapdata } from '../../../src/world/map/map-data';
import { getMapLayerScript } from '../../../src/world/map/map-layer';
import { mapHandlers } from '../../../src/world/net/map-handlers';
import { createItem } from '../items/belongings';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { openGate, sentRequests, useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();

prefabs.add([gameScene, loginSceneProgressBar, alertPrefab]);
windowRegistry.add([miniMapWin]);

const MAP_CELLS = 100;
const NPC_CELL = { x: 30, y: 40 };

/** A map of 100 by 100 cells with a wall in its first row, and a player on it. */
beforeEach(() => {
  setSaveData('g_atlasRule', JSON.stringify({ data: { mmap: { '0-9': 1 } } }));
  clearImageSetCache(true);
  for (const name of ['000000', '000002', '000003']) {
    const sheet = createSheetText({ [name]: '{0,0}' }).replace('{20,10}', '{600,400}');
    files.contents.set(`data/mmap/${name}.plist`, sheet);
    files.contents.set(`data/mmap/${name}.png`, 'picture');
  }
  director.loadScene('GameScene');
  stage.run(6);
  Object.assign(getMapLayerScript() ?? {}, { mapMaxX: MAP_CELLS, mapMaxY: MAP_CELLS });
  const matrix = Array.from({ length: MAP_CELLS }, (_, y) => Array(MAP_CELLS).fill(y === 1 ? 1 : 0));
  AStart.setMapData('town', matrix);
  Object.assign(Mapdata, { cur_id: 'town', cur_name: '青溪镇' });
  const npc = { mapid: 'town', mapx: `${NPC_CELL.x}`, mapy: `${NPC_CELL.y}`, npcname: '药师' };
  Mapdata.setdata([{ ...npc, maplvl: '', maptype: '', mapcolor: '', mapnps: '' }], []);
  const own = director.root.addChild(new Node('own'));
  ObjectRole.own = own.addComponent(ObjectRole);
  Object.assign(ObjectRole.own, { grid: { x: 50, y: 50 }, is_die: false });
  Movemodule.end_point = null;
  openGate();
  sentRequests.length = 0;
});

const receiveMap = (number: number) => {
  mapHandlers[SM.READMINIMAP_OK]?.(new Message(SM.READMINIMAP_OK, 0, number + 1, 0, 0));
  for (let tick = 0; tick < 10; tick++) {
    resourcesMgr.update();
    stage.run(1 / 59);
  }
};
const findNode = (name: string) => {
  const found = director.root.descendant(name);
  if (!found) throw new Error(`no ${name}`);
  return found;
};
const pressButton = (name: string) => findNode(name).getComponent(Button)?.onClick?.();
const takeRequests = () => sentRequests.splice(0).map(({ ident }) => ident);

// ---- the small map

test('the small map goes with the player, and stops at its edges', () => {
  storage.set(
    'g_mapdesc',
    JSON.stringify([
      ['青溪镇', '10', '20', '药铺', '$0011ff', '1'],
      ['别处', '1', '1', '', '', '1'],
      // This name would cover the first one, so it isn't shown.
      ['青溪镇', '12', '21', '镇守', '$0011ff', '1'],
    ]),
  );
  // The small map begins with number 0 and no picture, so an answer with 0 shows none.
  receiveMap(0);
  expect(findNode('root_img').active).toBe(false);
  receiveMap(2);
  const [picture, view] = [findNode('root_img'), findNode('pl_mini')];
  const offsetAt = (x: number, y: number) => {
    EventMgr.raiseEvent('UPDATE_MAIN_MINI_MAP_INFO', [x, y]);
    return [picture.x - view.left, picture.y - view.top];
  };
  const { width, height } = view;
  expect([offsetAt(0, 0), offsetAt(50, 50), offsetAt(99, 99)]).toEqual([
    [0, 0],
    [Math.floor(width / 2 - 300), 200 - Math.floor(height / 2)],
    [width - 600, 400 - height],
  ]);
  const names = picture.children.filter(({ name }) => name === 'descName');
  expect(
    names.map((node) => [node.getComponent(Label)?.text, node.getComponent(Label)?.color, node.x, node.y]),
  ).toEqual([['药铺', '#ff1100', 60, -80]]);
  const isNameShownAt = (x: number, y: number) => {
    offsetAt(x, y);
    return names[0]?.active;
  };
  // The name is whole, then cut by the upper edge and hidden, then whole again.
  expect([isNameShownAt(10, 20), isNameShownAt(10, 30), isNameShownAt(10, 25)]).toEqual([true, false, true]);
});

test('the small map shows the place names of the next map even if it has the same picture', () => {
  const rows = ['青溪镇', '山洞'].map((map) => [map, '10', '20', `${map}的药铺`, '$0011ff', '1']);
  storage.set('g_mapdesc', JSON.stringify(rows));
  const namesOn = (map: string) => {
    Mapdata.cur_name = map;
    receiveMap(2);
    EventMgr.raiseEvent('UPDATE_MAIN_MINI_MAP_INFO', [10, 20]);
    const names = findNode('root_img').children.filter(({ name }) => name === 'descName');
    return names.map((node) => node.getComponent(Label)?.text);
  };
  expect([namesOn('青溪镇'), namesOn('山洞')]).toEqual([['青溪镇的药铺'], ['山洞的药铺']]);
});

test('a small map picture that loads late is not shown on the next map', () => {
  files.delays.set('data/mmap/000002.png', 400);
  receiveMap(2);
  mapHandlers[SM.READMINIMAP_FAIL]?.(new Message(SM.READMINIMAP_FAIL, 0, 0, 0, 0));
  stage.run(1);
  expect(findNode('root_img').active).toBe(false);
});

// ---- the big map

function openBigMap() {
  pressButton('btn_map');
  receiveMap(3);
  sentRequests.length = 0;
}

/** Touches the middle of a cell of the big map with all fingers at once; the topmost strip is row 1. */
function tapCell(x: number, row: number, fingers = [1]) {
  const picture = findNode('img_bj');
  const at = picture.toWorld({
    x: ((x + 0.5) * picture.width) / MAP_CELLS,
    y: ((0.5 - row) * picture.height) / MAP_CELLS,
  });
  for (const finger of fingers) input.down(finger, at.x, at.y);
  for (const finger of fingers) input.up(finger, at.x, at.y);
}

test('the big map opens only once, even if its button is pressed twice', () => {
  openBigMap();
  expect([Config.isOpen, Config.MainScene?.openMiniMap]).toEqual([false, true]);
  pressButton('btn_map');
  receiveMap(3);
  expect(findNode('UIBox').children.filter(({ name }) => name === 'MiniMapWin')).toHaveLength(1);
  EventMgr.raiseEvent('CLOSE_MINIMAP');
  stage.run(0.1);
  expect([Config.isOpen, Config.MainScene?.openMiniMap]).toEqual([true, false]);
});

test('on the big map, a tap walks to the cell and a double tap teleports to it', () => {
  openBigMap();
  tapCell(70, 60, [1, 2]);
  stage.run(0.3);
  expect(Movemodule.end_point).toBeNull();
  // A thumb that rests beside the map changes nothing.
  input.down(3, 10, 10);
  tapCell(70, 60);
  stage.run(0.8);
  expect([findNode('targetPos_txt').getComponent(Label)?.text, takeRequests()]).toEqual(['(70,60)', []]);
  tapCell(20, 10);
  stage.run(0.1);
  tapCell(21, 10);
  stage.run(0.3);
  expect([Movemodule.end_point, takeRequests()]).toEqual([null, ['SAY']]);
  tapCell(5, 1);
  stage.run(0.3);
  expect([Movemodule.end_point, director.find('Canvas/UIBox/alert/content')?.getComponent(Label)?.text]).toEqual([
    null,
    '此地点无法到达！',
  ]);
  input.cancel(3);
});

test('on the big map, the player walks to the chosen NPC, and continues after a random teleport', () => {
  openBigMap();
  pressButton('btn_go');
  expect(Movemodule.end_point).toBeNull();
  findNode('list')
    .getComponent(VirtualList)
    ?.onSelect?.({ node: findNode('list') }, 0);
  pressButton('btn_go');
  const goal = Movemodule.end_point ?? { x: 0, y: 0 };
  expect([Math.max(Math.abs(goal.x - NPC_CELL.x), Math.abs(goal.y - NPC_CELL.y)), Config.g_mapnpc]).toEqual([
    1,
    NPC_CELL,
  ]);

  const stone = createItem({ Name: '随机传送石', StdMode: 2, Shape: 3, DuraMax: 3000 }, { MakeIndex: 9, Dura: 3000 });
  Config.g_BagItemsList[0] = stone;
  pressButton('randomStone');
  pressButton('randomStone');
  expect([takeRequests(), Config.g_suijiStone, Movemodule.end_point]).toEqual([['EAT'], true, null]);
  // The way home uses up the first of two other stones.
  const townStone = (Dura: number) =>
    createItem({ Name: '回城石', StdMode: 2, Shape: 5, DuraMax: 1000 }, { MakeIndex: Dura, Dura });
  const fullStone = townStone(1000);
  Config.g_BagItemsList.splice(1, 2, townStone(100), fullStone);
  pressButton('toCtiyStone');
  expect([takeRequests(), Config.g_BagItemsList.slice(0, 3)]).toEqual([['EAT'], [stone, null, fullStone]]);
  EventMgr.raiseEvent('keepGo');
  expect(Movemodule.end_point).toEqual(NPC_CELL);
});

test('after a change of map, waiting chat lines are still shown, but no items of the old map', () => {
  const drawn: string[] = [];
  for (const queue of ['chat', 'UpdateItems']) frameMgr.putTask(queue, () => drawn.push(queue));
  const map = getMapLayerScript();
  if (map) changeMap(map, 'cave', 10, 10);
  frameMgr.update();
  expect(drawn).toEqual(['chat']);
});
