import { Config } from '../../defs/config';
import type { NewTaskRow } from '../../defs/records/npc';
import type { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { onShowTip } from '../../ui/alert';
import { NewTaskItem, newTaskItem } from './new-task-item';
import { parseTaskBase, parseTaskState } from './task-texts';

/** 1 offered, 2 under way, 3 done. */
export type TaskStep = 1 | 2 | 3;

/** The glow around a row. Each kind of glow has twelve pictures. */
const GLOW = { first: 72, count: 12, width: 185, height: 62, shownWidth: 200 };

const findTaskPanel = () => Config.CurScene?.UIMain?.descendant('panel_task') ?? null;
const taskItems = (node: Node) => node.children.flatMap((row) => row.getComponent(NewTaskItem) ?? []);

/** Sorts the tasks of the panel. Those with the same number keep their sequence. */
function taskReorder(rows: Node) {
  const sorted = taskItems(rows).sort(resourcesMgr.objectCompare('order'));
  for (const [index, { node }] of sorted.entries()) node.siblingIndex = index;
}

/** Adds a glow to the row of a task. A row keeps the first one that it gets. */
function NewTaskAddEffect({ node }: NewTaskItem, kind: number) {
  const hasNoGlow = kind === 0;
  if (hasNoGlow || node.child('AniPrefab')) return;
  const start = GLOW.first + (kind - 1) * GLOW.count;
  const ani = Animationmodule.playframe({
    root: node,
    path: 'Animation/task/',
    start,
    end: start + GLOW.count - 1,
    time: 100,
  });
  if (!ani) return;
  ani.name = `taskeffcet${kind}`;
  ani.node.scaleX = GLOW.shownWidth / GLOW.width;
  ani.node.scaleY = node.height / GLOW.height;
}

/** Adds an empty row for a task to the panel. */
function addRow(rows: Node, [id, , , , , , order]: NewTaskRow) {
  const row = rows.addChild(newTaskItem.instantiate());
  row.name = `${id}`;
  const item = row.ensureComponent(NewTaskItem);
  item.order = order;
  return item;
}

/**
 * Shows a task in the panel. `step` tells whether it is offered, under way or done, and `values` fill the gaps in its
 * text.
 */
export function AddNewTaskShow(id: number, step: TaskStep, values: readonly string[] = []) {
  const task = Config.g_newTaskList.find(([taskId]) => taskId === id);
  if (!task) return onShowTip('任务id不存在，请配置正确的任务id');
  const [, baseJson, offered, underWay, done, glows] = task;
  if (baseJson.includes('<font>')) return onShowTip('任务脚本类型错误，请配置正确的任务脚本');
  const rows = findTaskPanel();
  const base = parseTaskBase(baseJson);
  const stateJson = { 1: offered, 2: underWay, 3: done }[step];
  const state = parseTaskState(stateJson, values);
  // A task whose texts can't be read changes nothing.
  if (!rows || !base || (stateJson && !state)) return;
  const item = rows.child(`${id}`)?.getComponent(NewTaskItem) ?? addRow(rows, task);
  item.showTask(id, base, state);
  NewTaskAddEffect(item, glows[step - 1] ?? 0);
  taskReorder(rows);
}

/** Removes a task from the panel. */
export const DelNewTaskShow = (id: number) => findTaskPanel()?.child(`${id}`)?.destroy();
