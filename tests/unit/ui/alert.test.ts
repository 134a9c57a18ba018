import { beforeEach, expect, test, vi } from 'vitest';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { netHost } from '../../../src/net/host';
import { type AlertOptions, deleteAlertWin, handlerAlert } from '../../../src/ui/alert';
import * as ui from '../../../src/ui/index';
import { stage, useStage } from '../stage';

useStage();
if (!prefabs.has('prefab/alert/alert')) prefabs.add(ui.prefabs);

let windowLayerNode: Node;
beforeEach(() => {
  windowLayerNode = stage.canvas.addChild(new Node('UIBox'));
  windowLayerNode.setSize(1136, 600);
});

const alerts = () => windowLayerNode.children.filter((child) => child.name === 'alert');
const findPart = (path: string) => alerts()[0]?.find(path);
function pressButton(name: 'sure' | 'cancel') {
  const position = findPart(name)?.toWorld() ?? { x: 0, y: 0 };
  input.down(1, position.x, position.y);
  input.up(1, position.x, position.y);
}
function openAlert(options: AlertOptions) {
  handlerAlert(options);
  stage.run(0.1);
}

test.each([
  [1, 'hello', { content: true, type: false, title: true, cancel: false }],
  [7, 'hello', { content: true, type: false, title: true, cancel: false }],
  [2, 'sure?', { content: true, type: false, title: true, cancel: true }],
  [4, 'how many', { content: false, type: true, title: true, cancel: true }],
  [4, '', { content: false, type: true, title: false, cancel: true }],
] as const)('an alert of type %i with "%s" shows its parts', (type, content, shown) => {
  openAlert({ type, content });
  expect({
    content: findPart('content')?.active,
    type: findPart('type')?.active,
    title: findPart('type/title')?.active,
    cancel: findPart('cancel')?.active,
  }).toEqual(shown);
  expect(findPart('sure')?.active).toBe(true);
});

test.each([
  ['one\r\ntwo', -215, 0],
  ['one\ntwo', 0, 0.5],
])('an alert aligns a message to the left only if it has line breaks with "\\r": %j', (content, x, anchor) => {
  openAlert({ type: 1, content });
  const message = findPart('content');
  expect([message?.x, message?.y, message?.anchorX]).toEqual([x, -58, anchor]);
});

test.each([['字'.repeat(9000)], ['字\r\n'.repeat(900)]])(
  'an extremely long alert keeps its button on the screen',
  (content) => {
    openAlert({ type: 1, content });
    const { y = 0 } = findPart('sure')?.toWorld() ?? {};
    expect(y).toBeGreaterThan(20);
    pressButton('sure');
    expect(alerts()).toEqual([]);
  },
);

test('repeated taps do not confirm a question that has just opened under the finger', () => {
  const agreed: string[] = [];
  const ask = (content: string, then = () => {}) =>
    openAlert({ type: 2, content, sF: () => agreed.push(content) && then() });
  ask('a');
  const { x, y } = findPart('sure')?.toWorld() ?? { x: 0, y: 0 };
  deleteAlertWin();
  const tap = (aside = 0) => {
    input.down(1, x + aside, y);
    input.up(1, x + aside, y);
    stage.run(0.7);
  };
  // Taps a little beside the place of the OK button, then right on it. Each time the question moves aside.
  for (const [first, second] of [
    [84, 104],
    [0, 0],
  ] as const) {
    tap(first);
    ask('b');
    tap(second);
    expect(agreed).toEqual([]);
  }
  tap(170);
  // The questions stand in the middle, then where they have moved aside.
  for (const [before, place] of [
    [-400, 0],
    [0, 170],
  ] as const) {
    tap(before);
    ask('c', () => ask('d'));
    tap(place);
    tap(place);
  }
  expect(agreed).toEqual(['b', 'c', 'd', 'c', 'd']);
});

test('each button of an alert runs only its own callback and closes the alert', () => {
  const sF = vi.fn();
  const cF = vi.fn();
  openAlert({ type: 4, content: '', sF, cF });
  findPart('type/edittyp')?.getComponent(EditBox)?.handleInput('42');
  pressButton('sure');
  expect(sF).toHaveBeenCalledWith('42');
  openAlert({ type: 4, content: '', sF, cF });
  findPart('type/edittyp')?.getComponent(EditBox)?.handleInput('43');
  findPart('type/edittyp')?.getComponent(EditBox)?.handleEnter();
  expect(sF).toHaveBeenLastCalledWith('43');
  openAlert({ type: 2, content: '', sF, cF });
  pressButton('cancel');
  expect([sF.mock.calls.length, cF.mock.calls.length, alerts().length]).toEqual([2, 1, 0]);
});

test('a double tap answers one question, not the next one that stands in its place', () => {
  const sF = vi.fn();
  openAlert({ type: 2, content: 'all?', sF: () => handlerAlert({ type: 2, content: 'really?', sF }) });
  for (const pause of [0.1, 0.6]) {
    pressButton('sure');
    stage.run(pause);
    expect([findPart('content')?.getComponent(Label)?.text, sF.mock.calls.length]).toEqual(['really?', 0]);
  }
  pressButton('sure');
  expect([sF.mock.calls.length, alerts().length]).toEqual([1, 0]);
});

test('an alert opened by a button appears even if the callback of the button then fails', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  openAlert({
    type: 1,
    content: 'first',
    sF: () => {
      handlerAlert({ type: 1, content: 'second' });
      throw new Error('after it');
    },
  });
  pressButton('sure');
  expect(alerts()).toHaveLength(0);
  stage.run(0.1);
  expect(alerts()).toHaveLength(1);
});

test('only the last of several alerts stays, and it blocks touches on everything below it', () => {
  const below = windowLayerNode.addChild(new Node('below'));
  below.setSize(1136, 600);
  const touched = vi.fn();
  below.on('touch-start', touched);
  const sF = vi.fn();
  handlerAlert({ type: 1, content: 'first', sF });
  openAlert({ type: 1, content: 'second' });
  expect(alerts()).toHaveLength(1);
  input.down(1, 20, 20);
  input.up(1, 20, 20);
  pressButton('sure');
  expect([touched.mock.calls.length, sF.mock.calls.length]).toEqual([0, 0]);
  openAlert({ type: 1, content: 'third' });
  deleteAlertWin();
  expect(alerts()).toHaveLength(0);
});

test('the notice of a lost connection is not replaced by another notice', () => {
  ui.start();
  const reconnect = vi.fn();
  netHost.showNotice('lost', reconnect);
  stage.run(0.1);
  const onUnanswered = vi.fn();
  openAlert({ type: 1, content: 'a file is missing', onUnanswered });
  pressButton('sure');
  expect([reconnect.mock.calls.length, onUnanswered.mock.calls.length, alerts().length]).toEqual([1, 1, 0]);
});
