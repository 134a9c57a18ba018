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

let box: Node;
beforeEach(() => {
  box = stage.canvas.addChild(new Node('UIBox'));
  box.setSize(1136, 600);
});

const alerts = () => box.children.filter((child) => child.name === 'alert');
const part = (path: string) => alerts()[0]?.find(path);
function press(name: 'sure' | 'cancel') {
  const at = part(name)?.toWorld() ?? { x: 0, y: 0 };
  input.down(1, at.x, at.y);
  input.up(1, at.x, at.y);
}
function open(options: AlertOptions) {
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
  open({ type, content });
  expect({
    content: part('content')?.active,
    type: part('type')?.active,
    title: part('type/title')?.active,
    cancel: part('cancel')?.active,
  }).toEqual(shown);
  expect(part('sure')?.active).toBe(true);
});

test.each([
  ['one\r\ntwo', -215, 0],
  ['one\ntwo', 0, 0.5],
])('an alert aligns a message to the left only if it has line breaks with "\\r": %j', (content, x, anchor) => {
  open({ type: 1, content });
  const message = part('content');
  expect([message?.x, message?.y, message?.anchorX]).toEqual([x, -58, anchor]);
});

test.each([['字'.repeat(9000)], ['字\r\n'.repeat(900)]])(
  'an extremely long alert keeps its button on the screen',
  (content) => {
    open({ type: 1, content });
    const { y = 0 } = part('sure')?.toWorld() ?? {};
    expect(y).toBeGreaterThan(20);
    press('sure');
    expect(alerts()).toEqual([]);
  },
);

test('repeated taps do not confirm a question that has just opened under the finger', () => {
  const agreed: string[] = [];
  const ask = (content: string, then = () => {}) =>
    open({ type: 2, content, sF: () => agreed.push(content) && then() });
  ask('a');
  const { x, y } = part('sure')?.toWorld() ?? { x: 0, y: 0 };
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
  open({ type: 4, content: '', sF, cF });
  part('type/edittyp')?.get(EditBox)?.typed('42');
  press('sure');
  expect(sF).toHaveBeenCalledWith('42');
  open({ type: 4, content: '', sF, cF });
  part('type/edittyp')?.get(EditBox)?.typed('43');
  part('type/edittyp')?.get(EditBox)?.enter();
  expect(sF).toHaveBeenLastCalledWith('43');
  open({ type: 2, content: '', sF, cF });
  press('cancel');
  expect([sF.mock.calls.length, cF.mock.calls.length, alerts().length]).toEqual([2, 1, 0]);
});

test('a double tap answers one question, not the next one that stands in its place', () => {
  const sF = vi.fn();
  open({ type: 2, content: 'all?', sF: () => handlerAlert({ type: 2, content: 'really?', sF }) });
  for (const pause of [0.1, 0.6]) {
    press('sure');
    stage.run(pause);
    expect([part('content')?.get(Label)?.text, sF.mock.calls.length]).toEqual(['really?', 0]);
  }
  press('sure');
  expect([sF.mock.calls.length, alerts().length]).toEqual([1, 0]);
});

test('an alert opened by a button appears even if the callback of the button then fails', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  open({
    type: 1,
    content: 'first',
    sF: () => {
      handlerAlert({ type: 1, content: 'second' });
      throw new Error('after it');
    },
  });
  press('sure');
  expect(alerts()).toHaveLength(0);
  stage.run(0.1);
  expect(alerts()).toHaveLength(1);
});

test('only the last of several alerts stays, and it blocks touches on everything below it', () => {
  const below = box.addChild(new Node('below'));
  below.setSize(1136, 600);
  const touched = vi.fn();
  below.on('touch-start', touched);
  const sF = vi.fn();
  handlerAlert({ type: 1, content: 'first', sF });
  open({ type: 1, content: 'second' });
  expect(alerts()).toHaveLength(1);
  input.down(1, 20, 20);
  input.up(1, 20, 20);
  press('sure');
  expect([touched.mock.calls.length, sF.mock.calls.length]).toEqual([0, 0]);
  open({ type: 1, content: 'third' });
  deleteAlertWin();
  expect(alerts()).toHaveLength(0);
});

test('the notice of a lost connection is not replaced by another notice', () => {
  ui.start();
  const reconnect = vi.fn();
  netHost.notice('lost', reconnect);
  stage.run(0.1);
  const unanswered = vi.fn();
  open({ type: 1, content: 'a file is missing', unanswered });
  press('sure');
  expect([reconnect.mock.calls.length, unanswered.mock.calls.length, alerts().length]).toEqual([1, 1, 0]);
});
