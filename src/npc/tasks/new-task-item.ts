import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import type { Mask } from '../../engine/pictures/mask';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { tweens } from '../../engine/time/tween';
import { Component } from '../../engine/tree/component';
import type { LayoutGroup } from '../../engine/tree/layout-group';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { loadResLocalButton } from '../../res/loading/pictures';
import { fontSizes, textOutline } from '../../ui/kit/index';
import { sendNewTask } from '../net/requests';
import type { TaskBase, TaskState } from './task-texts';

const WIDTH = 216;
/** After a tap on a task, further taps on tasks are ignored for this time. */
const MIN_TAP_INTERVAL_MS = 600;
const MIN_HEIGHT = 65;
/** A row is this much narrower inside. */
const ROW_PADDING = 20;
const SLIDE_PIXELS_PER_SECOND = 50;

/** One task of the panel. */
export class NewTaskItem extends Component {
  declare readonly taskType: Label;
  declare readonly taskTitle: Label;
  declare readonly target: Label;
  declare readonly todo: Label;
  declare readonly head: LayoutGroup;
  declare readonly contentNode: LayoutGroup;
  declare readonly view: Mask;
  id = 0;
  /** The rows are sorted by this number. */
  order = 0;

  /** Gives the row its background, which changes while it is pressed. */
  protected override start() {
    const folder = 'SplitResource/Btns';
    loadResLocalButton(`${folder}/btn_newtask (2).png`, `${folder}/btn_newtask.png`, this.node.ensureComponent(Button));
  }

  /** Shows a task in its row of the task panel. Without a `state`, only its names change. */
  showTask(id: number, { taskType, taskTitle, labelStyle }: TaskBase, state: TaskState | null) {
    this.id = id;
    this.taskType.setup({ ...labelStyle, text: taskType });
    this.taskTitle.setup({ ...labelStyle, text: taskTitle });
    if (state) {
      this.todo.text = state.todo ?? '';
      this.todo.node.active = state.todo !== undefined;
      this.target.setup({ ...state.labelStyle, text: state.target });
    }
    this.placeLines();
  }

  /** Fits the height of the row to its texts. If they are too wide for it, they slide. */
  private placeLines() {
    const { head, contentNode, view, node } = this;
    head.updateLayout();
    const lines = contentNode.node.children.filter((line) => line.active);
    contentNode.node.width = Math.max(...lines.map(({ width }) => width));
    contentNode.updateLayout();
    view.node.height = contentNode.node.height;
    node.height = Math.max(MIN_HEIGHT, view.node.height);
    this.slideLongText(contentNode.node.width - (node.width - ROW_PADDING));
  }

  /** Slides a text that is wider than the row to its end and back, again and again. */
  private slideLongText(overflow: number) {
    const { node } = this.contentNode;
    this.unschedule(this.slideOnce);
    tweens.stopByTarget(node);
    node.setPosition(this.view.node.left, this.view.node.top);
    if (overflow <= 0) return;
    const seconds = overflow / SLIDE_PIXELS_PER_SECOND;
    const distance = overflow + ROW_PADDING / 2;
    this.slideOnce = () =>
      this.tween(node)
        .delay(seconds + 0.5)
        .by(seconds, { x: -distance })
        .delay(seconds + 0.5)
        .by(seconds, { x: distance })
        .start();
    // One ride there and back takes 4 * seconds + 1. The rest is a pause.
    this.schedule(this.slideOnce, 4 * seconds + 6);
  }
  private slideOnce = () => {};

  /** Called when the player taps the task. The server then leads him to the place where it continues. */
  onBtn() {
    const now = clock.monotonic();
    const lastTap = Config.g_newTaskClickTick;
    if (lastTap && now - lastTap <= MIN_TAP_INTERVAL_MS) return;
    Config.g_newTaskClickTick = now;
    send(sendNewTask(this.id));
  }
}

/** One line of a task. `name` is also the field of `NewTaskItem` that holds it. */
const textLine = <const N extends string>(name: N) =>
  ({
    name,
    anchor: [0, 1],
    label: { size: fontSizes.small, outline: textOutline, align: 'left' },
    bind: name,
  }) as const;

export const newTaskItem = prefab(
  'prefab/newTaskItem',
  {
    name: 'newTaskItem',
    size: [WIDTH, MIN_HEIGHT],
    image: { mode: 'sliced', fixedSize: true },
    onClick: 'onBtn',
    children: [
      {
        name: 'Node',
        size: [WIDTH - ROW_PADDING, 0],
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
                children: [textLine('taskType'), textLine('taskTitle')],
              },
              textLine('target'),
              textLine('todo'),
            ],
          },
        ],
      },
    ],
  },
  NewTaskItem,
);
