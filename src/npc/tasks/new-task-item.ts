import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import type { Mask } from '../../engine/pictures/mask';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { tweens } from '../../engine/time/tween';
import type { Arrange } from '../../engine/tree/arrange';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { loadResLocalButton } from '../../res/loading/pictures';
import { fontSizes, outline } from '../../ui/kit/index';
import { sendNewTask } from '../net/requests';
import type { TaskBase, TaskState } from './task-texts';

const WIDTH = 216;
/** After a tap on a task, further taps on tasks are ignored for this many milliseconds. */
const TAP_PAUSE = 600;
const LEAST_HEIGHT = 65;
/** How much narrower a row is inside, and how far a long text slides in a second. */
const INSET = 20;
const SPEED = 50;

/** One task of the panel. */
export class NewTaskItem extends Component {
  declare readonly taskType: Label;
  declare readonly taskTitle: Label;
  declare readonly target: Label;
  declare readonly todo: Label;
  declare readonly head: Arrange;
  declare readonly contentNode: Arrange;
  declare readonly view: Mask;
  id = 0;
  /** The rows are sorted by this number. */
  order = 0;

  protected override start() {
    const folder = 'SplitResource/Btns';
    loadResLocalButton(`${folder}/btn_newtask (2).png`, `${folder}/btn_newtask.png`, this.node.need(Button));
  }

  showTask(id: number, { taskType, taskTitle, look }: TaskBase, state: TaskState | null) {
    this.id = id;
    this.taskType.setup({ ...look, text: taskType });
    this.taskTitle.setup({ ...look, text: taskTitle });
    if (state) {
      this.todo.text = state.todo ?? '';
      this.todo.node.active = state.todo !== undefined;
      this.target.setup({ ...state.look, text: state.target });
    }
    this.placeLines();
  }

  private placeLines() {
    const { head, contentNode, view, node } = this;
    head.updateLayout();
    const lines = contentNode.node.children.filter((line) => line.active);
    contentNode.node.width = Math.max(...lines.map(({ width }) => width));
    contentNode.updateLayout();
    view.node.height = contentNode.node.height;
    node.height = Math.max(LEAST_HEIGHT, view.node.height);
    this.slide(contentNode.node.width - (node.width - INSET));
  }

  /** Slides a text that is wider than the row to its end and back, again and again. */
  private slide(over: number) {
    const { node } = this.contentNode;
    this.unschedule(this.slideOnce);
    tweens.stopOf(node);
    node.setPosition(this.view.node.left, this.view.node.top);
    if (over <= 0) return;
    const seconds = over / SPEED;
    const distance = over + INSET / 2;
    this.slideOnce = () =>
      this.tween(node)
        .delay(seconds + 0.5)
        .by(seconds, { x: -distance })
        .delay(seconds + 0.5)
        .by(seconds, { x: distance })
        .start();
    this.schedule(this.slideOnce, 4 * seconds + 6);
  }
  private slideOnce = () => {};

  onBtn() {
    const now = clock.monotonic();
    const last = Config.g_newTaskClickTick;
    if (last && now - last <= TAP_PAUSE) return;
    Config.g_newTaskClickTick = now;
    send(sendNewTask(this.id));
  }
}

const line = <const N extends string>(name: N) =>
  ({ name, anchor: [0, 1], label: { size: fontSizes.small, outline, align: 'left' }, bind: name }) as const;

export const newTaskItem = prefab(
  'prefab/newTaskItem',
  {
    name: 'newTaskItem',
    size: [WIDTH, LEAST_HEIGHT],
    image: { mode: 'sliced', fixed: true },
    onClick: 'onBtn',
    children: [
      {
        name: 'Node',
        size: [WIDTH - INSET, 0],
        mask: {},
        bind: 'view',
        children: [
          {
            name: 'contentNode',
            anchor: [0, 1],
            arrange: { type: 'vertical', resize: true, gap: 1 },
            bind: 'contentNode',
            children: [
              {
                name: 'head',
                anchor: [0, 1],
                size: [0, 20],
                arrange: { type: 'horizontal', resize: true, gap: 4 },
                bind: 'head',
                children: [line('taskType'), line('taskTitle')],
              },
              line('target'),
              line('todo'),
            ],
          },
        ],
      },
    ],
  },
  NewTaskItem,
);
