import { Label } from '../../engine/text/label';
import { Arrange } from '../../engine/tree/arrange';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab, prefabs } from '../../engine/tree/prefab';
import { addLabel } from '../add-label';
import { uiBox } from '../ui-box';

export interface ToastMessage {
  /** A "%d" or "%s" in it makes it a countdown. */
  content: string;
  f_color: string;
  outLineColor: string;
  /** Seconds. */
  time: number;
  msgId: number;
}

/** "59秒", "1分15秒". */
export function timeStyle(seconds: number) {
  const secondsText = `${seconds % 60}秒`;
  return seconds < 60 ? secondsText : `${Math.floor(seconds / 60)}分${secondsText}`;
}

/** Longer lines are wrapped. */
const WIDEST = 640;
/** Most rows of one message, and most messages at a time: many long ones must not hide the game. */
const MOST_ROWS = 3;
const MOST_LINES = 8;

/** One line of the toasts; counts down when its text says so. */
class ToastLine extends Component {
  msgId = 0;

  show({ content, time, msgId }: ToastMessage) {
    this.msgId = msgId;
    const mark = content.includes('%d') ? '%d' : '%s';
    if (!content.includes(mark)) {
      this.scheduleOnce(() => this.node.destroy(), time);
      return;
    }
    const label = this.node.need(Label);
    let left = time;
    const write = () => {
      label.text = content.replace(mark, timeStyle(left));
    };
    write();
    this.schedule(() => {
      left -= 1;
      if (left < 1) this.node.destroy();
      else write();
    }, 1);
  }
}

/** The column of short messages below the middle of the screen. */
export class Toast extends Component {
  protected override onLoad() {
    this.node.add(Arrange).setup({ type: 'vertical', gap: 5, resize: true });
  }

  showToast(message: ToastMessage) {
    const { content, f_color, outLineColor } = message;
    if (this.node.children.length >= MOST_LINES) this.node.children[0]?.destroy();
    const line = this.node.addChild(addLabel({ text: content, color: f_color, outlineColor: outLineColor }));
    const label = line.need(Label);
    label.setup({ mostLines: MOST_ROWS });
    line.add(ToastLine).show(message);
    if (line.width <= WIDEST) return;
    label.setup({ overflow: 'wrap' });
    line.width = WIDEST;
  }

  /** Removes the messages that the server takes back by their number, and the column when it is empty. */
  deleteLines(msgId: number) {
    for (const line of this.node.all(ToastLine)) if (line.msgId === msgId) line.node.destroy();
    if (!this.node.children.length) this.node.destroy();
  }
}

export const toastPrefab = prefab(
  'prefab/Toast/Toast',
  layout({ name: 'Toast', anchor: [0.5, 1], at: [0, -62] }),
  Toast,
);

/** Messages that arrived while the column was loading. */
let waiting: ToastMessage[] = [];

const column = () => uiBox()?.child('Toast') ?? null;

export function showToast(message: ToastMessage) {
  const shown = column();
  if (shown) {
    shown.toFront();
    shown.get(Toast)?.showToast(message);
    return;
  }
  waiting.push(message);
  if (waiting.length > 1) return;
  prefabs.load(toastPrefab.path, (found) => {
    const lines = waiting;
    waiting = [];
    const box = uiBox();
    if (!found || !box || !lines.length) return;
    const toast = box.addChild(found.make()).get(Toast);
    for (const line of lines) toast?.showToast(line);
  });
}

export function deleteToastLines(msgId: number) {
  waiting = waiting.filter((line) => line.msgId !== msgId);
  column()?.get(Toast)?.deleteLines(msgId);
}

export function deleteToast() {
  waiting = [];
  column()?.destroy();
}
