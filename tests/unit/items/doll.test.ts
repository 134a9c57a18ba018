import { beforeEach, describe, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, SHOW_SCREEN_TYPE, U_Type } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import type { ItemSlot } from '../../../src/defs/records/item';
import { input } from '../../../src/engine/controls/input';
import { Node } from '../../../src/engine/tree/node';
import { equipDoll, fashionDoll } from '../../../src/items/doll/dolls';
import type { DollOwner } from '../../../src/items/doll/worn-items';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { start } from '../../../src/res/index';
import { setSaveData } from '../../../src/res/loading/save-data';
import { WindowTouchMove } from '../../../src/ui/kit/window-touch-move';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage } from '../stage';
import { createItem, recordEvents, sentRequests, useBelongings } from './belongings';

useBelongings();
useFakeFiles();

const worn = (things: Record<number, ItemSlot>) => Object.assign(Array<ItemSlot>(53).fill(null), things) as ItemSlot[];

function showDoll(prefab: typeof equipDoll | typeof fashionDoll, list: ItemSlot[], owner?: DollOwner) {
  if (owner === CardSource.HUMWIN) Config.g_UserItemList = list;
  const doll = stage.canvas.addChild(prefab.instantiate()).ensureComponent(prefab.ComponentType);
  doll.initEquipData(list, owner);
  stage.run(0.1);
  return doll;
}
const { DRESS, WEAPON, NECKLACE, HELMET, FASHIONDRESS, FASHIONNECKLACE } = U_Type;

const middleOf = (node: Node | null) =>
  node?.toWorld({ x: (node.left + node.right) / 2, y: (node.top + node.bottom) / 2 }) ?? { x: 0, y: 0 };
const tap = (node: Node | null, times = 1) => {
  const { x, y } = middleOf(node);
  for (let i = 0; i < times && node; i++) {
    input.down(1, x, y);
    input.up(1, x, y);
  }
};
const requests = () => sentRequests.map(({ ident, record, param }) => [ident, record, param]);

describe('taps on the doll', () => {
  const { HUMWIN, HEROEQUIP, LOOKHUMWIN } = CardSource;
  const [ring, sword] = [createItem(), createItem()];
  const off = (ident: number, { MakeIndex }: { MakeIndex: number }, slot: number) => [[ident, MakeIndex, slot]];

  test.each([
    ["one tap on the player's own sword opens its card", HUMWIN, 'figure/1', 1, HUMWIN, []],
    ["two taps on the player's own sword take it off", HUMWIN, 'figure/1', 2, null, off(CM.TAKEOFFITEM, sword, WEAPON)],
    ["three taps on the player's own sword do nothing", HUMWIN, 'figure/1', 3, null, []],
    [
      "two taps on the player's own necklace take it off",
      HUMWIN,
      'cells/3',
      2,
      null,
      off(CM.TAKEOFFITEM, ring, NECKLACE),
    ],
    ["one tap on the hero's sword opens its card", HEROEQUIP, 'figure/1', 1, HEROEQUIP, []],
    [
      "two taps on the hero's sword take it off",
      HEROEQUIP,
      'figure/1',
      2,
      null,
      off(CM.HEROTAKEOFFITEM, sword, WEAPON),
    ],
    ["two taps on the hero's necklace do nothing", HEROEQUIP, 'cells/3', 2, null, []],
    ["two taps on another player's sword only open its card", LOOKHUMWIN, 'figure/1', 2, LOOKHUMWIN, []],
    ["two taps on another player's necklace do nothing", LOOKHUMWIN, 'cells/3', 2, null, []],
    ["one tap on another player's necklace opens its card", LOOKHUMWIN, 'cells/3', 1, LOOKHUMWIN, []],
    ['a tap on a sword in the rankings does nothing', undefined, 'figure/1', 1, null, []],
  ] as const)('%s', (_case, owner, path, times, from, sent) => {
    const doll = showDoll(equipDoll, worn({ [WEAPON]: sword, [NECKLACE]: ring }), owner);
    const heard = recordEvents('OPEN_NEW_ITEM_INFO');
    tap(doll.node.find(path), times);
    stage.run(0.3);
    expect(heard.length > 0).toBe(from !== null);
    if (from) expect(Config.g_OpenIdx).toBe(from);
    expect(requests()).toEqual(sent);
  });

  test.each(['figure/1', 'cells/3'])("a touch that slides off another player's worn item does nothing: %s", (path) => {
    const window = stage.canvas.addChild(new Node('HumWin'));
    window.setSize(400, 400);
    window.addComponent(WindowTouchMove);
    Config.g_UserItemList = worn({ [WEAPON]: createItem(), [NECKLACE]: createItem() });
    const doll = showDoll(equipDoll, worn({ [WEAPON]: sword, [NECKLACE]: ring }), LOOKHUMWIN);
    window.addChild(doll.node);
    stage.run(0.1);
    const heard = recordEvents('OPEN_NEW_ITEM_INFO', 'dragItemHandle');
    const { x, y } = middleOf(doll.node.find(path));
    input.down(1, x, y);
    input.move(1, x, y + 250);
    input.up(1, x, y + 250);
    stage.run(0.3);
    expect([heard, requests(), window.y]).toEqual([[], [], 0]);
  });

  test.each(['figure/1', 'cells/3'])(
    'two slow taps that a busy page handles at once do not take an item off: %s',
    (path) => {
      const doll = showDoll(equipDoll, worn({ [WEAPON]: sword, [NECKLACE]: ring }), HUMWIN);
      const { x, y } = middleOf(doll.node.find(path));
      for (const ago of [300, 0]) {
        input.down(1, x, y);
        input.up(1, x, y, undefined, stage.clock.monotonic() - ago);
      }
      stage.run(0.3);
      expect(requests()).toEqual([]);
    },
  );

  test('two quick taps on different worn items take off the first one', () => {
    const doll = showDoll(equipDoll, worn({ [WEAPON]: sword, [DRESS]: createItem({ StdMode: 10 }) }), HUMWIN);
    tap(doll.node.find('figure/1'));
    tap(doll.node.find('figure/0'));
    stage.run(0.3);
    expect(requests()).toEqual(off(CM.TAKEOFFITEM, sword, WEAPON));
  });

  test('a double tap does nothing if its window closes right after it', () => {
    const doll = showDoll(equipDoll, worn({ [WEAPON]: sword }), HUMWIN);
    tap(doll.node.find('figure/1'), 2);
    doll.node.destroy();
    stage.run(0.3);
    expect(sentRequests).toEqual([]);
  });

  test.each([
    [HUMWIN, 'figure/1', SHOW_SCREEN_TYPE.HUM],
    [HUMWIN, 'cells/3', SHOW_SCREEN_TYPE.HUM],
    [HEROEQUIP, 'cells/3', SHOW_SCREEN_TYPE.HERO],
    [LOOKHUMWIN, 'cells/3', null],
  ])(
    "a tap on an empty slot opens the picker, except on another player's doll: context %i, %s",
    (owner, path, mode) => {
      const opened: unknown[] = [];
      const picker = { SearchItems: (slot: number, wish: number) => opened.push([slot, wish, Config.g_SelectIndex]) };
      Config.MainScene = { open: () => ({ getComponent: () => picker }), isOpen: () => false } as never;
      const doll = showDoll(equipDoll, worn({}), owner);
      tap(doll.node.find(path));
      stage.run(0.3);
      const slot = Number(path.split('/')[1]);
      expect(opened).toEqual(mode === null ? [] : [[slot, mode, slot]]);
    },
  );
});

describe('pictures of the doll', () => {
  beforeEach(() => {
    start();
    setSaveData('g_atlasRule', JSON.stringify({ data: { stateitem: { '0-99': 100 } } }));
    clearImageSetCache(true);
    files.contents.set('data/stateitem/000000.plist', createSheetText({ '000007': '{3,5}' }));
    files.contents.set('data/stateitem/000000.png', 'picture');
  });

  test.each([
    [undefined, [-17, -57]],
    [1, [-22, -45]],
  ])('the weapon lies in the hand, game type %s', (type, place) => {
    Config.g_GameType = type;
    const doll = showDoll(equipDoll, worn({ [WEAPON]: createItem({ Looks: 7 }) }));
    const picture = doll.node.find('figure/1/weaponSprite');
    expect([picture?.x, picture?.y]).toEqual(place);
    Config.g_GameType = undefined;
  });

  test('a fashion dress replaces the body, and empty fashion cells are hidden', () => {
    const doll = showDoll(fashionDoll, worn({ [FASHIONDRESS]: createItem() }), CardSource.HUMWIN);
    const seen = () => [doll.hum_img.active, doll.node.find(`cells/${FASHIONNECKLACE}`)?.active];
    expect(seen()).toEqual([false, false]);
    doll.initEquipData(worn({ [FASHIONNECKLACE]: createItem() }), CardSource.HUMWIN);
    expect(seen()).toEqual([true, true]);
  });

  test.each([
    [false, CardSource.HUMWIN, [true, false]],
    [true, CardSource.HUMWIN, [false, true]],
    [false, CardSource.HEROEQUIP, [false, true]],
  ])('a helmet is drawn on the head or lies in a cell: bare head %s, context %i', (isBare, owner, expected) => {
    Config.ItemHeard = isBare;
    const doll = showDoll(equipDoll, worn({ [HELMET]: createItem() }), owner);
    expect(['figure/4', 'cells/4'].map((path) => doll.node.find(path)?.active)).toEqual(expected);
  });

  test('a worn-out weapon shows a warning until it is repaired or taken off', () => {
    const sword = createItem({}, { Dura: 2999 });
    const doll = showDoll(equipDoll, worn({ [WEAPON]: sword }), CardSource.HUMWIN);
    const signs = () => {
      doll.showDuraHum();
      return Animationmodule.ani_list.filter(({ name }) => name.startsWith('equip')).map(({ clipName }) => clipName);
    };
    expect(signs()).toEqual(['equip-1-8']);
    sword.Dura = 0;
    expect(signs()).toEqual(['equip-1-8']);
    sword.Dura = 3000;
    expect(signs()).toEqual([]);
    sword.Dura = 0;
    expect(signs()).toEqual(['equip-11-18']);
    doll.initEquipData(worn({}), CardSource.HUMWIN);
    expect(signs()).toEqual([]);
  });
});
