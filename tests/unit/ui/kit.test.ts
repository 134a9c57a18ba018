import { beforeEach, expect, test, vi } from 'vitest';
import type { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import type { Slider } from '../../../src/engine/controls/slider';
import type { Toggle, ToggleGroup } from '../../../src/engine/controls/toggle';
import type { VirtualList } from '../../../src/engine/controls/virtual-list';
import { screen } from '../../../src/engine/device/screen';
import { Label } from '../../../src/engine/text/label';
import { variants } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { prefab, type RowOf } from '../../../src/engine/tree/prefab';
import {
  check,
  dropDown,
  field,
  GameWindow,
  list,
  openDropDown,
  panel,
  row,
  slider,
  slots,
  tabs,
  text,
  window,
  wordButton,
} from '../../../src/ui/kit/index';
import { PHONE, stage, useStage } from '../stage';

useStage();

class Shop extends GameWindow {
  declare readonly kinds: ToggleGroup;
  declare readonly wares: VirtualList;
  declare readonly wish: EditBox;
  declare readonly count: Slider;
  declare readonly sale: Toggle;
  declare readonly coin: Node;
  declare readonly bag: Node;
  readonly kindChosen = vi.fn();
  readonly coinChosen = vi.fn();
  bought = 0;

  showKind(_tab: Toggle, index: number) {
    this.kindChosen(index);
  }
  draw({ price }: RowOf<typeof ware>, index: number) {
    price.text = `${index}`;
  }
  change() {}
  pay(field: Node) {
    openDropDown(field, ['金币', '元宝'], this.coinChosen);
  }
  buy() {
    this.bought += 1;
  }
}

const spec = { title: '商店', size: [400, 400] } as const;
const ware = row('ware', [300, 40], [text('price', 0, 0, {}, { bind: 'price' })]);

const shop = prefab(
  'Shop',
  window('Shop', spec, [
    tabs('kinds', ['药品', '武器'], [-100, 140], 'showKind'),
    list('wares', [0, 40], [320, 130], ware, 'draw', { onSelect: 'change' }),
    field('wish', [-100, -60], 160, '名称', { maxLength: 5 }, { onEnter: 'buy' }),
    slider('count', [0, -100], 160, 'change'),
    check('sale', '特价', [60, -60], 'change'),
    dropDown('coin', '金币', [-100, -140], 120, 'pay'),
    slots('bag', 2, 1, [40, -140]),
    wordButton('btn_buy', '购买', [140, -140], 'buy'),
  ]),
  Shop,
);

// A misspelt method name in any part doesn't compile, and throws when the window is built.
test.each([
  // @ts-expect-error
  ['button', prefab('', window('W', spec, [wordButton('b', '', [0, 0], 'bye')]), Shop)],
  // @ts-expect-error
  ['button in a panel', prefab('', window('W', spec, [panel('p', [0, 0], [9, 9], [wordButton('b', '', [0, 0], 'bye')])]), Shop)], // biome-ignore format: one line for one mistake
  // @ts-expect-error
  ['tabs', prefab('', window('W', spec, [tabs('kinds', [], [0, 0], 'showKin')]), Shop)],
  // @ts-expect-error
  ['list', prefab('', window('W', spec, [list('wares', [0, 0], [9, 9], ware, 'drow')]), Shop)],
  // @ts-expect-error
  ['selection in a list', prefab('', window('W', spec, [list('wares', [0, 0], [9, 9], ware, 'draw', { onSelect: 'pik' })]), Shop)], // biome-ignore format: one line for one mistake
  // @ts-expect-error
  ['field', prefab('', window('W', spec, [field('wish', [0, 0], 9, '', {}, { onEnter: 'bye' })]), Shop)],
  // @ts-expect-error
  ['slider', prefab('', window('W', spec, [slider('count', [0, 0], 9, 'chnge')]), Shop)],
  // @ts-expect-error
  ['checkbox', prefab('', window('W', spec, [check('sale', '', [0, 0], 'chnge')]), Shop)],
  // @ts-expect-error
  ['drop-down', prefab('', window('W', spec, [dropDown('coin', '', [0, 0], 9, 'pai')]), Shop)],
  // @ts-expect-error
  ['close button', prefab('', window('W', { ...spec, onClose: 'shut' }, []), Shop)],
  // @ts-expect-error
  ['alternate set', prefab('', window('W', spec, [], { alternate: { onClick: 'bye' } }), Shop)],
])('a window with a misspelt method name cannot be built: %s', (_part, made) => {
  variants.add('alternate');
  try {
    expect(() => made.make()).toThrow('has no method');
  } finally {
    variants.delete('alternate');
  }
});

let node: Node;
let win: Shop;
beforeEach(() => {
  const box = stage.canvas.addChild(new Node('UIBox'));
  box.setSize(1136, 600);
  node = box.addChild(shop.make());
  win = node.need(Shop);
  stage.run(0.1);
});
const place = (path: string) => node.find(path)?.toWorld() ?? { x: 0, y: 0 };
const tap = (path: string) => {
  const { x, y } = place(path);
  input.down(1, x, y);
  input.up(1, x, y);
};

test('tabs and drop-down fields report what the player has chosen', () => {
  tap('kinds/1');
  expect(win.kindChosen.mock.calls).toEqual([[1]]);
  const coin = () => node.find('coin/word')?.get(Label)?.text;
  tap('coin');
  tap('coin');
  expect(node.child('ComBoBox')).toBeNull();
  stage.run(0.1);
  tap('coin');
  stage.run(0.1);
  const { x, y } = place('coin');
  input.down(1, x, y - 17 - 25.2 * 1.5);
  input.up(1, x, y - 17 - 25.2 * 1.5);
  expect([win.coinChosen.mock.calls, coin(), node.child('ComBoBox')]).toEqual([[['元宝', 1]], '元宝', null]);
  // The first row hangs so close below the field that both taps make a double tap.
  stage.run(1);
  for (const below of [15, 22]) {
    input.down(1, x, y - below);
    input.up(1, x, y - below);
    stage.run(0.1);
  }
  expect(coin()).toBe('金币');
});

test.each([
  ['the frame moves the window', 'title', 9, [30, 10]],
  ['a list that scrolls does not move the window', 'wares', 9, [0, 0]],
  ['a list too short to scroll moves the window', 'wares', 1, [30, 10]],
  ['a button does not move the window', 'btn_buy', 9, [0, 0]],
  ['a text field does not move the window', 'wish', 9, [0, 0]],
])('a drag on %s', (_part, path, rows, moved) => {
  win.wares.numItems = rows;
  const { x, y } = place(path);
  input.down(1, x, y);
  input.move(1, x + 3, y + 1);
  input.move(1, x + 30, y + 10);
  input.up(1, x + 30, y + 10);
  expect([node.x, node.y]).toEqual(moved);
});

test.each([
  ['dragging the window by a row does not choose the row', 60, 0, 1],
  ['a tap that slips slightly chooses a row', 5, 1, 1],
  ['a tap that slips slightly on a phone chooses a row', 14, 1, PHONE],
])('%s', (_case, way, times, scale) => {
  screen.scale = scale;
  const chosen = vi.fn();
  win.wares.selected = chosen;
  win.wares.numItems = 1;
  const { x, y } = win.wares.rowOf(0)?.toWorld() ?? { x: 0, y: 0 };
  input.down(1, x, y);
  input.move(1, x + way, y);
  input.up(1, x + way, y);
  expect([node.x, chosen.mock.calls.length]).toEqual([way, times]);
});

test('a drag that begins on a button does not move the window if the button disappears', () => {
  const { x, y } = place('btn_buy');
  input.down(1, x, y);
  win.node.child('btn_buy')?.destroy();
  stage.run(0.1);
  input.move(1, x + 30, y + 10);
  expect([win.node.x, win.node.y]).toEqual([0, 0]);
});

test('a touch that slides off a button presses it only if it comes back', () => {
  const results = [[100], [100, 0]].map((way) => {
    for (const path of ['btn_buy', 'wish']) {
      const { x, y } = place(path);
      input.down(1, x, y);
      for (const aside of way) input.move(1, x, y + aside);
      input.up(1, x, y + (way.at(-1) ?? 0));
    }
    return [win.bought, win.wish.isFocused];
  });
  expect(results).toEqual([
    [0, false],
    [1, true],
  ]);
});
