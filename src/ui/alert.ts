import type { Button } from '../engine/controls/button';
import type { EditBox } from '../engine/controls/edit-box';
import { input } from '../engine/controls/input';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefab, prefabs } from '../engine/tree/prefab';
import { alertLayout, MESSAGE_HEIGHT } from './alert.layout';
import { readableColour } from './kit/theme';
import { windowLayer } from './window-layer';

/** A notice has an OK button. A question and a form for a text have a Cancel button too. */
export const ALERT_TYPE = { NOTICE: 1, QUESTION: 2, TEXT_FORM: 4 } as const;
/** 7 is the same as `NOTICE`. */
export type AlertType = (typeof ALERT_TYPE)[keyof typeof ALERT_TYPE] | 7;

export interface AlertOptions {
  type: AlertType;
  /** The message; the title of the input form. */
  content: string;
  /** Called with the typed text when OK is pressed. */
  sF?: (typed: string) => void;
  /** Called when Cancel is pressed. */
  cF?: () => void;
  /** Called when the box closes, or cannot open, without an answer. */
  onUnanswered?: () => void;
  /** The game cannot go on without an answer: only another vital message may replace this one. */
  isVital?: boolean;
  color?: string;
}

/** Repeated taps in one place lie no further apart than this. */
const FINGER_RADIUS = 25;
/** How far a question moves to the side, so that none of its buttons lies where its OK button would have been. */
const QUESTION_SHIFT = 170;
/** Time of the press that last answered a box, and the position of that box. */
let lastAnswerPress = { time: -Infinity, x: 0 };

/** The box itself. Its buttons close it even if their callback throws an error. */
export class AlertCtrl extends Component {
  declare readonly content: Label;
  declare readonly edittyp: EditBox;
  /** The OK button. */
  declare readonly surnBtn: Button;
  declare readonly cancelBtn: Button;
  /** Holds the parts of a text form. */
  declare readonly typeNode: Node;
  declare readonly typeTitle: Label;
  declare readonly heading: Node;
  declare readonly textBg: Node;
  /** The callbacks of the two buttons. */
  private surecalb: AlertOptions['sF'];
  private cancelb: AlertOptions['cF'];
  private onUnanswered: AlertOptions['onUnanswered'];
  isVital = false;

  protected override onLoad() {
    // Of two quick taps, the second counts only on the same button. This entry makes the buttons of every box different
    // ones: otherwise a double tap would also answer the question that follows.
    this.node.userData.set('about', this.node.id);
  }

  protected override onDestroy() {
    this.onUnanswered?.();
  }

  /** Fills the box with the message, and shows the parts that its type needs. */
  selectHandle({ type, content, sF: onOk, cF: onCancel, onUnanswered, isVital = false, color }: AlertOptions) {
    const isForm = type === ALERT_TYPE.TEXT_FORM;
    const hasCancelButton = isForm || type === ALERT_TYPE.QUESTION;
    this.content.node.active = !isForm;
    this.typeNode.active = isForm;
    this.surnBtn.node.active = true;
    this.cancelBtn.node.active = hasCancelButton;
    this.surnBtn.node.x = hasCancelButton ? -this.cancelBtn.node.x : 0;
    if (isForm) {
      this.typeTitle.text = content;
      this.typeTitle.node.active = content !== '';
      this.edittyp.onEnter = () => this.btn(this.surnBtn.node);
      this.edittyp.text = '';
      this.edittyp.focus();
    } else {
      this.checkCenterOrLeft(content);
      this.content.text = content.replaceAll('\r\n', '\n');
      if (this.content.node.height > MESSAGE_HEIGHT) this.content.setup({ size: 14, lineHeight: 19 });
      this.growBy(this.content.node.height + 10 - MESSAGE_HEIGHT);
    }
    // A question that follows from the answer to another one opens in the same place. Any other moves aside if its OK
    // button would lie under the finger: a player who goes on tapping must not agree to what he has not read.
    if (hasCancelButton && input.pressedAt === lastAnswerPress.time) this.node.x = lastAnswerPress.x;
    else if (hasCancelButton && this.isUnderFinger(this.surnBtn.node)) this.node.x += QUESTION_SHIFT;
    if (color) this.content.color = readableColour(color);
    this.surecalb = onOk;
    this.cancelb = onCancel;
    this.onUnanswered = onUnanswered;
    this.isVital = isVital;
  }

  /** Whether a player who taps again in the same place would press this button, before he has read the question. */
  private isUnderFinger(button: Node) {
    const { x, y } = button.toLocal(input.lastTouch);
    return Math.abs(x) < button.width / 2 + FINGER_RADIUS && Math.abs(y) < button.height / 2 + FINGER_RADIUS;
  }

  /** Makes the box higher, upwards and downwards, if the message does not fit even in small letters. */
  private growBy(extraHeight: number) {
    if (extraHeight <= 0) return;
    const { node, textBg, heading, surnBtn, cancelBtn } = this;
    const middleY = (node.top + node.bottom) / 2;
    node.height += extraHeight;
    // Keeps the middle of the box in its place.
    node.setAnchor(0.5, 0.5 - middleY / node.height);
    textBg.height += extraHeight;
    heading.y += extraHeight / 2;
    for (const { node: buttonNode } of [surnBtn, cancelBtn]) buttonNode.y -= extraHeight / 2;
  }

  /** Aligns a message of several paragraphs to the left, any other to the middle. */
  checkCenterOrLeft(text: string) {
    const isLeftAligned = text.includes('\r\n');
    this.content.node.setAnchor(isLeftAligned ? 0 : 0.5, 0.5);
    this.content.node.setPosition(isLeftAligned ? -215 : 0, -58);
    this.content.setup({ align: isLeftAligned ? 'left' : 'center' });
  }

  /** Called by both buttons. Passes the answer on and closes the box. */
  btn(pressedButton: Node) {
    this.onUnanswered = undefined;
    // A question that follows from this answer opens in the same place.
    lastAnswerPress = { time: input.pressedAt, x: this.node.x };
    try {
      const isOk = pressedButton === this.surnBtn.node;
      if (isOk) this.surecalb?.(this.edittyp.text);
      else this.cancelb?.();
    } finally {
      this.node.destroy();
    }
  }
}

export const alertPrefab = prefab('prefab/alert/alert', alertLayout, AlertCtrl);

/**
 * Shows a notice or a question. Only one box is open at a time: a new one replaces the old one, unless the game can't go
 * on without the answer to that (`isVital`).
 */
export function handlerAlert(options: AlertOptions) {
  prefabs.load(alertPrefab.path, (loadedPrefab) => {
    const layer = windowLayer();
    if (!loadedPrefab || !layer) {
      console.error('提示框预制体加载失败');
      options.onUnanswered?.();
      return;
    }
    const previousAlert = findOpenAlert();
    if (previousAlert?.getComponent(AlertCtrl)?.isVital && !options.isVital) return options.onUnanswered?.();
    previousAlert?.destroy();
    layer.addChild(loadedPrefab.instantiate()).getComponent(AlertCtrl)?.selectHandle(options);
  });
}

/** Shows a notice with an OK button, or a message of another type with its callbacks. */
export const onShowTip = (
  content: string,
  type: AlertType = ALERT_TYPE.NOTICE,
  onOk?: AlertOptions['sF'],
  onCancel?: AlertOptions['cF'],
) => handlerAlert({ type, content, sF: onOk, cF: onCancel });

const findOpenAlert = () => windowLayer()?.child('alert') ?? null;
/** Whether a notice or a question is open. Hot keys have no effect meanwhile. */
export const isAlertOpen = () => findOpenAlert() !== null;

/** Closes the open notice or question without an answer. */
export function deleteAlertWin() {
  const alert = findOpenAlert();
  if (!alert) return;
  alert.destroy();
  console.log('销毁alert');
}
