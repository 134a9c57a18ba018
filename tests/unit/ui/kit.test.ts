import { beforeEach, expect, test, vi } from 'vitest';
import type { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import type { Slider } from '../../../src/engine/controls/slider';
import type { Toggle, ToggleGroup } from '../../../src/engine/controls/toggle';
import type { VirtualList } from '../../../src/engine/controls/virtual-list';
import { screen } from '../../../src/engine/device/screen';
import { Label } from '../../../src/engine/text/label';
import { activeVariants } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { prefab, type RowOf } from '../../../src/engine/tree/prefab';
import {
  checkbox,
  dropDown,
  GameWindow,
  list,
  listRow,
  openDropDown,
  panel,
  slider,
  slotGrid,
  tabs,
  text,
  textButton,
  textField,
  windowFrame,
} from '../../../src/ui/kit/index';
import { PHONE_SCALE, stage, useStage } from '../stage';

useStage();

class Shop extends GameWindow {
  declare readonly kinds: ToggleGroup;
  declare readonly wares: VirtualList;
  declare readonly wish: EditBox;
  declare readonly count: Slider;
  declare readonly sale: Toggle;
  declare readonly coin: Node;
  declare readonly bag: Node;
  readonly onKindChosen = vi.fn();
  readonly onCoinChosen = vi.fn();
  bought = 0;

  showKind(_tab: Toggle, index: number) {
    this.onKindChosen(index);
  }
  draw({ price }: RowOf<typeof wareRow>, index: number) {
    price.text = `${index}`;
  }
  change() {}
  pay(field: Node) {
    openDropDown(field, ['金币', '元宝'], this.onCoinChosen);
  }
  buy() {
    this.bought += 1;
  }
}

const windowSpec = { title: '商店', size: [400, 400] } as const;
const wareRow = listRow('ware', [300, 40], [text('price', 0, 0, {}, { bind: 'price' })]);

const shop = prefab(
  'Shop',
  windowFrame('Shop', windowSpec, [
    tabs('kinds', ['药品', '武器'], [-100, 140], 'showKind'),
    list('wares', [0, 40], [320, 130], wareRow, 'draw', { onSelect: 'change' }),
    textField('wish', [-100, -60], 160, '名称', { maxLength: 5 }, { onEnter: 'buy' }),
    slider('count', [0, -100], 160, 'change'),
    checkbox('sale', '特价', [60, -60], 'change'),
    dropDown('coin', '金币', [-100, -140], 120, 'pay'),
    slotGrid('bag', 2, 1, [40, -140]),
    textButton('btn_buy', '购买', [140, -140], 'buy'),
  ]),
  Shop,
);

// A misspelt method name in any part doesn't compile, and throws when the window is built.
test.each([
  // @ts-expect-error
  ['button', prefab('', windowFrame('W', windowSpec, [textButton('b', '', [0, 0], 'bye')]), Shop)],
  // @ts-expect-error
  ['button in a panel', prefab('', windowFrame('W', windowSpec, [panel('p', [0, 0], [9, 9], [textButton('b', '', [0, 0], 'bye')])]), Shop)], // biome-ignore format: one line for one mistake
  // @ts-expect-error
  ['tabs', prefab('', windowFrame('W', windowSpec, [tabs('kinds', [], [0, 0], 'showKin')]), Shop)],
  // @ts-expect-error
  ['list', prefab('', windowFrame('W', windowSpec, [list('wares', [0, 0], [9, 9], wareRow, 'drow')]), Shop)],
  // @ts-expect-error
  ['selection in a list', prefab('', windowFrame('W', windowSpec, [list('wares', [0, 0], [9, 9], wareRow, 'draw', { onSelect: 'pik' })]), Shop)], // biome-ignore format: one line for one mistake
  // @ts-expect-error
  ['field', prefab('', windowFrame('W', windowSpec, [textField('wish', [0, 0], 9, '', {}, { onEnter: 'bye' })]), Shop)],
  // @ts-expect-error
  ['slider', prefab('', windowFrame('W', windowSpec, [slider('count', [0, 0], 9, 'chnge')]), Shop)],
  // @ts-expect-error
  ['checkbox', prefab('', windowFrame('W', windowSpec, [checkbox('sale', '', [0, 0], 'chnge')]), Shop)],
  // @ts-expect-error
  ['drop-down', prefab('', windowFrame('W', windowSpec, [dropDown('coin', '', [0, 0], 9, 'pai')]), Shop)],
  // @ts-expect-error
  ['close button', prefab('', windowFrame('W', { ...windowSpec, onClose: 'shut' }, []), Shop)],
  // @ts-expect-error
  ['alternate set', prefab('', windowFrame('W', windowSpec, [], { alternate: { onClick: 'bye' } }), Shop)],
])('a window with a misspelt method name cannot be built: %s', (_part, made) => {
  activeVariants.add('alternate');
  try {
    expect(() => made.instantiate()).toThrow('has no method');
  } finally {
    activeVariants.delete('alternate');
  }
});

let node: Node;
let win: Shop;
beforeEach(() => {
  const box = stage.canvas.addChild(new Node('UIBox'));
  box.setSize(1136, 600);
  node = box.addChild(shop.instantiate());
  win = node.ensureComponent(Shop);
  stage.run(0.1);
});
const positionOf = (path: string) => node.find(path)?.toWorld() ?? { x: 0, y: 0 };
const tapPart = (path: string) => {
  const { x, y } = positionOf(path);
  input.down(1, x, y);
  input.up(1, x, y);
};

test('tabs and drop-down fields report what the player has chosen', () => {
  tapPart('kinds/1');
  expect(win.onKindChosen.mock.calls).toEqual([[1]]);
  const coin = () => node.find('coin/word')?.getComponent(Label)?.text;
  tapPart('coin');
  tapPart('coin');
  expect(node.child('ComBoBox')).toBeNull();
  stage.run(0.1);
  tapPart('coin');
  stage.run(0.1);
  const { x, y } = positionOf('coin');
  input.down(1, x, y - 17 - 25.2 * 1.5);
  input.up(1, x, y - 17 - 25.2 * 1.5);
  expect([win.onCoinChosen.mock.calls, coin(), node.child('ComBoBox')]).toEqual([[['元宝', 1]], '元宝', null]);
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
  const { x, y } = positionOf(path);
  input.down(1, x, y);
  input.move(1, x + 3, y + 1);
  input.move(1, x + 30, y + 10);
  input.up(1, x + 30, y + 10);
  expect([node.x, node.y]).toEqual(moved);
});

test.each([
  ['dragging the window by a row does not choose the row', 60, 0, 1],
  ['a tap that slips slightly chooses a row', 5, 1, 1],
  ['a tap that slips slightly on a phone chooses a row', 14, 1, PHONE_SCALE],
])('%s', (_case, way, times, scale) => {
  screen.scale = scale;
  const chosen = vi.fn();
  win.wares.onSelect = chosen;
  win.wares.numItems = 1;
  const { x, y } = win.wares.rowNode(0)?.toWorld() ?? { x: 0, y: 0 };
  input.down(1, x, y);
  input.move(1, x + way, y);
  input.up(1, x + way, y);
  expect([node.x, chosen.mock.calls.length]).toEqual([way, times]);
});

test.each([
  ['a thumb beside the window does not stop a drag, even if the window reaches it', -400, false, -300],
  ['a thumb under a window that has opened over it does not stop a drag', 10, true, -300],
  ['a second finger on the window stops a drag', 10, false, 0],
])('%s', (_case, distance, opensOverThumb, moved) => {
  const { x, y } = positionOf('title');
  node.active = !opensOverThumb;
  input.down(1, x + distance, y);
  node.active = true;
  input.down(2, x, y);
  for (const way of [-250, -300]) input.move(2, x + way, y);
  for (const finger of [1, 2]) input.cancel(finger);
  expect(node.x).toBe(moved);
});

test('a drag that begins on a button does not move the window if the button disappears', () => {
  const { x, y } = positionOf('btn_buy');
  input.down(1, x, y);
  win.node.child('btn_buy')?.destroy();
  stage.run(0.1);
  input.move(1, x + 30, y + 10);
  expect([win.node.x, win.node.y]).toEqual([0, 0]);
});

test('a touch that slides off a button presses it only if it comes back', () => {
  const results = [[100], [100, 0]].map((way) => {
    for (const path of ['btn_buy', 'wish']) {
      const { x, y } = positionOf(path);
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
