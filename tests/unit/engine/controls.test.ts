import { expect, test } from 'vitest';
import { Button } from '../../../src/engine/controls/button';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import type { ScrollView } from '../../../src/engine/controls/scroll-view';
import type { Toggle, ToggleGroup } from '../../../src/engine/controls/toggle';
import type { Row, VirtualList } from '../../../src/engine/controls/virtual-list';
import { screen } from '../../../src/engine/device/screen';
import { fillVertices } from '../../../src/engine/pictures/sprite-fill';
import { Label } from '../../../src/engine/text/label';
import { RichText } from '../../../src/engine/text/rich-text';
import { director } from '../../../src/engine/tree/director';
import { buildLayout } from '../../../src/engine/tree/layout';
import type { LayoutGroup } from '../../../src/engine/tree/layout-group';
import { Node } from '../../../src/engine/tree/node';
import { PHONE_SCALE, stage, useStage } from '../stage';

useStage();

const tap = (x: number, y: number) => {
  input.down(1, x, y);
  input.up(1, x, y);
};
const drag = (x: number, y: number, dx: number, dy: number, steps = 10) => {
  input.down(1, x, y);
  for (let i = 1; i <= steps; i++) {
    input.move(1, x + (dx * i) / steps, y + (dy * i) / steps);
    director.tick();
  }
};

/** A list of 200 × 100 in the middle of the screen, with rows of 20. */
const makeList = (list: object = {}) => {
  const log: string[] = [];
  const owner = {
    list: null as unknown as VirtualList,
    render: ({ node }: Row, index: number) => {
      log.push(`draw ${index}`);
      node.ensureComponent(Label).text = `${index}`;
    },
    select: (_row: unknown, index: number) => log.push(`pick ${index}`),
    page: (page: number) => log.push(`page ${page}`),
    press: () => log.push('press'),
  };
  stage.canvas.addChild(
    buildLayout(
      {
        name: 'list',
        size: [200, 100],
        list,
        bind: 'list',
        onRender: 'render',
        onSelect: 'select',
        onChange: 'page',
        children: [
          {
            name: 'row',
            size: [200, 20],
            label: { overflow: 'shrink' },
            children: [{ name: 'more', at: [90, 0], size: [20, 20], onClick: 'press' }],
          },
        ],
      },
      owner,
    ),
  );
  return { list: owner.list, log };
};
const visibleIndices = (list: VirtualList) =>
  list.content.children.map((row) => list.rowIndexOf(row)).sort((a, b) => a - b);

test('a list draws only the rows in view, and reuses their nodes while it scrolls', () => {
  const { list, log } = makeList();
  list.numItems = 1000;
  expect(log.splice(0)).toEqual([0, 1, 2, 3, 4].map((i) => `draw ${i}`));
  const nodes = new Set(list.content.children);
  list.scrollTo(500);
  expect(visibleIndices(list)).toEqual([500, 501, 502, 503, 504]);
  expect(list.content.children.every((row) => nodes.has(row))).toBe(true);
  expect(list.rowNode(502)?.getComponent(Label)?.text).toBe('502');
  expect(list.rowNode(3)).toBeNull();
  list.scrollTo(999);
  expect(visibleIndices(list)).toEqual([995, 996, 997, 998, 999]);
  log.length = 0;
  list.numItems = 3;
  expect([visibleIndices(list), [...new Set(log)].length]).toEqual([[0, 1, 2], 3]);
  log.length = 0;
  list.numItems = 3;
  list.updateItem(1);
  list.updateItem(7);
  expect(log.splice(0)).toEqual(['draw 0', 'draw 1', 'draw 2', 'draw 1']);
  list.numItems = 0;
  expect([visibleIndices(list), log]).toEqual([[], []]);
});

test('a tap on a row selects it, but a drag or a tap on a button in the row does not', () => {
  const { list, log } = makeList();
  list.numItems = 50;
  log.length = 0;
  tap(568, 325);
  expect(log.splice(0)).toEqual(['pick 1']);
  tap(658, 325);
  expect(log.splice(0)).toEqual(['press']);
  drag(658, 260, 0, 40);
  input.up(1, 658, 300);
  expect([log.includes('press'), log.some((line) => line.startsWith('pick'))]).toEqual([false, false]);
  log.length = 0;
  stage.run(3);
  const { y } = list.offset;
  expect(y).toBeGreaterThan(60);
  tap(568, 349);
  expect(log.at(-1)).toBe(`pick ${Math.floor((y + 1) / 20)}`);
});

test('a tap between two rows selects the nearer one', () => {
  const { list, log } = makeList({ gap: 4 });
  list.numItems = 50;
  log.length = 0;
  for (const y of [329, 327]) tap(568, y);
  expect(log).toEqual(['pick 0', 'pick 1']);
});

test.each([
  ['a tap that slips off a row still selects that row', 568, 14, ['pick 1'], 0],
  ['a tap that slips off a button still presses it', 658, 14, ['press'], 0],
  ['a longer drag scrolls the list', 568, 30, [], 15],
])('on a phone, %s', (_case, x, distance, expectedLog, expectedOffset) => {
  screen.scale = PHONE_SCALE;
  const { list, log } = makeList();
  list.numItems = 50;
  drag(x, 325, 0, distance);
  input.up(1, x, 325 + distance);
  expect(log.filter((line) => !line.startsWith('draw'))).toEqual(expectedLog);
  expect(list.offset.y).toBeCloseTo(expectedOffset);
});

test('a swipe moves a list no farther if a slow frame reports it as a single movement', () => {
  const { list } = makeList();
  list.numItems = 1000;
  const swipe = (frameMs: number) => {
    list.scrollToTop();
    director.tick();
    input.down(1, 568, 260);
    for (let ms = frameMs; ms <= 80; ms += frameMs) {
      stage.clock.advance(frameMs);
      input.move(1, 568, 260 + ms);
      director.tick();
    }
    input.up(1, 568, 340);
    stage.run(3);
    return list.offset.y;
  };
  expect(swipe(80)).toBeCloseTo(swipe(16));
});

test('the rows below a removed row move up before the callback runs', () => {
  const { list, log } = makeList();
  list.numItems = 5;
  let done = 0;
  const last = list.rowNode(4);
  const startY = last?.y ?? 0;
  list.aniDelItem(2, () => {
    done++;
    list.numItems = 4;
  });
  stage.run(0.15);
  expect([done, (last?.y ?? 0) > startY, (list.rowNode(2)?.opacity ?? 255) < 255]).toEqual([0, true, true]);
  // The rows move under the finger: a tap would choose another one than the player sees.
  log.length = 0;
  tap(568, 325);
  expect(log).toEqual([]);
  stage.run(0.2);
  expect([done, visibleIndices(list), list.rowNode(2)?.opacity, list.rowNode(3)?.y]).toEqual([
    1,
    [0, 1, 2, 3],
    255,
    -70,
  ]);
  list.aniDelItem(40, () => done++);
  expect(done).toBe(2);
});

test('a list can change the template of its rows and have several columns', () => {
  const { list } = makeList();
  list.numItems = 9;
  const cell = (name: string, width: number, height: number) => () => {
    const node = new Node(name);
    node.setSize(width, height);
    return { node };
  };
  list.setTemplateItem(cell('high', 200, 50), () => {});
  expect([visibleIndices(list), list.content.height, list.rowNode(0)?.name]).toEqual([[0, 1], 450, 'high']);
  const grid = makeList({ across: 4, gap: 10 }).list;
  grid.setTemplateItem(cell('cell', 40, 40), () => {});
  grid.numItems = 10;
  expect([visibleIndices(grid).length, grid.content.height]).toEqual([8, 140]);
  expect([grid.rowNode(5)?.x, grid.rowNode(5)?.y]).toEqual([5 + 50 + 20, -70]);
});

test('a list with pages turns one page at a time and reports the new page', () => {
  const { list, log } = makeList({ paged: true });
  list.numItems = 4;
  expect([list.pageCount, visibleIndices(list)]).toEqual([4, [0]]);
  log.length = 0;
  list.nextPage(0.2);
  stage.run(0.3);
  expect([list.curPageNum, visibleIndices(list), list.offset.x, log.filter((line) => line.startsWith('page'))]).toEqual(
    [1, [1], 200, ['page 1']],
  );
  drag(640, 300, -130, 0, 3);
  input.up(1, 510, 300);
  stage.run(0.4);
  expect([list.curPageNum, list.offset.x]).toEqual([2, 400]);
  list.prePage(0.2);
  stage.run(0.1);
  // A tap on the way doesn't leave the view between two pages.
  input.down(1, 640, 300);
  input.up(1, 640, 300);
  stage.run(0.4);
  expect([list.curPageNum, list.offset.x]).toEqual([1, 200]);
  list.skipPage(9);
  list.prePage();
  expect(list.curPageNum).toBe(2);
});

test('a scroll view follows a drag and the mouse wheel, but stays within its content', () => {
  const owner = { scroll: null as unknown as ScrollView, press: () => pressed++ };
  let pressed = 0;
  const node = buildLayout(
    {
      name: 'log',
      size: [200, 100],
      scroll: {},
      bind: 'scroll',
      children: [{ name: 'content', size: [200, 400], onClick: 'press' }],
    },
    owner,
  );
  stage.canvas.addChild(node);
  const { scroll } = owner;
  expect(scroll.content.y).toBe(50 - 200);
  drag(568, 300, 0, -60);
  input.up(1, 568, 240);
  expect(scroll.offset.y).toBe(0);
  drag(568, 300, 0, 30);
  input.up(1, 568, 330);
  // The way to the drag threshold isn't added afterwards, or the content would jump.
  expect([scroll.offset.y, pressed]).toEqual([21, 0]);
  stage.run(0.2);
  expect(scroll.offset.y).toBeGreaterThan(30);
  scroll.scrollToBottom(1);
  stage.run(1.1);
  expect(scroll.offset.y).toBe(300);
  input.wheel(568, 300, 0, -100);
  stage.run(0.3);
  expect(scroll.offset.y).toBe(200);
  scroll.content.height = 150;
  director.tick();
  expect(scroll.offset.y).toBe(50);
  tap(568, 300);
  expect(pressed).toBe(1);
});

test('toggles report each change, and in a group exactly one of them is on', () => {
  const receivedEvents: string[] = [];
  const owner = {
    a: null as unknown as Toggle,
    b: null as unknown as Toggle,
    group: null as unknown as ToggleGroup,
    change: (on: boolean, node: Node) => receivedEvents.push(`${node.name} ${on}`),
    choose: (toggle: Toggle) => receivedEvents.push(`choose ${toggle.node.name}`),
  };
  const tab = (name: string, x: number) => ({
    name,
    at: [x, 0] as const,
    size: [50, 50] as const,
    toggle: { isChecked: name === 'a' },
    bind: name,
    onChange: 'change',
    children: [{ name: 'Checkmark' }],
  });
  const tabs = {
    name: 'tabs',
    toggleGroup: {},
    bind: 'group',
    onChange: 'choose',
    children: [tab('a', 0), tab('b', 60)],
  };
  stage.canvas.addChild(buildLayout(tabs, owner));
  tap(628, 300);
  expect(receivedEvents.splice(0)).toEqual(['a false', 'b true', 'choose b']);
  expect([owner.a.node.child('Checkmark')?.active, owner.group.selectedIndex]).toEqual([false, 1]);
  tap(628, 300);
  owner.group.selectedIndex = 1;
  expect(receivedEvents).toEqual([]);
  owner.a.isChecked = true;
  expect(receivedEvents.splice(0)).toEqual(['b false', 'a true', 'choose a']);
  owner.b.setIsCheckedWithoutNotify(true);
  expect([receivedEvents, owner.a.isChecked]).toEqual([[], false]);
});

test('rich text wraps its lines, makes room for pictures, and only its links can be tapped', () => {
  const node = stage.canvas.addChild(new Node());
  const text = node.addComponent(RichText);
  let taps = 0;
  text.setup({
    size: 10,
    maxWidth: 60,
    runs: [
      { text: '你好，' },
      { text: '勇士们', color: 'not a colour', tap: () => taps++ },
      { image: 'face', width: 20, height: 30 },
      { text: '<b>ok</b>\n&amp;' },
    ],
  });
  // Its lines: 你好，勇士们 | face <b>ok | </b> | &amp;
  expect([node.width, text.text]).toEqual([60, '你好，勇士们<b>ok</b>\n&amp;']);
  expect(node.height).toBe(13 + 30 + 13 + 13);
  tap(568 - 10, 300 + node.height / 2 - 5);
  tap(568 + 10, 300 + node.height / 2 - 5);
  expect(taps).toBe(1);
  text.maxWidth = 0;
  expect(node.height).toBe(43);
});

test('a label has the right size at once, with plain, wrapped or clipped text', () => {
  const make = (spec: Parameters<Label['setup']>[0]) => {
    const node = stage.canvas.addChild(new Node());
    node.setSize(50, 20);
    const label = node.addComponent(Label);
    label.setup({ size: 10, lineHeight: 12, ...spec });
    return node;
  };
  const sizeOf = ({ width, height }: Node) => [width, height];
  expect(sizeOf(make({ text: '五个字在此' }))).toEqual([50, 12]);
  expect(sizeOf(make({ text: '一\n二三', outline: { color: 0, width: 2 } }))).toEqual([22, 24]);
  expect(sizeOf(make({ text: '五个字在此。又', overflow: 'wrap' }))).toEqual([50, 24]);
  expect(sizeOf(make({ text: '五个字在此又来了好多好多的字', overflow: 'clip' }))).toEqual([50, 20]);
  expect(sizeOf(make({ text: '' }))).toEqual([0, 12]);
});

test('an arrangement closes the gap of a hidden child and adapts its own size', () => {
  const owner = { row: null as unknown as LayoutGroup };
  const child = (name: string, width: number) => ({ name, size: [width, 10] as const });
  stage.canvas.addChild(
    buildLayout(
      {
        name: 'row',
        anchor: [0, 0.5],
        arrange: { type: 'horizontal', gap: 5, padding: { left: 10, right: 3 }, resize: true },
        bind: 'row',
        children: [child('a', 20), child('b', 30), child('c', 40)],
      },
      owner,
    ),
  );
  const { node } = owner.row;
  const places = () => node.children.map((one) => one.x);
  expect([places(), node.width]).toEqual([[20, 50, 90], 113]);
  const [, middle] = node.children;
  if (middle) middle.active = false;
  director.tick();
  expect([places()[2], node.width]).toEqual([55, 78]);
  // A button grows under the mouse, and stays where it is.
  const [first] = node.children;
  first?.ensureComponent(Button);
  const { x = 0, y = 0 } = first?.toWorld() ?? {};
  input.move(0, x, y, true);
  stage.run(0.2);
  expect([first?.scaleX, places()[2], node.width]).toEqual([1.06, 55, 78]);
});

test('an edit box accepts only allowed characters, and reports each change and the end of the input', () => {
  const receivedEvents: string[] = [];
  const owner = {
    box: null as unknown as EditBox,
    change: (text: string) => receivedEvents.push(`change ${text}`),
    end: (text: string) => receivedEvents.push(`end ${text}`),
  };
  const spec = { name: 'count', size: [80, 20] as const, bind: 'box', onChange: 'change', onEnd: 'end' };
  stage.canvas.addChild(buildLayout({ ...spec, editBox: { digits: true, maxLength: 3 } }, owner));
  tap(568, 300);
  expect(owner.box.isFocused).toBe(true);
  owner.box.handleInput('1a2');
  owner.box.handleInput('12b');
  owner.box.handleInput('123456');
  owner.box.text = '7';
  owner.box.handleEnter();
  expect([receivedEvents, owner.box.isFocused]).toEqual([['change 12', 'change 123', 'end 7'], false]);
  owner.box.focus();
  const other = stage.canvas.addChild(new Node('other')).addComponent(EditBox);
  receivedEvents.length = 0;
  other.focus();
  expect(receivedEvents).toEqual(['end 7']);
  // A box that is locked while the player types takes no further digit.
  other.interactable = false;
  const isTyping = other.isFocused;
  other.focus();
  expect([isTyping, other.isFocused]).toEqual([false, false]);
  owner.box.focus();
  owner.box.node.active = false;
  expect(owner.box.isFocused).toBe(false);
});

test('of two nested buttons only the inner one is clicked; if that is disabled, neither is', () => {
  const clicks: string[] = [];
  const make = (name: string, parent: Node, size: number) => {
    const node = parent.addChild(new Node(name));
    node.setSize(size, size);
    const button = node.addComponent(Button);
    button.onClick = () => clicks.push(name);
    return button;
  };
  const outer = make('outer', stage.canvas, 100);
  const inner = make('inner', outer.node, 20);
  tap(568, 300);
  tap(600, 300);
  inner.interactable = false;
  tap(568, 300);
  expect([clicks, inner.node.grey]).toEqual([['inner', 'outer'], true]);
});

/** A button over the middle of the screen, in a window of its own. */
function openWindow(name: string, clicked: () => void, about?: string) {
  const window = stage.canvas.addChild(new Node(name));
  if (about) window.userData.set('about', about);
  const node = window.addChild(new Node('sure'));
  node.setSize(100, 100);
  node.addComponent(Button).onClick = clicked;
  return window;
}

test.each<[string, { wait: number; away?: number; name?: string; about?: string }, boolean]>([
  ['a quick second tap does not press a button that the first tap has just opened', { wait: 0.1 }, false],
  ['a second tap presses the new button if it comes half a second later', { wait: 0.45 }, true],
  ['a quick second tap presses the new button if it is in another place', { wait: 0.1, away: 40 }, true],
  ['a quick second tap presses the new button if the same window has opened again', { wait: 0.1, name: 'first' }, true],
  [
    'a quick second tap does not answer a new question in the same window',
    { wait: 0.1, name: 'first', about: 'more' },
    false,
  ],
])('%s', (_case, { wait, away = 0, name = 'second', about = '' }, isMeant) => {
  let presses = 0;
  const first = openWindow('first', () => {
    first.destroy();
    openWindow(name, () => presses++, about);
  });
  tap(568, 300);
  stage.run(wait);
  tap(568 + away, 300);
  expect(presses).toBe(isMeant ? 1 : 0);
  stage.run(0.45 - Math.min(wait, 0.4));
  tap(568, 300);
  expect(presses).toBe(isMeant ? 2 : 0);
  // By now the player has had time to see the new button, so the next tap counts.
  stage.run(0.2);
  tap(568, 300);
  expect(presses).toBe(isMeant ? 3 : 1);
});

test('a stray tap is still ignored when the busy page handles it late', () => {
  let presses = 0;
  const first = openWindow('first', () => {
    first.destroy();
    openWindow('second', () => presses++);
  });
  const start = stage.clock.monotonic();
  tap(568, 300);
  stage.run(0.5);
  input.down(1, 568, 300, undefined, start + 300);
  input.up(1, 568, 300);
  expect(presses).toBe(0);
});

test('each of several quick taps presses a button that was there before the first one', () => {
  let presses = 0;
  openWindow('below', () => presses++);
  const above = openWindow('above', () => above.destroy());
  for (let i = 0; i < 5; i++) {
    tap(568, 300);
    stage.run(0.05);
  }
  expect(presses).toBe(4);
});

test('a button grows under the mouse, shrinks while it is pressed, and returns to its own size', () => {
  const node = stage.canvas.addChild(new Node());
  node.setSize(100, 100);
  node.scale = 0.5;
  node.addComponent(Button);
  const steps = [
    () => input.move(1, 568, 300, true),
    () => input.down(1, 568, 300, 0),
    () => input.up(1, 568, 300, 0),
    () => input.move(1, 0, 0, true),
  ];
  const sizes = steps.map((step) => {
    step();
    stage.run(0.2);
    return node.scale;
  });
  expect(sizes).toEqual([0.53, 0.47, 0.53, 0.5]);
});

test('a click on the edge of a button presses it, although the button shrinks under the mouse', () => {
  const node = stage.canvas.addChild(new Node());
  node.setSize(100, 100);
  let presses = 0;
  node.addComponent(Button).onClick = () => presses++;
  input.down(1, 617, 300, 0);
  stage.run(0.2);
  input.up(1, 617, 300, 0);
  expect(presses).toBe(1);
});

test('a pressed row that the end of a shorter list has moved away is not chosen, as it shows something else now', () => {
  const { list, log } = makeList();
  list.numItems = 10;
  list.scrollToBottom();
  input.down(1, 658, 320);
  list.numItems = 9;
  input.up(1, 658, 320);
  expect(log).not.toContain('press');
  tap(658, 320);
  expect(log).toContain('press');
});

test('the mouse wheel does not reach a node that lies under another one', () => {
  const below = stage.canvas.addChild(new Node());
  below.setSize(300, 300);
  let wheelEvents = 0;
  below.on('wheel', () => wheelEvents++);
  const above = stage.canvas.addChild(new Node());
  above.setSize(100, 100);
  above.addComponent(Button);
  input.wheel(568, 300, 0, 10);
  above.passThrough = true;
  input.wheel(568, 300, 0, 10);
  expect(wheelEvents).toBe(1);
});

test.each([
  ['half a bar from the right', { kind: 'horizontal', start: 1, range: 0.5 }, [0.5, 0, 1, 0, 1, 1, 0.5, 1]],
  [
    'a quarter of a circle, anticlockwise from the top',
    { kind: 'radial', start: 0.25, range: 0.25 },
    [0.5, 0.5, 0.5, 0, 0, 0, 0, 0.5],
  ],
  ['nothing if its range is 0', { kind: 'radial', start: 0.25, range: 0 }, []],
] as const)('a partly filled picture shows %s', (_case, fill, points) => {
  expect(
    fillVertices(fill)
      .flat()
      .map((value) => Math.round(value * 1000) / 1000),
  ).toEqual(points);
});
