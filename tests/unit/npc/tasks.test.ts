import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { serverPacket as sandboxTell } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { NewTaskRow } from '../../../src/defs/records/npc';
import type { SceneSlot } from '../../../src/defs/state/slots';
import { Button } from '../../../src/engine/controls/button';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { MessageTable } from '../../../src/net/dispatcher';
import { encodePacket, type Packet, readMessage } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { taskHandlers } from '../../../src/npc/net/task-handlers';
import { ComAnim } from '../../../src/res/animation/com-anim';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

useStage();
useFakeFiles();
const table = new MessageTable();
table.add(taskHandlers);
beforeAll(() => prefabs.add([alertPrefab]));

let panel: Node;
beforeEach(() => {
  const screen = stage.canvas.addChild(new Node('UIMain'));
  stage.canvas.addChild(new Node('UIBox'));
  panel = screen.addChild(new Node('panel_task'));
  Config.CurScene = { node: stage.canvas, UIMain: screen } as SceneSlot;
  vi.spyOn(console, 'log').mockImplementation(() => {});
  Config.g_newTaskClickTick = 0;
});

const receivePacket = (one: Packet) => {
  const message = readMessage(encodePacket(one));
  if (message) table.onhandlmsg(message);
};
const receiveTaskNews = (record: number, param = 0, body = '') =>
  receivePacket(sandboxTell('NEWTASKOPERATE', { record, param, body }));

const taskText = (taskContent: string, todo?: string) =>
  JSON.stringify({
    content: { taskContent, fontColor: '#00ff00', fontSize: 14 },
    ...(todo && { todo: { content: todo } }),
  });
const createTask = (
  id: number,
  order = 0,
  glows: NewTaskRow[5] = [0, 0, 0],
  base = '{"taskType":"主线","taskTitle":"名"}',
) => [id, base, taskText('去'), taskText('%s/%s', '走'), taskText('回'), glows, order] satisfies NewTaskRow;
const setTaskList = (...tasks: NewTaskRow[]) => receivePacket(sandboxTell('NEWTASKLIST', { body: tasks }));

const visibleTexts = (id: number) =>
  panel
    .child(`${id}`)
    ?.findComponents(Label)
    .filter(({ node }) => node.active)
    .map(({ text }) => text);

test('a task keeps one row through all its states and disappears at the end', () => {
  setTaskList(createTask(7));
  receiveTaskNews(1, 7);
  expect(visibleTexts(7)).toEqual(['主线', '名', '去']);
  receiveTaskNews(2, 7, '3|10');
  expect(visibleTexts(7)).toEqual(['主线', '名', '3/10', '走']);
  receiveTaskNews(2, 7, '3');
  expect(visibleTexts(7)?.[2]).toBe('3/');
  receiveTaskNews(3, 7);
  expect([visibleTexts(7)?.[2], panel.children]).toEqual(['回', [expect.anything()]]);
  receiveTaskNews(4, 7);
  expect(panel.children).toEqual([]);
});

test('task rows are sorted by their order number, equal ones by arrival', () => {
  setTaskList(createTask(1, 5), createTask(2, 1), createTask(3, 5));
  for (const id of [1, 2, 3]) receiveTaskNews(1, id);
  expect(panel.children.map(({ name }) => name)).toEqual(['2', '1', '3']);
});

test('a task row keeps its first glow effect when the task changes its state', () => {
  setTaskList(createTask(7, 0, [1, 2, 3]));
  const lights = () => panel.findComponents(ComAnim).map(({ name }) => name);
  receiveTaskNews(1, 7);
  receiveTaskNews(3, 7);
  expect(lights()).toEqual(['taskeffcet1']);
});

test.each([
  ['is not known', 8, '任务id不存在，请配置正确的任务id'],
  ['has the old format', 1, '任务脚本类型错误，请配置正确的任务脚本'],
  ['cannot be read', 2, undefined],
])('a task that %s gets no row', (_case, id, notice) => {
  setTaskList(createTask(1, 0, [0, 0, 0], '<font>x'), createTask(2, 0, [0, 0, 0], '{"taskType":'));
  receiveTaskNews(1, id);
  stage.run(0.1);
  expect(panel.children).toEqual([]);
  expect(stage.canvas.find('UIBox/alert')?.getComponent(AlertCtrl)?.content.text).toBe(notice);
});

test('two quick taps on a task send only one request', () => {
  const request = vi.spyOn(sendmessage, 'sendPacket').mockReturnValue(true);
  setTaskList(createTask(7));
  receiveTaskNews(1, 7);
  const tap = () => panel.child('7')?.getComponent(Button)?.onClick?.();
  const counts = [1, 0.5, 0.7].map((wait) => {
    stage.run(wait);
    tap();
    return request.mock.calls.length;
  });
  expect(counts).toEqual([1, 1, 2]);
  expect(request.mock.calls.map(([{ ident, record }]) => [ident, record])).toEqual([
    [CM.NEWTASKOPERATE, 7],
    [CM.NEWTASKOPERATE, 7],
  ]);
});

/** Shows a task whose text is too long for its row, and waits until the text has scrolled to its end. */
function scrollTaskText() {
  setTaskList([7, '{}', taskText('长'.repeat(16)), taskText('%s'), '', [0, 0, 0], 0]);
  receiveTaskNews(1, 7);
  const content = panel.child('7')?.find('Node/contentNode');
  const start = content?.x ?? 0;
  const over = (content?.width ?? 0) - 196;
  const seconds = over / 50;
  stage.run(4 * seconds + 6 + 2 * seconds + 0.6);
  return { content, start, over, secondsBack: 2 * seconds + 0.6 };
}

test('a task text that is too long scrolls to its end and back', () => {
  const { content, start, over, secondsBack } = scrollTaskText();
  expect(over).toBeGreaterThan(0);
  expect(content?.x).toBeCloseTo(start - over - 10);
  stage.run(secondsBack);
  expect(content?.x).toBeCloseTo(start);
});

test('a task that changes while its text is scrolled shows the new text from its beginning', () => {
  const { content, start, secondsBack } = scrollTaskText();
  expect(content?.x).toBeLessThan(start);
  receiveTaskNews(2, 7, '3');
  stage.run(secondsBack);
  expect(content?.x).toBe(start);
});
