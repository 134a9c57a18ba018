import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { dropItem } from '../../../src/defs/records/drop-item';
import type { TClientItem } from '../../../src/defs/records/item';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/node';
import { modules, type PathWalk } from '../../../src/scene/modules';
import { OwnPosition } from '../../../src/scene/own-position';
import { moveDotsOn } from '../../../src/scene/path-dots';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { stage, useStage } from '../stage';
import { asked, called, useWorld } from './world-stage';

useStage();
useWorld();

let place: OwnPosition;
const log: string[] = [];

beforeEach(() => {
  ObjectRole.own = new Node('own').add(ObjectRole);
  place = stage.canvas.add(OwnPosition);
  log.length = 0;
  EventMgr.addEventListener('show_log', ([{ txt }]) => log.push(txt));
  modules.itemMgr = {
    ...modules.itemMgr,
    DropItemList: [
      dropItem({ id: 1, x: 5, y: 6, Name: '金创药' }),
      dropItem({ id: 2, x: 5, y: 6, Name: '木剑' }),
      dropItem({ id: 3, x: 5, y: 7, Name: '金创药' }),
    ],
  };
});

function standOn(x: number, y: number) {
  ObjectRole.own?.node.setPosition(48 * x, -32 * y);
  place.updatepos();
}

test.each([
  ['walking, all wanted', false, [1], 2],
  ['walking, wanted only while hunting', false, [3], 0],
  ['hunting, wanted only while walking', true, [1], 0],
  ['hunting, all wanted', true, [3], 2],
])('what lies on the cell is picked up: %s', (_case, isHunting, columns, count) => {
  Config.autohookstate = isHunting;
  called.itemCheck.mockImplementation((_name, column) => columns.includes(column));
  standOn(5, 6);
  expect(asked).toEqual(Array(count).fill({ ident: 'PICKUP', record: 0, param: 5, tag: 6 }));
  expect([...Config.g_cannotPick.keys()]).toEqual(isHunting && count ? [1, 2] : []);
});

test('a full bag is told once for each cell', () => {
  called.itemCheck.mockReturnValue(true);
  Config.g_BagItemsList.fill({} as TClientItem);
  const cells: [number, number][] = [
    [5, 6],
    [5, 6],
    [4, 6],
    [5, 6],
  ];
  const told = cells.map(([x, y]) => {
    standOn(x, y);
    return log.length;
  });
  expect(told).toEqual([1, 1, 1, 2]);
  expect(asked).toEqual([]);
});

test.each([
  ['one cell', [1], [...Array(14).keys()].map((i) => i + 2).concat(16)],
  ['three cells at once', [3], [...Array(12).keys()].map((i) => i + 4).concat(18, 19, 20)],
])('the dotted path moves on with a step of %s', (_case, indices, expected) => {
  const path = Array.from({ length: 40 }, (_, x) => ({ x, y: 0 }));
  const dots: Node[] = [];
  const walk: PathWalk = {
    ...modules.Movemodule,
    end_point: { x: 39, y: 0 },
    move_list: path,
    xunlu_list: dots,
    drawXunluPoint: (x) => dots.push(new Node(`${x}`)),
  };
  for (let cell = 1; cell <= 15; cell++) walk.drawXunluPoint(cell, 0);
  for (const move_index of indices) moveDotsOn(Object.assign(walk, { move_index }));
  expect(dots.map(({ name }) => Number(name))).toEqual(expected);
});
