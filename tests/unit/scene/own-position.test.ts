import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { createDropItem } from '../../../src/defs/records/drop-item';
import type { TClientItem } from '../../../src/defs/records/item';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { Movemodule } from '../../../src/play/move-module';
import { setSaveData } from '../../../src/res/loading/save-data';
import { OwnPosition } from '../../../src/scene/own-position';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { setItemlist } from '../../../src/world/ground/item-filter';
import { mapItems } from '../../../src/world/ground/map-items';
import { addMapLayers } from '../../../src/world/map/map-layers';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { sentRequests, useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();

let ownPosition: OwnPosition;
const loggedLines: string[] = [];

beforeEach(() => {
  ObjectRole.own = new Node('own').addComponent(ObjectRole);
  ownPosition = stage.canvas.addComponent(OwnPosition);
  loggedLines.length = 0;
  EventMgr.addEventListener('show_log', ([{ txt }]) => loggedLines.push(txt));
  mapItems.ClearItem();
  mapItems.AddItemToMap(createDropItem({ id: 1, x: 5, y: 6, Name: '小红药' }));
  mapItems.AddItemToMap(createDropItem({ id: 2, x: 5, y: 6, Name: '木剑' }));
  mapItems.AddItemToMap(createDropItem({ id: 3, x: 5, y: 7, Name: '小红药' }));
});

/** Sets the player's filter, the same for all items on the ground. */
function setItemFilter(flags: { ispickup?: boolean; prompt?: boolean }) {
  const names = ['小红药', '木剑'];
  setSaveData('AllItemList', JSON.stringify(names.map((itemname) => ({ itemname, ...flags }))));
  setItemlist();
}

function moveOwnActorTo(x: number, y: number) {
  ObjectRole.own?.node.setPosition(48 * x, -32 * y);
  ownPosition.updatepos();
}

test.each([
  ['picked up while walking if the filter allows it', false, { ispickup: true }, 2],
  ['not picked up while walking if the filter allows it only in automatic fighting', false, { prompt: true }, 0],
  ['not picked up in automatic fighting if the filter allows it only while walking', true, { ispickup: true }, 0],
  ['picked up in automatic fighting if the filter allows it', true, { prompt: true }, 2],
])("items on the player's cell are %s", (_case, isHunting, flags, count) => {
  Config.autohookstate = isHunting;
  setItemFilter(flags);
  moveOwnActorTo(5, 6);
  expect(sentRequests).toEqual(
    Array(count).fill({ ident: 'PICKUP', record: 0, param: 5, tag: 6, series: 0, text: '' }),
  );
  expect([...Config.g_cannotPick.keys()]).toEqual(isHunting && count ? [1, 2] : []);
});

test('a full bag is reported once each time the player steps on a cell with items', () => {
  setItemFilter({ ispickup: true });
  Config.g_BagItemsList.fill({} as TClientItem);
  const cells: [number, number][] = [
    [5, 6],
    [5, 6],
    [4, 6],
    [5, 6],
  ];
  const told = cells.map(([x, y]) => {
    moveOwnActorTo(x, y);
    return loggedLines.length;
  });
  expect(told).toEqual([1, 1, 1, 2]);
  expect(sentRequests).toEqual([]);
});

test.each([
  ['one cell', [1], [...Array(14).keys()].map((i) => i + 2).concat(16)],
  ['three cells at once', [3], [...Array(12).keys()].map((i) => i + 4).concat(18, 19, 20)],
])('the dotted path ahead of the player moves on after a step of %s', (_case, indices, expected) => {
  const path = Array.from({ length: 40 }, (_, x) => ({ x, y: 0 }));
  const map = stage.canvas.addChild(new Node('MapLayer'));
  Config.CurScene = { node: stage.canvas, maplayer: map };
  addMapLayers(map);
  Object.assign(Movemodule, { end_point: { x: 39, y: 0 }, move_list: path, last_move_index: 0 });
  for (let cell = 1; cell <= 15; cell++) Movemodule.drawXunluPoint(cell, 0);
  for (const index of indices) {
    Movemodule.move_index = index;
    Movemodule.updateTrail();
  }
  expect(Movemodule.xunlu_list.splice(0).map(({ x }) => x / 48)).toEqual(expected);
});
