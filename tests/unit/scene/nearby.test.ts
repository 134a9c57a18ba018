import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import type { TDropItem } from '../../../src/defs/records/drop-item';
import { ProgressBar } from '../../../src/engine/controls/progress-bar';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { storage } from '../../../src/engine/device/storage';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { Movemodule } from '../../../src/play/move-module';
import { readMonsterKinds } from '../../../src/scene/target-box/monster-classes';
import { nearbyActors, nearbyItems } from '../../../src/scene/target-box/nearby';
import { nearbyPanel } from '../../../src/scene/target-box/nearby-panel';
import { targetBox } from '../../../src/scene/target-box/target-box';
import { mapItems } from '../../../src/world/ground/map-items';
import { stage } from '../stage';
import { createOwnActor, runFrames, showActor, useWorld } from '../world/living';
import { tap } from './touches';

useWorld();
beforeEach(() => mapItems.ClearItem());

const dropItem = (id: number, x: number, y: number, Name = `item ${id}`) =>
  mapItems.AddItemToMap({ id, x, y, Name, Color: 255 } as TDropItem);

function openPanel(window: Node) {
  stage.canvas.addChild(window);
  stage.run(0.05);
  return window;
}

const listOf = (window: Node, name: string) => {
  const list = window.descendant(name)?.getComponent(VirtualList);
  if (!list) throw new Error(`no list ${name}`);
  return list;
};

test('the nearby lists contain living actors up to 7 cells away and items less than 3 cells away', () => {
  expect([nearbyActors(), nearbyItems()]).toEqual([null, null]);
  createOwnActor(20, 20);
  const person = { hum: { btJob: 2 } };
  showActor({ id: 11, x: 27, y: 20 });
  showActor({ id: 12, x: 25, y: 25 });
  showActor({ id: 13, x: 21, y: 21, name: '云中鹤', ...person });
  showActor({ id: 14, x: 21, y: 22, name: '', ...person });
  showActor({ id: 15, x: 22, y: 20 }).is_die = true;
  showActor({ id: 16, x: 22, y: 22 }).m_Abil = { HP: 1, MaxHP: 300 };
  expect(nearbyActors()).toEqual({
    players: [{ key: '云中鹤', value: 13, hpRate: 1, job: 2 }],
    monsters: [
      { key: '稻草人', value: 11, hpRate: 1 },
      { key: '稻草人', value: 16, hpRate: 1 },
    ],
  });
  dropItem(1, 22, 22);
  dropItem(2, 23, 20);
  dropItem(3, 20, 20, '');
  expect(nearbyItems()?.map(({ value }) => value)).toEqual([{ x: 22, y: 22 }]);
});

test('a tap on an actor in the target box locks it as the target, and a second tap releases it', () => {
  createOwnActor(20, 20);
  showActor({ id: 11, x: 21, y: 20 });
  showActor({ id: 12, x: 22, y: 20 }).m_Abil = { HP: 50, MaxHP: 100 };
  const window = openPanel(targetBox.prefab.instantiate());
  const list = listOf(window, 'target_list');
  expect(list.numItems).toBe(0);
  tap(window.descendant('btn_monster'));
  const rows = () => [0, 1].map((index) => list.rowNode(index));
  // The first monster's health isn't known yet, so its bar is full.
  expect(rows().map((row) => row?.descendant('kd')?.getComponent(ProgressBar)?.progress)).toEqual([1, 0.5]);
  const taps = [1, 1, 1, 0].map((index) => {
    tap(rows()[index]);
    return [Config.lockingID, ...rows().map((row) => row?.child('sp_bg')?.active)];
  });
  expect(taps).toEqual([
    [12, false, true],
    [0, false, false],
    [12, false, true],
    [11, true, false],
  ]);
});

test('the target box drops a dead monster, and shows the players when it is opened again', () => {
  createOwnActor(20, 20);
  const dying = showActor({ id: 11, x: 21, y: 20 });
  showActor({ id: 12, x: 22, y: 20 });
  showActor({ id: 13, x: 22, y: 21, name: '云中鹤', hum: { btJob: 0 } });
  const window = openPanel(targetBox.prefab.instantiate());
  const list = listOf(window, 'target_list');
  tap(window.descendant('btn_monster'));
  dying.m_Abil = { HP: 0, MaxHP: 100 };
  stage.run(0.6);
  expect(list.rowNode(0)?.opacity).toBeLessThan(255);
  dying.is_die = true;
  stage.run(0.5);
  expect(list.numItems).toBe(1);
  window.active = false;
  window.active = true;
  expect(list.rowNode(0)?.descendant('lab_name')?.getComponent(Label)?.text).toBe('云中鹤');
});

test('a tap in the nearby panel locks an actor as the target or walks to an item', () => {
  const own = createOwnActor(20, 20);
  runFrames();
  showActor({ id: 11, x: 21, y: 20 });
  const panel = openPanel(nearbyPanel.instantiate());
  const [items, monsters] = [listOf(panel, 'box1'), listOf(panel, 'box2')];
  tap(monsters.rowNode(0));
  expect(Config.lockingID).toBe(11);
  showActor({ id: 13, x: 19, y: 20, name: '云中鹤', hum: {} });
  stage.run(1);
  for (const name of ['btn_change', 'btn_hum']) tap(panel.descendant(name));
  tap(listOf(panel, 'box0').rowNode(0));
  expect(Config.lockingID).toBe(13);
  tap(panel.descendant('btn_change'));
  tap(panel.descendant('btn_item'));
  dropItem(1, 22, 20);
  showActor({ id: 12, x: 21, y: 21 });
  expect(items.numItems).toBe(0);
  stage.run(1);
  expect([items.numItems, monsters.numItems]).toEqual([1, 1]);
  own.action_over = true;
  tap(items.rowNode(0));
  expect(Movemodule.move_list.at(-1)).toEqual({ x: 22, y: 20 });
});

test.each([
  ['damaged data gives none', '{', []],
  ['invalid entries are skipped', '{"monsterList":[null,{"name":5,"type":1},{"name":"x","type":9}]}', []],
  [
    'the first entry for a name counts',
    '{"monsterList":[{"name":"山狼","type":"2"},{"name":"山狼","type":3}]}',
    [['山狼', 2]],
  ],
])('monster classes are read from the storage: %s', (_case, text, classes) => {
  storage.set('monster_class', text);
  expect([...readMonsterKinds()]).toEqual(classes);
});
