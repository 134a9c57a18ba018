import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { LayoutGroup } from '../../engine/tree/layout-group';
import { prefab, prefabs } from '../../engine/tree/prefab';
import { addLabel } from '../add-label';
import { windowLayer } from '../window-layer';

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

/** Wider lines are wrapped. */
const MAX_LINE_WIDTH = 640;
/** Most rows of one message, and most messages at a time: many long ones must not hide the game. */
const MAX_ROWS_PER_MESSAGE = 3;
const MAX_MESSAGES = 8;

/** One line of the toasts; counts down when its text says so. */
class ToastLine extends Component {
  msgId = 0;

  /** A "%d" or "%s" in the text is replaced by the time that the message still stays. */
  show({ content, time, msgId }: ToastMessage) {
    this.msgId = msgId;
    const placeholder = content.includes('%d') ? '%d' : '%s';
    if (!content.includes(placeholder)) {
      this.scheduleOnce(() => this.node.destroy(), time);
      return;
    }
    const label = this.node.ensureComponent(Label);
    let remainingSeconds = time;
    const updateText = () => {
      label.text = content.replace(placeholder, timeStyle(remainingSeconds));
    };
    updateText();
    this.schedule(() => {
      remainingSeconds -= 1;
      if (remainingSeconds < 1) this.node.destroy();
      else updateText();
    }, 1);
  }
}

/** The column of short messages below the middle of the screen. */
export class Toast extends Component {
  protected override onLoad() {
    this.node.addComponent(LayoutGroup).setup({ type: 'vertical', gap: 5, resize: true });
  }

  /** Adds a message to the column of short messages. If there are too many, the oldest one goes. */
  showToast(message: ToastMessage) {
    const { content, f_color, outLineColor } = message;
    if (this.node.children.length >= MAX_MESSAGES) this.node.children[0]?.destroy();
    const line = this.node.addChild(addLabel({ text: content, color: f_color, outlineColor: outLineColor }));
    const label = line.ensureComponent(Label);
    label.setup({ maxLines: MAX_ROWS_PER_MESSAGE });
    line.addComponent(ToastLine).show(message);
    if (line.width <= MAX_LINE_WIDTH) return;
    label.setup({ overflow: 'wrap' });
    line.width = MAX_LINE_WIDTH;
  }

  /** Removes the messages that the server takes back by their number, and the column when it is empty. */
  deleteLines(msgId: number) {
    for (const line of this.node.findComponents(ToastLine)) if (line.msgId === msgId) line.node.destroy();
    if (!this.node.children.length) this.node.destroy();
  }
}

export const toastPrefab = prefab(
  'prefab/Toast/Toast',
  layout({ name: 'Toast', anchor: [0.5, 1], at: [0, -62] }),
  Toast,
);

/** Messages that arrived while the column was loading. */
let pendingMessages: ToastMessage[] = [];

const findToastNode = () => windowLayer()?.child('Toast') ?? null;

/** Shows a short message below the middle of the screen, in a column that is loaded for the first one. */
export function showToast(message: ToastMessage) {
  const toastNode = findToastNode();
  if (toastNode) {
    toastNode.bringToFront();
    toastNode.getComponent(Toast)?.showToast(message);
    return;
  }
  pendingMessages.push(message);
  if (pendingMessages.length > 1) return;
  prefabs.load(toastPrefab.path, (loadedPrefab) => {
    const messages = pendingMessages;
    pendingMessages = [];
    const layer = windowLayer();
    if (!loadedPrefab || !layer || !messages.length) return;
    const toast = layer.addChild(loadedPrefab.instantiate()).getComponent(Toast);
    for (const pendingMessage of messages) toast?.showToast(pendingMessage);
  });
}

/** Called when the server takes back one of the short messages that it has sent. */
export function deleteToastLines(msgId: number) {
  pendingMessages = pendingMessages.filter((message) => message.msgId !== msgId);
  findToastNode()?.getComponent(Toast)?.deleteLines(msgId);
}

/** Removes all short messages below the middle of the screen. */
export function deleteToast() {
  pendingMessages = [];
  findToastNode()?.destroy();
}
