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
  choose,
  dropDown,
  field,
  GameWindow,
  list,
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
    choose(field, ['金币', '元宝'], this.coinChosen);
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
  ['list, chosen', prefab('', window('W', spec, [list('wares', [0, 0], [9, 9], ware, 'draw', { onSelect: 'pik' })]), Shop)], // biome-ignore format: one line for one mistake
  // @ts-expect-error
  ['field', prefab('', window('W', spec, [field('wish', [0, 0], 9, '', {}, { onEnter: 'bye' })]), Shop)],
  // @ts-expect-error
  ['slider', prefab('', window('W', spec, [slider('count', [0, 0], 9, 'chnge')]), Shop)],
  // @ts-expect-error
  ['check', prefab('', window('W', spec, [check('sale', '', [0, 0], 'chnge')]), Shop)],
  // @ts-expect-error
  ['drop-down', prefab('', window('W', spec, [dropDown('coin', '', [0, 0], 9, 'pai')]), Shop)],
  // @ts-expect-error
  ['close button', prefab('', window('W', { ...spec, onClose: 'shut' }, []), Shop)],
  // @ts-expect-error
  ['alternate look', prefab('', window('W', spec, [], { alternate: { onClick: 'bye' } }), Shop)],
])('a method that is missing: %s', (_part, made) => {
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

test('a tab tells its index; a picked text stands in the drop-down field, which a second press closes', () => {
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
  ['its frame', 'title', 9, [30, 10]],
  ['a list that scrolls', 'wares', 9, [0, 0]],
  ['a list that has no need to scroll', 'wares', 1, [30, 10]],
  ['a button', 'btn_buy', 9, [0, 0]],
  ['a text field', 'wish', 9, [0, 0]],
])('a drag on %s moves the window', (_part, path, rows, moved) => {
  win.wares.numItems = rows;
  const { x, y } = place(path);
  input.down(1, x, y);
  input.move(1, x + 3, y + 1);
  input.move(1, x + 30, y + 10);
  input.up(1, x + 30, y + 10);
  expect([node.x, node.y]).toEqual(moved);
});

test.each([
  ['drags the window by a row has not chosen it', 60, 0, 1],
  ['holds a row with a trembling hand has', 5, 1, 1],
  ['slips a little on a phone has too', 14, 1, PHONE],
])('who %s', (_case, way, times, scale) => {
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

test('a finger that rests on a button while that is made anew does not move the window', () => {
  const { x, y } = place('btn_buy');
  input.down(1, x, y);
  win.node.child('btn_buy')?.destroy();
  stage.run(0.1);
  input.move(1, x + 30, y + 10);
  expect([win.node.x, win.node.y]).toEqual([0, 0]);
});

test('who slides off a button has not pressed it, who comes back has; likewise a text field', () => {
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
